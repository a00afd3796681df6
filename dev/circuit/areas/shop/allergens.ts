import type { CatalogItem } from '#/shop/service/pricing';

/** By the words in a dish's description that tell of them. */
const words: Record<string, string> = {
  glutine:
    'pizza spaghetti tagliatelle lasagne gnocchi tortelli carbonara pasta|fresca pane focaccia calzone bruschette ' +
    'impanate crostini savoiardi cannolo babà frolla sfogliatella cornetto biscotto speculoos birra',
  latte:
    'fior|di|latte mozzarella bufala burrata stracciatella stracchino provola scamorza caciocavallo gorgonzola ' +
    'taleggio fontina ricotta mascarpone parmigiano pecorino formaggi grana panna burro besciamella latte cappuccino',
  uova: 'uovo uova tuorli carbonara tagliatelle tiramisù zabaione pasticcera babà frolla tonnata',
  pesce: 'acciughe tonno tonnata salmone vongole cozze gamberi',
  'frutta a guscio': 'pistacchio nocciola nocciole noci mandorle pinoli amaretti castagne',
  solfiti: 'falanghina barbera marsala',
};

const patterns = Object.entries(words).map(([allergen, list]) => {
  const found = list.split(' ').map((word) => word.replaceAll('|', ' '));
  return { allergen, pattern: new RegExp(`(?<!\\p{L})(${found.join('|')})(?!\\p{L})`, 'iu') };
});

export function allergensIn({ category, name, description }: CatalogItem): string[] {
  // "Senza formaggio" tells what is not there.
  const isMilky = category === 'gelato' && !description.includes('senza latte');
  const told = description.replace(/senza [^,.]+/gi, '');
  const text = [category, name, told, isMilky ? 'latte' : ''].join(' ');
  return patterns.filter(({ pattern }) => pattern.test(text)).map(({ allergen }) => allergen);
}
