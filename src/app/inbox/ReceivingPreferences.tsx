import { toggleChoice } from '#/core/toggleChoice';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Fold } from '#/ui/Fold';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, smallPrint, space } from '#/ui/theme';
import {
  type NotificationPreferences,
  noticeCategories,
  preferenceSwitches,
  type QuietHours,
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
  const { t } = useAppPreferences();
  const row = (label: string, on: boolean, change: Partial<NotificationPreferences>, hint?: string) => (
    <SwitchRow
      disabled={updating}
      hint={hint}
      key={label}
      label={label}
      on={on}
      onPress={() => updatePreferences(change)}
      spoken={t(label)}
    >
      <Text message={on ? 'Sì' : 'No'} style={[styles.answer, on && styles.yes]} />
    </SwitchRow>
  );
  return (
    <Fold hint="Interruttore a destra: Sì = ricevi, No = non ricevi." message="Preferenze di ricezione">
      {preferenceSwitches.map(({ key, label, hint }) =>
        row(label, preferences[key], { [key]: !preferences[key] }, hint),
      )}
      {preferences.quietHoursEnabled ? <QuietHoursForm inbox={inbox} saved={preferences} /> : null}
      <Text accessibilityRole="header" message="Quali avvisi vuoi ricevere" style={styles.question} />
      {noticeCategories.map(({ key, label }) =>
        row(label, !preferences.mutedTypes.includes(key), {
          mutedTypes: toggleChoice(preferences.mutedTypes, key),
        }),
      )}
    </Fold>
  );
}

function QuietHoursForm({ inbox, saved }: { inbox: Inbox; saved: QuietHours }) {
  const { quietHours, typeQuietHours, saveQuietHours, updating } = inbox;
  const field = (key: keyof QuietHours) => ({
    onChangeText: (typed: string) => typeQuietHours({ [key]: typed }),
    value: quietHours[key],
  });
  return (
    <View style={styles.quiet}>
      <Text message="Orario silenzioso · HH:MM · fuso IANA" style={styles.hint} />
      <View style={styles.times}>
        <View style={styles.time}>
          <Field
            {...field('quietHoursStart')}
            accessibilityMessage="Inizio quiet hours"
            placeholder="22:00"
          />
        </View>
        <View style={styles.time}>
          <Field {...field('quietHoursEnd')} accessibilityMessage="Fine quiet hours" placeholder="08:00" />
        </View>
      </View>
      <Field
        {...field('timezone')}
        accessibilityMessage="Fuso orario notifiche"
        autoCapitalize="none"
        autoCorrect={false}
        placeholder="Europe/Brussels"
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
  hint: smallPrint,
  question: { color: colours.text, fontSize: font.strong, fontWeight: '700', marginTop: space.s },
  answer: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  yes: { color: colours.good },
  quiet: { gap: space.s },
  times: { flexDirection: 'row', gap: space.s },
  time: { flex: 1 },
});
