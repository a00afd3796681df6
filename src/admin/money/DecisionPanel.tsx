import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { InSight } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { prose, smallPrint, space } from '#/ui/theme';
import { coinMoney, coinPoints } from '../consoleFormats';
import { ReasonField } from '../ReasonField';
import type { StockPurchaseRequest } from './coinPurchases';
import type { CoinPurchases, DecisionKind } from './useCoinPurchases';

type Props = { kind: DecisionKind; request: StockPurchaseRequest; purchases: CoinPurchases };

/** Asks what the decision rests on, before it is made. */
export function DecisionPanel({ kind, request, purchases }: Props) {
  const { decision, reason, setReason, refusal, busy, cancel, confirm } = purchases;
  const { heading, consequence, caption, action, look } = words[kind];
  const { merchantName, points, totalMinor } = request;

  return (
    <InSight called={decision}>
      <Heading message={heading} />
      <Text
        message="{store} · {points} NB · {price}"
        style={prose}
        values={{ store: merchantName, points: coinPoints(points), price: coinMoney(totalMinor) }}
      />
      <Text message={consequence} style={smallPrint} />
      <Text message={caption} style={smallPrint} />
      <ReasonField
        busy={busy}
        label="Motivo dell’intervento"
        onChange={setReason}
        placeholder="Scrivi una motivazione chiara per il registro amministrativo…"
        reason={reason}
        registered
      />
      <Notice message={refusal} />
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={busy} kind="quiet" message="Annulla" onPress={cancel} />
        </View>
        <View style={styles.button}>
          <Button disabled={busy} kind={look} message={action} onPress={confirm} />
        </View>
      </View>
    </InSight>
  );
}

const words = {
  approve: {
    heading: 'Conferma accredito manuale',
    consequence:
      'Usa questa azione soltanto dopo avere verificato un pagamento esterno. L’accredito è idempotente.',
    caption: 'Prova o riferimento del pagamento',
    action: 'Conferma accredito',
    look: 'main',
  },
  reject: {
    heading: 'Rifiuta richiesta NB',
    consequence: 'Il rifiuto sarà registrato. Un pagamento online riuscito non può essere rifiutato.',
    caption: 'Motivo del rifiuto',
    action: 'Rifiuta richiesta',
    look: 'danger',
  },
} as const;

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
