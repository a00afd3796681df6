import { discountFields, sponsorFields, validDate } from './promotionFields';
import { type DiscountForm, emptyDiscount, emptySponsor, eurosToMinor, minorToEuros } from './promotionForms';

const percentage: DiscountForm = { ...emptyDiscount, code: ' ab c-1 ', title: ' Pizza ', value: '12,5' };
const fixed: DiscountForm = { ...percentage, discountType: 'fixed', value: '1,15', maxDiscount: 'tanto' };

test('a discount sends what is typed, and leaves out what is not', () => {
  const same = { title: 'Pizza', description: '', categories: [], merchantIds: [], active: true };
  expect(discountFields(percentage)).toEqual({
    fields: { ...same, code: 'ABC-1', discountType: 'percentage', percent: 12.5, maxUsesPerUser: 1 },
  });
  expect(discountFields({ ...fixed, minOrder: '0', maxUses: '20', maxUsesPerUser: '' })).toEqual({
    fields: {
      ...same,
      code: 'ABC-1',
      discountType: 'fixed',
      fixedMinor: 115,
      minOrderMinor: 0,
      maxUses: 20,
      maxUsesPerUser: 1,
    },
  });
});

test.each<[Partial<DiscountForm>, string]>([
  [{ code: 'caffè', title: '' }, 'Codice da 3 a 40 caratteri: lettere, numeri, - o _.'],
  [{ title: ' ' }, 'Il titolo è obbligatorio.'],
  [{ value: '0' }, 'La percentuale deve essere tra 0,01 e 100.'],
  [{ value: '0x10' }, 'La percentuale deve essere tra 0,01 e 100.'],
  [{ maxDiscount: '1,234' }, 'Sconto massimo non valido.'],
  [{ discountType: 'fixed', value: '0,00' }, 'Importo sconto non valido.'],
  [{ discountType: 'fixed', value: '12345678' }, 'Importo sconto non valido.'],
  [{ minOrder: '-1' }, 'Ordine minimo non valido.'],
  [{ startDate: '2023-02-29' }, 'Data inizio non valida (AAAA-MM-GG).'],
  [{ endDate: '2027-13-01' }, 'Data fine non valida (AAAA-MM-GG).'],
  [{ startDate: '2027-02-02', endDate: '2027-02-01' }, 'La data fine precede la data inizio.'],
  [{ maxUses: '0' }, 'Utilizzi massimi non validi.'],
  [{ maxUsesPerUser: '5.5' }, 'Utilizzi per utente non validi.'],
])('a discount with %j is not sent', (typed, error) => {
  expect(discountFields({ ...percentage, ...typed })).toEqual({ error });
});

test('a sponsorship needs its store, its days and a safe banner', () => {
  const whole = { ...emptySponsor, merchantId: 'a', startDate: '2027-01-01', endDate: '2027-01-01' };
  expect(sponsorFields(emptySponsor).error).toBe('Scegli il punto vendita.');
  expect(sponsorFields({ ...whole, endDate: '' }).error).toBe('Date non valide (AAAA-MM-GG).');
  expect(sponsorFields({ ...whole, priority: '1001' }).error).toBe('Priorità tra 0 e 1000.');
  expect(sponsorFields({ ...whole, bannerUrl: 'http://a.it' }).error).toBe(
    'Il banner deve essere un indirizzo https.',
  );
  expect(sponsorFields({ ...whole, promoText: `${'a'.repeat(500)} ` }).error).toBe(
    'Testo promozionale troppo lungo.',
  );
  expect(sponsorFields({ ...whole, priority: '' }).fields).toEqual({
    merchantId: 'a',
    tier: 'base',
    nbPurchased: 0,
    startDate: '2027-01-01',
    endDate: '2027-01-01',
    priority: 0,
    promoText: '',
    bannerUrl: '',
    active: true,
  });
});

test('amounts and days are read as they are written', () => {
  expect([150, 200, 5, 10_000_000, null].map(minorToEuros)).toEqual(['1,50', '2', '0,05', '100000', '']);
  expect(['12,5', '0,07', ' 3 ', '1.234,5', '12345678', ''].map(eurosToMinor)).toEqual([
    1250,
    7,
    300,
    null,
    null,
    null,
  ]);
  expect(['2024-02-29', '2023-02-29', '2024-1-01', ' 2024-01-01'].map(validDate)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
