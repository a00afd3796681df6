import type { ReactNode } from 'react';
import { useNow } from '#/core/screen/useNow';
import type { NetworkDashboard, NetworkPerson } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { networkStatus } from '../networkStatus';
import { networkGrowth, when } from './growth';

type Props = { data: NetworkDashboard; onPerson(id: string): void };

const shownPeople = 5;

/** Who joined lately, and whom to call. */
export function NetworkGrowthPanel({ data, onPerson }: Props) {
  const { recent, toReactivate } = networkGrowth(data, useNow());
  return (
    <Card title="Crescita della rete">
      <Figures
        figures={[
          { caption: 'NUOVI IN 30 GIORNI', value: recent.length },
          {
            caption: 'DA ATTIVARE O RIATTIVARE',
            value: toReactivate.length,
            colour: toReactivate.length > 0 ? colours.brand : '#23c483',
          },
        ]}
        size="hero"
      />
      <People
        caption="ULTIMI INGRESSI"
        none="Nessun nuovo ingresso negli ultimi 30 giorni: condividi il tuo link invito."
        onPerson={onPerson}
        people={recent}
      >
        {({ joinedAt }) => <Text style={styles.note}>{when(joinedAt)}</Text>}
      </People>
      <People
        caption="DA CONTATTARE"
        none="Nessuna persona ferma nella rete caricata."
        onPerson={onPerson}
        people={toReactivate}
      >
        {({ status }) => <Text message={networkStatus[status]} style={styles.note} />}
      </People>
    </Card>
  );
}

type PeopleProps = {
  caption: string;
  /** What stands there when there is nobody. */
  none: string;
  people: NetworkPerson[];
  onPerson(id: string): void;
  children(person: NetworkPerson): ReactNode;
};

function People({ caption, none, people, onPerson, children }: PeopleProps) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.people}>
      <Text message={caption} style={styles.caption} />
      {people.length === 0 ? <Text message={none} style={prose} /> : null}
      {people.slice(0, shownPeople).map((person) => (
        <Pressable
          accessibilityLabel={`${t('Apri')} ${person.name}`}
          accessibilityRole="button"
          key={person.id}
          onPress={() => onPerson(person.id)}
          style={styles.person}
        >
          <Written numberOfLines={1} style={styles.name}>
            {person.name}
          </Written>
          {children(person)}
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  people: { gap: space.xs },
  person: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.m,
    justifyContent: 'space-between',
    minHeight: 44,
  },
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '600' },
  note: { color: colours.muted, fontSize: font.small },
});
