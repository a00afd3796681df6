/*
 * Lists the people of the roster as rows that open a person, with current staff first and former
 * staff in a group that folds. The profiles and the search text go through orderedEmployeePeople,
 * and isFormer then splits the result, so both groups keep its order. The search, the fold and the
 * opened person live in the register, and nothing is stored here.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { employeeStatusLabels } from '../../onboarding/employeeLabels';
import { payrollDate } from '../../payroll/payrollFormats';
import { teamStyles } from '../../teamStyles';
import { contactOf, isFormer, orderedEmployeePeople } from './peopleOrder';
import { TeamField } from './TeamField';
import type { PeopleRegister } from './usePeopleRegister';

type Props = { register: PeopleRegister };

/** The store's people, and below them those who have left. */
export function PeopleList({ register }: Props) {
  const { roster, search, setSearch, showsFormer, toggleFormer } = register;
  const { t } = useAppPreferences();
  // An empty list stands in until there is a roster, so no rows are drawn. The text for nobody
  // found also waits for the roster; without that check it would show before anything had been
  // read.
  const found = orderedEmployeePeople(roster?.profiles ?? [], search);
  const current = found.filter((person) => !isFormer(person));
  const former = found.filter(isFormer);
  // Counted from the whole roster and not from found, so a search leaves the heading alone: with
  // 12 current people of whom 2 are found, it says 12 above two rows. The number beside the former
  // group is taken from found and does follow the search. A dash means that there is no roster
  // yet.
  const count = roster ? roster.profiles.filter((person) => !isFormer(person)).length : '—';
  return (
    <View style={teamStyles.card}>
      <Text accessibilityRole="header" style={teamStyles.name}>
        {`${t('Persone nel team')} · ${count}`}
      </Text>
      <TeamField
        label="Cerca per nome, email o telefono"
        onChangeText={setSearch}
        placeholderMessage="Cerca per nome, email o telefono"
        value={search}
      />
      {current.map((person) => (
        <Row key={person.profileId} person={person} register={register} />
      ))}
      {roster && current.length === 0 ? (
        <Text message="Nessuna persona trovata" style={teamStyles.text} />
      ) : null}
      {former.length > 0 ? (
        <Pressable
          accessibilityMessage="Non più nel team"
          accessibilityRole="button"
          accessibilityState={{ expanded: showsFormer }}
          onPress={toggleFormer}
          style={teamStyles.checkbox}
        >
          <Text style={teamStyles.label}>
            {`${t('Non più nel team')} (${former.length}) ${showsFormer ? '⌄' : '›'}`}
          </Text>
        </Pressable>
      ) : null}
      {showsFormer
        ? former.map((person) => <Row key={person.profileId} person={person} register={register} />)
        : null}
    </View>
  );
}

function Row({ register, person }: Props & { person: EmployeeProfile }) {
  const { t } = useAppPreferences();
  const { displayName, present, lastActivityAt, status } = person;
  // Takes the first character of each word by code point, so a character made of two UTF-16 units
  // is not cut in half. A name like “anna bella carla” gives a, b and c, of which the avatar keeps
  // AB. A leading space produces an empty word that adds nothing, and a name that yields no
  // initials is shown as a question mark.
  const initials = displayName.split(/\s+/).flatMap((word) => [...word].slice(0, 1));
  return (
    <Pressable
      accessibilityLabel={`${t('Apri persona')} ${displayName}`}
      accessibilityRole="button"
      accessibilityValue={{
        text: t(present ? 'Presente' : isFormer(person) ? employeeStatusLabels[status] : ''),
      }}
      onPress={() => register.openPerson(person)}
      style={[teamStyles.person, isFormer(person) && teamStyles.former]}
    >
      <View style={[teamStyles.avatar, present && teamStyles.presentAvatar]}>
        <Written style={teamStyles.label}>{initials.slice(0, 2).join('').toUpperCase() || '?'}</Written>
      </View>
      <View style={teamStyles.grow}>
        <View style={teamStyles.row}>
          <Written style={teamStyles.name}>{displayName}</Written>
          {present ? (
            <View style={teamStyles.badge}>
              <Text message="Presente" style={teamStyles.small} />
            </View>
          ) : null}
        </View>
        <Text style={teamStyles.detail}>{contactOf(person)}</Text>
        <Text style={teamStyles.detail}>
          {lastActivityAt
            ? `${t('Ultima attività')} ${payrollDate(lastActivityAt, register.locale)}`
            : t('Attività non registrata')}
        </Text>
        {isFormer(person) ? <Text message={employeeStatusLabels[status]} style={teamStyles.detail} /> : null}
      </View>
      <Text style={teamStyles.name}>›</Text>
    </Pressable>
  );
}
