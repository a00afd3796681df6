import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { FullPage } from '#/ui/FullPage';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { smallPrint, space } from '#/ui/theme';
import { readWalletView } from '../walletService';
import { DistributionCard } from './DistributionCard';
import { AmountCard, OriginCard } from './MovementCards';
import { OrderCard } from './OrderCard';

type Props = { origin: string; getToken: GetToken; id: string; onClose(): void };

/** One movement with the order and the people behind it. The list under it stays where it was. */
export function MovementDetail({ origin, getToken, id, onClose }: Props) {
  const {
    value: detail,
    failure,
    loading,
    read,
  } = useReading({
    about: [id],
    read: (signal) => readWalletView(origin, getToken, 'detail', signal, id),
  });
  return (
    <FullPage onClose={onClose}>
      <ScrollView contentContainerStyle={styles.page}>
        <View style={{ gap: space.xs }}>
          <SectionHead onBack={onClose} title="Dettaglio transazione" />
          <Text message="Importo, origine e dati collegati in un unico riepilogo." style={smallPrint} />
        </View>
        {loading ? <Spinner accessibilityMessage="Caricamento dettaglio" /> : null}
        {failure ? <Failure message={apiMessage(failure)} onRetry={read} /> : null}
        {detail ? (
          <>
            <AmountCard movement={detail.movement} />
            <OriginCard movement={detail.movement} />
            {detail.order ? <OrderCard order={detail.order} /> : null}
            <DistributionCard detail={detail} />
          </>
        ) : null}
      </ScrollView>
    </FullPage>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l, padding: space.l } });
