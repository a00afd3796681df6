import type { NetworkDashboard, NetworkMatrixEntry } from '#/member/networkFormat';
import { Card, Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, prose, radius, smallPrint, space } from '#/ui/theme';
import type { NetworkPlace } from './networkPlace';
import { PersonButton, PersonRow } from './PersonRow';
import { type NetworkPersonDetail, networkPersonDetail } from './personDetail';

type Ways = {
  onPerson(id: string): void;
  /** To the member's own places. */
  onMatrix(): void;
};

type Props = Ways & {
  network: NetworkDashboard;
  id: string;
  place: NetworkPlace;
  onBack(): void;
  onList(): void;
};

/** Somebody of the network: where they stand, under whom, and who stands below. */
export function PersonDetail({ network, id, place, onBack, onList, ...ways }: Props) {
  const detail = networkPersonDetail(network, id);
  return (
    <Card>
      <TextLink message={wayBack(place)} onPress={onBack} />
      {detail ? (
        <>
          <Heading message="Dettaglio persona" />
          <PersonRow person={detail.person} />
          {detail.personal ? (
            <Text message="Presente tra gli invitati personali caricati." style={prose} />
          ) : null}
          {detail.matrix ? (
            <Position {...ways} detail={detail} entry={detail.matrix} />
          ) : (
            <Text
              message="Invitato personale fuori dalla matrice visibile nei cinque livelli. Posizione, genitore e figli non disponibili in questa lettura."
              style={prose}
            />
          )}
        </>
      ) : (
        <Text
          message="Persona non disponibile nella lettura corrente. Torna all'elenco o aggiorna la rete."
          style={prose}
        />
      )}
      <TextLink message="Torna all'elenco →" onPress={onList} />
    </Card>
  );
}

function wayBack({ kind, history }: NetworkPlace): string {
  if (history.length > 0) return '‹ Persona precedente';
  return kind === 'personal' ? '‹ Invitati personali' : '‹ La mia matrice';
}

type PositionProps = Ways & { detail: NetworkPersonDetail; entry: NetworkMatrixEntry };

function Position({ detail, entry, onPerson, onMatrix }: PositionProps) {
  return (
    <>
      <Text style={prose}>
        <Text message="Livello fisico {level}" values={{ level: entry.level }} />
        {' · '}
        {entry.slot === null ? (
          <Text message="Posizione da verificare" />
        ) : (
          <Text message="Posizione {slot}" values={{ slot: entry.slot }} />
        )}
      </Text>
      <Text
        message="Questa posizione attuale non ricostruisce i destinatari delle commissioni passate."
        style={smallPrint}
      />
      <Parent detail={detail} onMatrix={onMatrix} onPerson={onPerson} />
      <Heading message="Le sue cinque posizioni" />
      {detail.positions?.map(({ slot, person }) =>
        person ? (
          <PersonButton
            key={slot}
            note="Posizione {slot}"
            onPress={onPerson}
            person={person}
            values={{ slot }}
          />
        ) : (
          <View key={slot} style={styles.free}>
            <Text
              message="{slot} · Nessun profilo nella finestra caricata"
              style={smallPrint}
              values={{ slot }}
            />
          </View>
        ),
      ) ?? (
        <Text
          message="I figli sono oltre i cinque livelli visibili. Questa lettura non ne attesta l'assenza."
          style={prose}
        />
      )}
    </>
  );
}

function Parent({
  detail: { parent, parentIsSelf },
  onPerson,
  onMatrix,
}: Ways & Pick<PositionProps, 'detail'>) {
  if (parentIsSelf) {
    return <TextLink message="Collegato a te · Apri le tue cinque posizioni →" onPress={onMatrix} />;
  }
  if (parent) return <PersonButton note="Genitore fisico visibile" onPress={onPerson} person={parent} />;
  return <Text message="Genitore non disponibile nella finestra caricata." style={prose} />;
}

const styles = StyleSheet.create({
  free: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderStyle: 'dashed',
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
});
