import { grouped } from '#/core/formats/money';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { ReferralSection } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { onNetworkChanged } from './networkChanges';
import { staleAfter } from './useNetworkDashboard';

type Props = { origin: string; getToken: GetToken };

const points = (amount: string) => `${grouped(Number(amount))} NB`;

/** Whom the member invited, and what the orders of these people brought. */
export function NetworkReferralPeople({ origin, getToken }: Props) {
  const { value, failure, read } = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkSection(origin, getToken, 'referral', signal),
    // The list of invited people below counts whoever joins meanwhile.
    on: onNetworkChanged,
    onReturn: staleAfter,
  });
  if (value?.state === 'ready') return <Invited section={value} />;
  return (
    <Card>
      {failure ? (
        <Failure message="Inviti non disponibili. Controlla la connessione e riprova." onRetry={read} />
      ) : null}
      {value ? <Text message={absence(value)} style={prose} /> : null}
      {value || failure ? null : <Spinner accessibilityMessage="Caricamento" />}
    </Card>
  );
}

function absence({ state }: ReferralSection): string {
  return state === 'not_provisioned'
    ? 'Il tuo profilo di rete non è ancora attivo.'
    : 'Le attribuzioni degli inviti non sono ancora disponibili.';
}

function Invited({ section }: { section: ReferralSection }) {
  const { t } = useAppPreferences();
  const { items, invitedTotal, totalFromSales } = section;
  const total = points(totalFromSales);
  return (
    <>
      <Card title="Attribuzioni da vendite verificate">
        <Text accessibilityLabel={`${t('Totale da vendite verificate')} ${total}`} style={styles.total}>
          {total}
        </Text>
        <Text
          message="Sono conteggiate soltanto commissioni collegate a un ordine reale. La registrazione o il reclutamento non generano bonus."
          style={smallPrint}
        />
      </Card>
      <Card>
        <View style={styles.head}>
          <Heading message="Persone invitate" />
          <Text style={styles.badge}>{grouped(invitedTotal)}</Text>
        </View>
        {items.length === 0 ? <Text message="Nessun invito registrato" style={prose} /> : null}
        <LongList items={items} rowHeight={52}>
          {(person) => <InvitedPerson key={person.id} person={person} />}
        </LongList>
        {invitedTotal > items.length ? (
          <Text
            message="Mostrate le prime {shown} persone su {total}."
            style={smallPrint}
            values={{ shown: items.length, total: grouped(invitedTotal) }}
          />
        ) : null}
      </Card>
    </>
  );
}

function InvitedPerson({ person: { name, earned } }: { person: ReferralSection['items'][number] }) {
  return (
    <View style={styles.person}>
      <View style={styles.who}>
        <Written numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        <Text message="Nessun premio per la registrazione" style={smallPrint} />
      </View>
      <Text style={styles.earned}>{points(earned)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  total: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  badge: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.text,
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  person: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  who: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  earned: { color: colours.text, fontSize: font.body, fontVariant: ['tabular-nums'], fontWeight: '700' },
});
