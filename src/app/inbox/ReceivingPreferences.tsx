import { Pressable, StyleSheet, Text, TextInput, type TextInputProps, View } from '#/ui/kit';
import { Button, Card, Heading } from '#/ui/pieces';
import { colours, font, radius, space } from '#/ui/theme';
import {
  type NotificationPreferences,
  noticeCategories,
  preferenceSwitches,
  type QuietHours,
  toggled,
} from './notices';
import type { Inbox } from './useInbox';

/** What the person wants to be told, and how. */
export function ReceivingPreferences({
  inbox,
  preferences,
}: {
  inbox: Inbox;
  preferences: NotificationPreferences;
}) {
  const { updating, updatePreferences } = inbox;
  return (
    <Card>
      <View style={styles.heading}>
        <Heading message="Preferenze di ricezione" />
        <Text message="Interruttore a destra: Sì = ricevi, No = non ricevi." style={styles.hint} />
      </View>
      {preferenceSwitches.map(({ key, label, hint }) => (
        <SwitchRow
          disabled={updating}
          hint={hint}
          key={key}
          label={label}
          on={preferences[key]}
          onPress={() => updatePreferences({ [key]: !preferences[key] })}
        />
      ))}
      {preferences.quietHoursEnabled ? <QuietHoursForm inbox={inbox} saved={preferences} /> : null}
      <Text accessibilityRole="header" message="Quali avvisi vuoi ricevere" style={styles.question} />
      {noticeCategories.map(({ key, label }) => (
        <SwitchRow
          disabled={updating}
          key={key}
          label={label}
          on={!preferences.mutedTypes.includes(key)}
          onPress={() => updatePreferences({ mutedTypes: toggled(preferences.mutedTypes, key) })}
        />
      ))}
    </Card>
  );
}

type SwitchRowProps = { label: string; hint?: string; on: boolean; disabled: boolean; onPress(): void };

function SwitchRow({ label, hint, on, disabled, onPress }: SwitchRowProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="switch"
      accessibilityState={{ checked: on, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.words}>
        <Text message={label} style={styles.label} />
        {hint ? <Text message={hint} style={styles.hint} /> : null}
      </View>
      <Text message={on ? 'Sì' : 'No'} style={[styles.answer, on && styles.yes]} />
      <View style={[styles.track, on ? styles.trackOn : styles.trackOff]}>
        <View style={styles.knob} />
      </View>
    </Pressable>
  );
}

function QuietHoursForm({ inbox, saved }: { inbox: Inbox; saved: QuietHours }) {
  const { quietHours, setQuietHours, saveQuietHours, updating } = inbox;
  const field = (key: keyof QuietHours): TextInputProps => ({
    onChangeText: (typed) => setQuietHours({ ...quietHours, [key]: typed }),
    value: quietHours[key],
  });
  return (
    <View style={styles.quiet}>
      <Text message="Orario silenzioso · HH:MM · fuso IANA" style={styles.hint} />
      <View style={styles.times}>
        <TextInput
          {...field('quietHoursStart')}
          accessibilityMessage="Inizio quiet hours"
          placeholder="22:00"
          style={[styles.input, styles.time]}
        />
        <TextInput
          {...field('quietHoursEnd')}
          accessibilityMessage="Fine quiet hours"
          placeholder="08:00"
          style={[styles.input, styles.time]}
        />
      </View>
      <TextInput
        {...field('timezone')}
        accessibilityMessage="Fuso orario notifiche"
        autoCapitalize="none"
        autoCorrect={false}
        placeholder="Europe/Brussels"
        style={styles.input}
      />
      <Button busy={updating} kind="quiet" message="Salva orario silenzioso" onPress={saveQuietHours} />
      <Text style={styles.hint}>
        {'Attivo '}
        {`${saved.quietHoursStart}–${saved.quietHoursEnd} · ${saved.timezone}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: space.xs },
  hint: { color: colours.muted, fontSize: font.small, lineHeight: 18 },
  question: { color: colours.text, fontSize: font.strong, fontWeight: '700', marginTop: space.s },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  answer: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  yes: { color: colours.good },
  track: { borderRadius: radius.round, height: 28, padding: 3, width: 48 },
  trackOn: { alignItems: 'flex-end', backgroundColor: '#16a06f' },
  trackOff: { alignItems: 'flex-start', backgroundColor: '#64748b' },
  knob: { backgroundColor: '#ffffff', borderRadius: radius.round, height: 22, width: 22 },
  quiet: { gap: space.s },
  times: { flexDirection: 'row', gap: space.s },
  input: {
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.small,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.body,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  time: { flex: 1, minWidth: 0 },
});
