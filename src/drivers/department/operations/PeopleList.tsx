import type { Translate } from '#/i18n/filled';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = { people: OperationsProfile[]; chosen?: string; onChoose(id: string): void };

/** Everybody of one kind, whatever their standing. */
export function PeopleList({ people, chosen, onChoose }: Props) {
  const { t } = useAppPreferences();
  return (
    <LongList items={people} rowHeight={72}>
      {(person) => (
        <View key={person.id} style={styles.room}>
          <Pressable
            accessibilityRole="button"
            accessibilityState={{ selected: person.id === chosen }}
            onPress={() => onChoose(person.id)}
            style={({ pressed }) => [
              styles.person,
              person.id === chosen && styles.chosen,
              pressed && styles.pressed,
            ]}
          >
            <View style={styles.words}>
              <Written style={styles.name}>
                {[person.display_name, t(statusLabels.get(person.status) ?? person.status)].join(' · ')}
              </Written>
              <Written style={smallPrint}>{termsOf(person, t)}</Written>
            </View>
            <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
          </Pressable>
        </View>
      )}
    </LongList>
  );
}

const statusLabels = new Map([
  ['approved', 'Approvato'],
  ['removed', 'Rimosso'],
  ['pending', 'In attesa'],
  ['active', 'Attivo'],
]);

/** What somebody is paid, and when an employee is expected. */
function termsOf({ kind, policy = {} }: OperationsProfile, t: Translate): string {
  if (kind !== 'driver') {
    const { hourly_rate_euro: rate, expected_shift_start_time: from, expected_shift_end_time: to } = policy;
    return `${rate || '—'} €/h · ${from || '—'}–${to || '—'}`;
  }
  const { pay_mode: mode, rate_per_km, rate_per_delivery } = policy;
  if (!mode) return t('Tariffa da definire');
  return mode === 'per_km'
    ? `${t('A km')} · ${rate_per_km ?? '—'} €`
    : `${t('A consegna')} · ${rate_per_delivery ?? '—'} €`;
}

const styles = StyleSheet.create({
  /** A long list measures its entries with the room between them. */
  room: { paddingBottom: space.s },
  person: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.card,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 60,
    padding: space.m,
  },
  chosen: { borderColor: colours.accent },
  pressed: { opacity: 0.8 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
