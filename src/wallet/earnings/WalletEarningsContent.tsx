import { filled } from '#/i18n/filled';
import type { NetworkDashboard } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { Text } from '#/ui/kit';
import { prose, smallPrint } from '#/ui/theme';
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
      <Figures
        figures={[
          { caption: 'Diretti personali', value: personalTotal ?? '—' },
          { caption: 'Rete nei cinque livelli', value: matrix.length },
          { caption: 'Diretti con acquisto', value: career?.directPurchased ?? '—' },
        ]}
        ground="none"
        inRow={3}
      />
      <Text
        message="I diretti personali seguono gli inviti, anche quando la matrice li colloca sotto un altro genitore."
        style={smallPrint}
      />
    </Card>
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
