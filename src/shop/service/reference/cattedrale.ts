import type { Section } from './dishes';

/** Every flavour comes in the same two tubs. */
const tubs = {
  sizes: [
    { label: 'Mezzo litro', price: 9 },
    { label: 'Un litro', price: 17 },
  ],
};

/** Caffè della Cattedrale. */
export const cattedraleMenu: Section[] = [
  {
    category: 'gelato',
    ...tubs,
    dishes: [
      ['Fior di latte', 9, 'Latte intero delle Ardenne, panna e nient’altro.'],
      ['Crema all’uovo', 9, 'Tuorli, vaniglia e scorza di limone.'],
      ['Cioccolato fondente', 9, 'Cioccolato belga al 70 per cento, intenso e senza latte.'],
      ['Nocciola del Piemonte', 9, 'Nocciole tostate e macinate qui, una volta alla settimana.'],
      ['Pistacchio di Bronte', 9, 'Pasta pura di pistacchio, con un pizzico di sale.'],
      ['Stracciatella', 9, 'Fior di latte e scaglie di cioccolato fondente.'],
      ['Caffè della casa', 9, 'L’espresso del bancone, mantecato freddo.'],
      ['Caramello salato', 9, 'Zucchero cotto fino al bruno e burro salato.'],
      ['Speculoos', 9, 'Biscotto belga alla cannella, croccante fino in fondo.'],
      ['Zabaione al Marsala', 9, 'Tuorli montati e Marsala secco.'],
    ],
  },
  {
    category: 'sorbetto',
    ...tubs,
    dishes: [
      ['Limone di Sorrento', 9, 'Succo e scorza, molto fresco.'],
      ['Fragola di Wépion', 9, 'Più frutta che acqua, da maggio a luglio la migliore.'],
      ['Lampone', 9, 'Setacciato due volte: niente semi.'],
      ['Mango', 9, 'Mango maturo e una goccia di lime.'],
      ['Pera e zenzero', 9, 'Pere Conference e zenzero grattugiato.'],
      ['Frutto della passione', 9, 'Aspro e profumato.'],
    ],
  },
];
