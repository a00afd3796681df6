/*
 * Draws one chip for each reaction and outlines the person's own. A press reports the wanted
 * reaction and changes nothing here: the chips follow once the message comes back with other
 * reactions.
 */
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius } from '#/ui/theme';
import { reactionEmoji } from '../threadRules';

type Props = {
  message: ChatMessage;
  /** Sets the person's own reaction, or takes it away. */
  onReact?(reaction: string | null): void;
};

/**
 * The wider type admits any key and makes a missing emoji visible to the compiler. An unknown key
 * is drawn as "•" and read aloud as the key itself.
 */
const emojis: Partial<Record<string, string>> = reactionEmoji;

/**
 * A count of 1 draws the emoji alone and 3 adds " 3", while the spoken label always has the
 * number. Without onReact the chips still show, but are disabled.
 */
export function Reactions({ message: { reactions = [] }, onReact }: Props) {
  const { t } = useAppPreferences();
  // Leaves out the row altogether, so its top margin takes no room.
  if (reactions.length === 0) return null;
  return (
    <View style={styles.chips}>
      {reactions.map(({ key, count, mine }) => (
        <Pressable
          accessibilityLabel={`${emojis[key] ?? key} ${count}${mine ? t(', tua') : ''}`}
          accessibilityRole="button"
          accessibilityState={{ disabled: !onReact, selected: mine }}
          disabled={!onReact}
          hitSlop={8}
          key={key}
          onPress={() => onReact?.(mine ? null : key)}
          style={[styles.chip, mine && styles.mine]}
        >
          <Text style={styles.text}>{`${emojis[key] ?? '•'}${count > 1 ? ` ${count}` : ''}`}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: 3 },
  chip: {
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.round,
    borderWidth: 1,
    paddingHorizontal: 8,
    paddingVertical: 3,
  },
  mine: { borderColor: colours.violet },
  text: { color: colours.text, fontSize: font.small },
});
