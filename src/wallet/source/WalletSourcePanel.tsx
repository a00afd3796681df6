import { snapshotTime } from '#/core/formats/snapshotTime';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, smallPrint } from '#/ui/theme';
import type { WalletSnapshot } from '../sourceSnapshot';
import { readWalletView } from '../walletService';
import { Recognitions } from './Recognitions';
import { Tiles } from './Tiles';
import { WalletHeaderContent } from './WalletHeaderContent';

type Props = {
  origin: string;
  getToken: GetToken;
  /** Three counters, all figures, or what the member was congratulated on. */
  mode?: 'tiles' | 'header' | 'recognitions';
  /** A snapshot that was read already. */
  initial?: WalletSnapshot;
};

const absences = {
  not_migrated: 'Dati originali non ancora migrati.',
  not_provisioned: 'Profilo nel circuito non ancora attivo.',
  unavailable: 'Fonte e permessi non ancora disponibili.',
};

/** What the circuit's earlier records say of the member's wallet. */
export function WalletSourcePanel({ origin, getToken, mode = 'header', initial }: Props) {
  const { value, failure, loading, read } = useReading({
    about: initial ? [] : [origin, getToken],
    initial,
    read: (signal) => readWalletView(origin, getToken, 'snapshot', signal),
    afterFailure: 'drop',
  });
  const snapshot = loading ? undefined : value;
  const ready = snapshot?.state === 'ready' ? snapshot : undefined;

  if (mode === 'tiles') {
    if (loading) return <Spinner accessibilityMessage="Caricamento contatori" />;
    return ready ? <Tiles keys={['earned', 'spent', 'pending']} stats={ready.stats} /> : null;
  }
  return (
    <Card>
      <SectionHead
        busy={loading}
        failed={!!failure}
        onRead={read}
        title={mode === 'header' ? 'Contatori Nubix' : 'Riconoscimenti registrati'}
      />
      {loading ? <Spinner accessibilityMessage="Caricamento dati originali" /> : null}
      {failure ? <Notice message={apiMessage(failure)} /> : null}
      {snapshot && snapshot.state !== 'ready' ? (
        <Text message={absences[snapshot.state]} style={prose} />
      ) : null}
      {ready ? (
        <Text
          message="Fonte originale · {date}"
          style={smallPrint}
          values={{ date: snapshotTime(ready.exportedAt) }}
        />
      ) : null}
      {mode === 'header' ? <WalletHeaderContent snapshot={ready} /> : null}
      {mode === 'recognitions' && ready ? <Recognitions recognitions={ready.recognitions} /> : null}
    </Card>
  );
}
