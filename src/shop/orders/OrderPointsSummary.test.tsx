/*
 * Renders the points summary from a sample order with a few fields overridden, and compares the
 * text on screen line by line, in order. The cases follow an order's money: still due, collected
 * without a receipt, collected with one, and collected with the administrative share credited.
 */
import { render, screen } from '@testing-library/react-native';
import { sampleOrder, sampleReceipt } from '#dev/testing/sampleOrder';
import type { ShopOrder } from '../service/shopOrder';
import { OrderPointsSummary } from './OrderPointsSummary';

/**
 * Reduces the summary to plain strings. A text's children may be one string or an array of pieces,
 * hence the flattening and joining; a no-break space becomes an ordinary one, so that amounts can
 * be compared with typed text.
 */
const lines = (fields: Partial<ShopOrder>) => {
  render(<OrderPointsSummary order={{ ...sampleOrder, ...fields }} />);
  return screen.queryAllByText(/./).map(({ props }) => [props.children].flat().join('').replace(/\s/g, ' '));
};

const quote = { amountMinor: 1100, cashbackPoints: 100, pointsSpent: 200 };

// An amount of 0 must still give its line, because 0 is not a missing amount. The rate of 333 is
// divided by 100 and reads 3.33%.
test('before the collection it tells what is due and expected', () => {
  expect(lines({ cashAmountMinor: 0, issuanceRateBps: 333, cashQuote: quote })).toEqual([
    'Da incassare: 0,00 €',
    'Emissione configurata per questo incasso: 3.33% · prima degli eventuali bonus.',
    'Cashback base previsto: 100 NB · accredito dopo conferma del negozio.',
  ]);
});

test('a collection without its receipt is an alarm', () => {
  // The quote is there, yet no forecast appears: a completed collection rules it out.
  expect(lines({ cashState: 'completed', cashQuote: quote })).toEqual([
    'Incasso registrato. Ricevuta punti non disponibile: assegnazione da verificare.',
  ]);
  expect(screen.getByRole('alert')).toBeTruthy();
});

test('a receipt accounts for every point', () => {
  expect(lines({ cashState: 'completed', pointsReceipt: sampleReceipt })).toEqual([
    'Ricevuta punti',
    'collection',
    'Cashback accreditato: 100 NB',
    'Bonus primo ordine nel negozio: 30 NB',
    'Totale accreditato al cliente: 130 NB',
    'Livello 1: 140 NB · upline · upline idonea',
    'Livello 2: 100 NB · upline · upline idonea',
    'Livello 3: 80 NB · fondo amministrativo · superiore assente',
    'Livello 4: 50 NB · fondo amministrativo · superiore assente',
    'Livello 5: 30 NB · fondo amministrativo · autocommissione esclusa',
    'Fondo amministrativo: 160 NB',
    'Scorta utilizzata: 500 NB · recuperati: 130 NB.',
    'Le quote senza beneficiario amministrativo revisionato restano al fondo amministrativo. I movimenti e il saldo aggiornato sono nel Wallet e nella Rete.',
  ]);
});

// The credit of 160 takes the pool from 160 to 0 and, having gone to the customer, lifts the total
// from 130 to 290.
test('what the administration was credited leaves its pool', () => {
  const credited = { ...sampleReceipt, administrativeCredit: { points: 160, customer: true } };
  const shown = lines({ cashState: 'completed', pointsReceipt: credited });
  expect(shown).toEqual(
    expect.arrayContaining([
      'Livello 3: 80 NB · amministratore · superiore assente',
      'Commissioni amministrative accreditate al cliente: 160 NB',
      'Fondo amministrativo residuo: 0 NB',
      'Totale accreditato al cliente: 290 NB',
    ]),
  );
});
