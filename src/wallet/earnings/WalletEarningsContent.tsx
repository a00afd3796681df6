import { filled } from '#/i18n/filled';
import type { NetworkDashboard } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { CommissionLevels } from './CommissionLevels';
import { CommissionReceipts } from './CommissionReceipts';
import { NetworkEarnings } from './NetworkEarnings';

type Props = {
  data: NetworkDashboard;
  busy: boolean;
  /** Loads more commissions. */
  onMore(): void;
};

/** All that a member earns, with the career that it comes from. */
export function WalletEarningsContent({ data, busy, onMore }: Props) {
  const { earnings, monthlyEarnings, career, commissions } = data;
  return (
    <>
      <Career data={data} />
      {earnings ? (
        <>
          <NetworkEarnings data={{ earnings, monthlyEarnings }} />
          <Card title="Accrediti di questo mese">
            <Text
              message="Cashback: {points} NB"
              style={prose}
              values={{ points: earnings.monthlyCashback }}
            />
            <Text
              message="Commissioni: {points} NB"
              style={prose}
              values={{ points: earnings.monthlyCommission }}
            />
          </Card>
        </>
      ) : (
        <Text message="Ricarica non disponibile." style={prose} />
      )}
      <CommissionLevels busy={busy} data={data} onMore={onMore} />
      <CommissionReceipts receipts={commissions.items} />
      {career?.next ? <NextLevel {...career.next} /> : null}
    </>
  );
}

function Career({ data: { career, personalTotal, matrix } }: { data: NetworkDashboard }) {
  return (
    <Card title={career?.level ?? 'Carriera non disponibile'}>
      <View style={styles.figures}>
        <Figure caption="Diretti personali" value={personalTotal} />
        <Figure caption="Rete nei cinque livelli" value={matrix.length} />
        <Figure caption="Diretti con acquisto" value={career?.directPurchased} />
      </View>
      <Text
        message="I diretti personali seguono gli inviti, anche quando la matrice li colloca sotto un altro genitore."
        style={smallPrint}
      />
    </Card>
  );
}

function Figure({ caption, value }: { caption: string; value?: string | number | null }) {
  return (
    <View accessible style={styles.figure}>
      <Text message={caption} style={smallPrint} />
      <Text style={styles.value}>{String(value ?? '—')}</Text>
    </View>
  );
}

type Next = NonNullable<NonNullable<NetworkDashboard['career']>['next']>;

function NextLevel({ level, missingDirect, missingNetwork }: Next) {
  const { t } = useAppPreferences();
  return (
    <Card title={filled(t('Verso {level}'), { level: t(level) })}>
      <Text
        message="Mancano {direct} diretti e {network} persone in rete con un acquisto."
        style={prose}
        values={{ direct: missingDirect, network: missingNetwork }}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: space.m },
  figure: { flex: 1, gap: space.xs, justifyContent: 'space-between' },
  value: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
