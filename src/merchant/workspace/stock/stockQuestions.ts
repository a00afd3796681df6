import { filled, type Translate } from '#/i18n/filled';
import { Alert } from '#/platform/alert';
import { money } from './stockFormats';
import type { StockPurchaseRequest } from './stockRecords';

type Question = { title: string; message: string; cancel: string; confirm: string; isHarmful: boolean };

export function questionAbout(
  { points, totalMinor }: StockPurchaseRequest,
  action: 'approve' | 'reject',
  t: Translate,
): Question {
  const isApproval = action === 'approve';
  const about = filled(t('{points} punti stock · {amount}.'), { points, amount: money(totalMinor) });
  const question = isApproval
    ? 'Confermi di aver verificato il pagamento offline? Lo stock PV sarà accreditato.'
    : 'La richiesta sarà rifiutata senza accredito.';
  return {
    title: t(isApproval ? 'Conferma pagamento offline' : 'Conferma rifiuto'),
    message: `${about} ${t(question)}`,
    cancel: t('Annulla'),
    confirm: t(isApproval ? 'Pagamento verificato' : 'Rifiuta richiesta'),
    isHarmful: !isApproval,
  };
}

/** Waits for one of the two answers: a tap beside the question is none. */
export function confirmed({ title, message, cancel, confirm, isHarmful }: Question): Promise<boolean> {
  return new Promise((answer) => {
    Alert.alert(
      title,
      message,
      [
        { text: cancel, style: 'cancel', onPress: () => answer(false) },
        { text: confirm, style: isHarmful ? 'destructive' : 'default', onPress: () => answer(true) },
      ],
      // Another alert takes this one's place, and nobody can answer it any more.
      { cancelable: false, onDismiss: () => answer(false) },
    );
  });
}
