import { type ComponentRef, type ReactNode, useRef } from 'react';
import { growingInput } from '#/platform/growingInput';
import { ActivityIndicator, Pressable, StyleSheet, TextInput, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import type { MainAction } from './composerRules';

type Props = {
  text?: string;
  editable?: boolean;
  onChangeText?(text: string): void;
  action: MainAction;
  /** Something waits to be sent again. */
  retries?: boolean;
  disabled?: boolean;
  busy?: boolean;
  onPress?(): void;
  /** What stands before the input. */
  children?: ReactNode;
};

const labels = { finish: 'Invia nota vocale', mic: 'Registra nota vocale', send: 'Invia' };

/** The line in which a message is written, and the button that sends or records. */
export function ComposerBar({ text = '', editable = false, onChangeText, children, ...main }: Props) {
  const { action, retries = false, disabled = true, busy = false, onPress } = main;
  const input = useRef<ComponentRef<typeof TextInput>>(null);

  function press() {
    onPress?.();
    // Whoever has sent something often goes on writing.
    if (action === 'send' && !retries) input.current?.focus();
  }

  return (
    <View style={styles.bar}>
      {children}
      <TextInput
        accessibilityMessage="Scrivi un messaggio"
        editable={editable}
        maxLength={4000}
        multiline
        onChangeText={onChangeText}
        placeholderMessage="Messaggio"
        ref={input}
        style={[styles.input, growingInput]}
        value={text}
      />
      <Pressable
        accessibilityMessage={action === 'send' && retries ? 'Riprova invio' : labels[action]}
        accessibilityRole="button"
        accessibilityState={{ busy, disabled }}
        disabled={disabled}
        onPress={press}
        style={[styles.main, disabled && !busy && styles.off]}
      >
        {busy ? (
          <ActivityIndicator color="#fff" />
        ) : (
          <ShellIcon color="#fff" name={action === 'mic' ? 'Mic' : 'Send'} size={20} />
        )}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { alignItems: 'flex-end', flexDirection: 'row', gap: space.xs, paddingHorizontal: space.s },
  input: {
    ...quietGround,
    borderRadius: 22,
    color: colours.text,
    flex: 1,
    fontSize: font.strong,
    lineHeight: 22,
    maxHeight: 132,
    minHeight: 44,
    paddingBottom: 11,
    paddingHorizontal: space.l,
    paddingTop: 11,
  },
  main: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  off: { opacity: 0.5 },
});
