import type { ChatAction } from '#/member/chatClient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import { muteChoices, muteLabel } from '../chatDates';
import type { ComposerState } from '../composer/useComposerState';
import { ChatSheet } from './ChatSheet';
import { SheetTile } from './SheetTile';

type Until = Extract<ChatAction, { action: 'mute' }>['until'];

type Props = {
  title: string;
  state: Pick<
    ComposerState,
    'foundations' | 'canBlock' | 'blockedByMe' | 'mutedUntil' | 'presenceHidden' | 'busy'
  >;
  now: number;
  onClose(): void;
  onSearch(): void;
  onMedia(): void;
  onMute(until: Until): void;
  onPrivacy(hidden: boolean): void;
  onBlock(): void;
  /** Opens the group's card. */
  onGroup?(): void;
};

/** What can be done about a whole conversation. */
export function ChatMenuSheet(props: Props) {
  const { title, state, onClose, onSearch, onMedia, onGroup } = props;
  return (
    <ChatSheet onClose={onClose} title={title} written>
      {onGroup ? (
        <SheetTile
          color={colours.violet}
          hint="Partecipanti, invito, esci dal gruppo"
          icon="Users"
          label="Scheda del gruppo"
          onPress={onGroup}
        />
      ) : null}
      <SheetTile
        color="#22d3ee"
        hint="Trova un messaggio per parola"
        icon="Search"
        label="Cerca nella chat"
        onPress={onSearch}
      />
      <SheetTile
        color="#c084fc"
        hint="Le foto dei messaggi caricati"
        icon="Image"
        label="Foto della chat"
        onPress={onMedia}
      />
      {state.foundations ? (
        <>
          <Muting {...props} />
          <LastSeen {...props} />
        </>
      ) : null}
      {state.canBlock ? <Blocking {...props} /> : null}
    </ChatSheet>
  );
}

function Muting({ state, now, onMute }: Props) {
  const { t } = useAppPreferences();
  const muted = muteLabel(state.mutedUntil, now, t);
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <Text message="Silenzia notifiche" style={styles.title} />
        {muted ? <Text style={styles.muted}>{muted}</Text> : <Text message="Attive" style={styles.heard} />}
      </View>
      <View style={styles.choices}>
        {muteChoices.map(({ key, label }) => (
          <Pressable
            accessibilityLabel={`${t('Silenzia')} ${t(label)}`}
            accessibilityRole="button"
            accessibilityState={{ disabled: state.busy }}
            disabled={state.busy}
            key={key}
            onPress={() => onMute(key)}
            style={[styles.choice, state.busy && styles.off]}
          >
            <ShellIcon color={colours.muted} name="BellOff" size={16} />
            <Text message={label} numberOfLines={1} style={styles.choiceText} />
          </Pressable>
        ))}
      </View>
      {muted ? (
        <SheetTile
          color="#22c55e"
          disabled={state.busy}
          icon="Bell"
          label="Riattiva notifiche"
          onPress={() => onMute('off')}
        />
      ) : null}
    </View>
  );
}

function LastSeen({ state: { presenceHidden, busy }, onPrivacy }: Props) {
  return presenceHidden ? (
    <SheetTile
      color="#9aa3b2"
      disabled={busy}
      hint="Tocca per mostrarlo. Finché è nascosto non vedi quello degli altri."
      icon="EyeOff"
      label="Ultimo accesso nascosto"
      onPress={() => onPrivacy(false)}
    />
  ) : (
    <SheetTile
      color="#22c55e"
      disabled={busy}
      hint="Tocca per nasconderlo. Non vedrai più quello degli altri."
      icon="Eye"
      label="Ultimo accesso visibile"
      onPress={() => onPrivacy(true)}
    />
  );
}

function Blocking({ state: { blockedByMe, busy }, onBlock }: Props) {
  return blockedByMe ? (
    <SheetTile
      color="#22c55e"
      disabled={busy}
      hint="Potrete di nuovo scrivervi"
      icon="ShieldCheck"
      label="Riattiva contatto"
      onPress={onBlock}
    />
  ) : (
    <SheetTile
      color="#ef4444"
      disabled={busy}
      hint="Non potrete più scrivervi finché non lo riattivi"
      icon="Ban"
      label="Blocca contatto"
      onPress={onBlock}
    />
  );
}

const styles = StyleSheet.create({
  box: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  head: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  title: { color: colours.text, flexGrow: 1, fontSize: font.body, fontWeight: '700' },
  heard: { color: colours.muted, fontSize: font.small },
  muted: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  choices: { flexDirection: 'row', gap: space.s },
  choice: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.small,
    flex: 1,
    gap: 2,
    justifyContent: 'center',
    minHeight: 52,
    padding: space.xs,
  },
  choiceText: { color: colours.text, fontSize: font.small, fontWeight: '600' },
  off: { opacity: 0.45 },
});
