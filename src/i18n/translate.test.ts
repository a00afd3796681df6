/*
 * Fixes what translateUI and counted show, using the real catalogues, so an edited row can fail
 * here as well as edited code. The cases follow the ways a text can be resolved: a whole key, a
 * verb before a name, a refusal with its reference, a sentence with its code, and at last the key
 * itself. The counting tests also set the app's language, because counted reads it from there.
 */
import { setAppLanguage } from '#/core/formats/locale';
import { counted } from './filled';
import { hasTranslation, translateUI } from './translate';

test.each([
  ['it', 'Conferma uscita', 'Conferma uscita'],
  ['it', 'low', 'Bassa'],
  ['it', 'takeaway', 'takeaway'],
  ['it', 'cameriere', 'cameriere'],
  ['it', 'Aliments rangés', 'Alimenti riposti'],
  ['fr', 'Aliments rangés', 'Aliments rangés'],
  ['en', 'Aliments rangés', 'Food stored'],
  ['es', 'cancelled', 'Cancelado'],
  ['fr', ' *Obbligatorio', ' *Obligatoire'],
  ['it', 'Esci (dall’account)', 'Esci'],
  ['en', 'Esci (dall’account)', 'Sign out'],
  ['en', 'Esci', 'Leave'],
  ['en', 'Servizio non disponibile. Riprova. (NEW_CODE)', 'Service not available. Try again. (NEW_CODE)'],
] as const)('shows, in %s, "%s" as "%s"', (language, key, text) => {
  // Where Italian has no label, as for "takeaway", the key comes back. The text with NEW_CODE is
  // no key as a whole: its sentence is looked up alone and the bracket put back behind it.
  expect(translateUI(language, key)).toBe(text);
});

test.each([
  ['en', 'Timbro', 'Clock in/out'],
  ['es', 'Fine prevista', 'Fin prevista'],
  ['fr', 'Attiva con QR', 'Activer avec un QR'],
  ['es', 'Riprova', 'Reintentar'],
  ['en', 'Situazione live', 'Live view'],
  ['fr', '(spillover)', '(spillover)'],
  [
    'it',
    'SUPERVISION_SOURCE_NEEDS_REVIEW',
    'I dati originali della supervisione richiedono una verifica prima di continuare.',
  ],
] as const)('lets the earlier table answer, in %s, for "%s"', (language, key, text) => {
  // The words depend on the order of `tables` in translate.ts, and for Italian on the separate
  // order of `labels`. Moving a table there can change them.
  expect(translateUI(language, key)).toBe(text);
});

// A row without English isn't in the English map, so the search goes on for English while French
// has already been answered.
test('the order is decided for each language, not for each key', () => {
  expect(translateUI('fr', 'Consegne')).toBe('Livraisons');
  expect(translateUI('en', 'Consegne')).toBe('Deliveries');
  expect(translateUI('es', 'Consegne')).toBe('Entregas');
});

test('a text without a translation stays Italian, also when an object would have such a member', () => {
  for (const key of ['Testo mai tradotto', 'constructor', 'toString', '__proto__']) {
    expect(hasTranslation('fr', key)).toBe(false);
    expect(translateUI('fr', key)).toBe(key);
    // By now the miss is remembered as undefined. It must still count as known, and still lead
    // back to the key.
    expect(translateUI('fr', key)).toBe(key);
  }
});

test.each([
  ['en', 'Approva Anna Rossi', 'Approve Anna Rossi'],
  ['es', 'Rifiuta  Anna\nRossi', 'Rechazar  Anna\nRossi'],
  ['fr', 'Approva richiesta', 'Approuver la demande'],
  ['fr', 'Approva Anna · cucina', 'Approuver Anna · cucina'],
  ['fr', 'approva Anna', 'approva Anna'],
  ['fr', 'Approvata Anna', 'Approvata Anna'],
  ['it', 'Approva Anna', 'Approva Anna'],
] as const)('translates, in %s, only the verb before a name: "%s"', (language, key, text) => {
  // The whole key goes first, so "Approva richiesta" gets its own sentence. Otherwise one blank is
  // taken after the verb and the rest kept untouched, double blanks and line breaks included.
  expect(translateUI(language, key)).toBe(text);
});

test('a refusal is translated with the reference that it carries', () => {
  const id = '60748756-8f68-4105-b078-8409c6766317';
  const text = 'Seleziona una fascia di ritiro.';
  // The sentence and the label of the reference are translated apart, then the id is put in.
  expect(translateUI('en', `${text} ID assistenza: ${id}`)).toBe(`Select a pickup slot. Support ID: ${id}`);
  expect(translateUI('it', `${text} ID assistenza: ${id}`)).toBe(`${text} ID assistenza: ${id}`);
});

test.each([
  ['it', '0 prodotti · #A', '1 prodotti · #A', '2 prodotti · #A'],
  ['en', '0 items · #A', '1 item · #A', '2 items · #A'],
  ['fr', '0 article · #A', '1 article · #A', '2 articles · #A'],
] as const)('counts, in %s, "%s", "%s" and "%s"', (language, none, one, two) => {
  setAppLanguage(language);
  // The code is filled in after the lookup, so the row is found under "{count} prodotti ·
  // #{code}". French counts 0 as singular, hence "0 article".
  const say = (count: number) =>
    counted((text) => translateUI(language, text), '{count} prodotti · #{code}', count, { code: 'A' });
  expect([say(0), say(1), say(2)]).toEqual([none, one, two]);
  setAppLanguage('it');
});

test('a French singular that reads as the Italian plural is one all the same', () => {
  setAppLanguage('fr');
  const say = (count: number) => counted((text) => translateUI('fr', text), '{count} anomalie', count);
  // The French row for "1 anomalie" equals its key, so comparing the two finds no singular. Only
  // hasTranslation tells that the row exists; without it this would read "1 anomalies".
  expect([say(1), say(2)]).toEqual(['1 anomalie', '2 anomalies']);
  setAppLanguage('it');
});
