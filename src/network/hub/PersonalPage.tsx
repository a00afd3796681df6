import type { GetToken } from '#/core/requests/exchange';
import type { ReadyNetwork } from '#/member/networkFormat';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { TextLink } from '#/ui/TextLink';
import { prose, space } from '#/ui/theme';
import { NetworkReferralPeople } from '../NetworkReferralPeople';
import { PersonButton } from './PersonRow';

type Props = {
  origin: string;
  getToken: GetToken;
  network: ReadyNetwork;
  busy: boolean;
  onMore(): void;
  onPerson(id: string): void;
  onNetwork(): void;
};

/** Whom the member invited, wherever they stand in the matrix. */
export function PersonalPage({ origin, getToken, network, busy, onMore, onPerson, onNetwork }: Props) {
  const { personal, personalTotal, nextCursor } = network;
  return (
    <>
      <TextLink message="‹ La tua rete" onPress={onNetwork} />
      <NetworkReferralPeople getToken={getToken} origin={origin} />
      <Text
        message="Totale: {total}. Questo elenco segue gli inviti personali, indipendentemente dalla matrice."
        style={prose}
        values={{ total: personalTotal }}
      />
      {personal.length === 0 ? <Text message="Nessun invitato personale." style={prose} /> : null}
      <LongList items={personal} rowHeight={64}>
        {(person) => (
          <View key={person.id} style={{ paddingBottom: space.s }}>
            <PersonButton onPress={onPerson} person={person} />
          </View>
        )}
      </LongList>
      {nextCursor ? <Button busy={busy} kind="quiet" message="Altri invitati →" onPress={onMore} /> : null}
    </>
  );
}
