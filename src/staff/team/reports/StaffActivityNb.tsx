import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { SideRow } from '#/ui/SideRow';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { onTeamChanged } from '../../teamChanges';
import type { TeamCall } from '../teamView';
import {
  ACTIVITY_CONFIG,
  type ActivityDayGroup,
  activityConfig,
  activityEmployees,
  activityTime,
  filterActivities,
  groupActivities,
  readActivity,
  type StaffActivityEntry,
} from './staffActivity';

type Props = { merchantId: string; call: TeamCall };

/** What a store's people did, and who did it. */
export function StaffActivityNb({ merchantId, call }: Props) {
  const { value, failure } = useReading({
    about: [merchantId],
    read: () => readActivity(call, merchantId),
    on: onTeamChanged,
    onReturn: 60_000,
  });
  if (value) return <Activities entries={value} />;
  return (
    <Card>
      {failure ? (
        <Text
          accessibilityRole="alert"
          message="Attività non disponibili. Riprova più tardi."
          style={prose}
        />
      ) : (
        <Spinner accessibilityMessage="Caricamento" />
      )}
    </Card>
  );
}

function Activities({ entries }: { entries: StaffActivityEntry[] }) {
  const { t } = useAppPreferences();
  const [search, setSearch] = useState('');
  const [type, setType] = useState('all');
  const [picked, pick] = useState('all');
  const people = activityEmployees(entries).map(({ id, name }) => ({ key: id, name }));
  // Whose last entry has gone can't be unpicked any more.
  const employee = people.some(({ key }) => key === picked) ? picked : 'all';
  const found = filterActivities(entries, search, type, employee);
  const types = Object.entries(ACTIVITY_CONFIG).map(([key, { icon, label }]) => ({
    key,
    icon,
    name: t(label),
  }));
  return (
    <Card>
      <View style={styles.line}>
        <ShellIcon color={colours.accentText} name="Activity" />
        <Text accessibilityRole="header" message="Monitor Attività Staff" style={styles.title} />
        <Text style={styles.count}>{counted(t, '{count} azioni', entries.length)}</Text>
      </View>
      <SearchField
        label="Cerca attività"
        maxLength={200}
        onChange={setSearch}
        placeholder="Cerca attività..."
        text={search}
      />
      <Choices
        chosen={employee}
        onChoose={pick}
        options={[{ key: 'all', icon: '👤', name: t('Tutti i Dipendenti') }, ...people]}
      />
      <Choices
        chosen={type}
        onChoose={setType}
        options={[{ key: 'all', icon: '🔍', name: t('Tutte le Azioni') }, ...types]}
      />
      {found.length === 0 ? (
        <View style={styles.empty}>
          <ShellIcon color={colours.muted} name="Activity" size={44} />
          <Text message="Nessuna attività registrata" style={prose} />
        </View>
      ) : (
        <LongList items={rowsOf(groupActivities(found))} rowHeight={84}>
          {({ id, day, activity }) =>
            activity ? <Entry activity={activity} key={id} /> : <Day group={day} key={id} />
          }
        </LongList>
      )}
    </Card>
  );
}

type Option = { key: string; name: string; icon?: string };
type ChoicesProps = { options: Option[]; chosen: string; onChoose(key: string): void };

function Choices({ options, chosen, onChoose }: ChoicesProps) {
  return (
    <SideRow>
      {options.map(({ key, icon, name }) => (
        <Chip
          key={key}
          name={icon ? `${icon} ${name}` : name}
          onPress={() => onChoose(key)}
          selected={key === chosen}
          spoken={name}
        />
      ))}
    </SideRow>
  );
}

type Row = { id: string; day: ActivityDayGroup; activity?: StaffActivityEntry };

/** Each day's heading, and below it what was done. Only within a day are the entries sure to have ids of their own. */
function rowsOf(groups: ActivityDayGroup[]): Row[] {
  return groups.flatMap((day) => [
    { id: day.day, day },
    ...day.items.map((activity) => ({ id: `${day.day} ${activity.id}`, day, activity })),
  ]);
}

function Day({ group: { label, items } }: { group: ActivityDayGroup }) {
  const { t } = useAppPreferences();
  return (
    <View style={[styles.line, styles.day]}>
      <ShellIcon color={colours.muted} name="Clock" size={18} />
      <Text style={styles.date}>{label}</Text>
      <Text style={styles.count}>{counted(t, '{count} attività', items.length)}</Text>
    </View>
  );
}

function Entry({ activity }: { activity: StaffActivityEntry }) {
  const { icon, colour, label } = activityConfig(activity.action_type);
  return (
    <View style={styles.entry}>
      <View style={[styles.disc, { backgroundColor: colour }]}>
        <Text style={styles.emoji}>{icon}</Text>
      </View>
      <View style={styles.about}>
        <View style={styles.line}>
          <Text message={label} numberOfLines={1} style={styles.type} />
          <Text style={smallPrint}>{activityTime(activity.created_at)}</Text>
        </View>
        <Written numberOfLines={1} style={styles.name}>
          {activity.employee_name}
        </Written>
        <Text message={activity.action_description} style={smallPrint} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  count: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.text,
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  empty: { alignItems: 'center', gap: space.s, padding: space.xl },
  day: { minHeight: 44, paddingTop: space.s },
  date: {
    color: colours.text,
    flex: 1,
    fontSize: font.small,
    fontWeight: '700',
    textTransform: 'capitalize',
  },
  entry: {
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    paddingVertical: space.m,
  },
  disc: { alignItems: 'center', borderRadius: 20, height: 40, justifyContent: 'center', width: 40 },
  emoji: { fontSize: 18 },
  about: { flex: 1, gap: 2 },
  type: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    color: colours.text,
    flexShrink: 1,
    fontSize: font.tiny,
    fontWeight: '700',
    marginRight: 'auto',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
