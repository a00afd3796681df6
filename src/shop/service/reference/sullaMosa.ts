/*
 * Lists one trattoria's dishes by section, as data that `menu` turns into catalogue items. For
 * each dish `menu` starts from its defaults, lays the section's fields over them and the dish's
 * own fields over those, so the most specific value wins. A dish's place, counted through all
 * sections, becomes the last four hex digits of its id and so part of its image address:
 * inserting, removing or moving a dish renames those that follow. Two categories appear twice,
 * once for what is on sale and once for what is not.
 */
import type { Dish, Section } from './dishes';
import { names, sullaMosaToppings } from './toppings';

/** A pizza that tells its ingredients one by one, and what goes well with it. */
function pizza(name: string, price: number, about: string, ingredients: string, extras: string): Dish {
  // Both strings are split at a comma followed by white space, and a leading "#" stays in the
  // name. `menu` uses the one ingredients array for `removable_ingredients` as well, so whatever
  // is listed as an ingredient can also be taken off. The extras replace the empty
  // `available_toppings` that a plain tuple gets. A blank extras string would give a list with one
  // empty name, not an empty list, so a dish without extras should be written as a tuple.
  return [name, price, about, { ingredients: names(ingredients), available_toppings: names(extras) }];
}

/**
 * Keeps the toppings whose name doesn't begin with "#": `doppia mozzarella` stays, `#mozzarella`
 * goes. That leaves 78 of the 128, and 'Componi la tua' offers these plus `impasto integrale`, 79
 * in all. `filter` makes a new array, so the full list, which is also the store's
 * `global_toppings`, keeps its "#" names. A topping added to that list without "#" turns up in
 * 'Componi la tua' by itself.
 */
const plainToppings = sullaMosaToppings.filter((name) => !name.startsWith('#'));

// Dishes that the store has opened in its editor since it came to the circuit carry these.
const edited = { sizes: [], sold_out_date: null };
/**
 * Adds an empty allergen list to what `edited` sets. The drinks section doesn't spread this, so
 * its items have no `allergens` field at all, and only the Limonata takes `edited`. Spreading
 * copies references: every dish built from this shares one `sizes` array and one `allergens`
 * array, so pushing to either on a single item would change them all. Give a dish an array of its
 * own in its fourth element instead.
 */
const food = { ...edited, allergens: [] };
/**
 * For dishes out of season. Both fields override what `menu` sets first, so these dishes are
 * unavailable and all have `sort_order` 0, whatever their place. The id still follows the place:
 * 'Fiori di zucca' comes after 18 pizzas, 7 other dishes and 8 drinks, so its place is 33 and its
 * id ends in 0021. The very first dish has `sort_order` 0 too, so sorting by that field alone
 * doesn't set these apart; `is_available` does.
 */
const offTheMenu = { ...food, is_available: false, sort_order: 0 };

/** Trattoria sulla Mosa. */
export const sullaMosaMenu: Section[] = [
  {
    category: 'pizza',
    ...food,
    dishes: [
      ['Pizza del mese', 16.5, 'Cambia con il mercato: chiedi in trattoria che cosa c’è sopra questa volta.'],
      pizza(
        'Rossa',
        8.5,
        'Pomodoro, aglio e origano: la più semplice, e la più difficile da fare bene.',
        '#pomodoro, #aglio, #origano, #olio extravergine',
        'acciughe del cantabrico, peperoncino fresco, briciole di tarallo',
      ),
      pizza(
        'Regina Margherita',
        10,
        'Pomodoro, mozzarella, basilico e grana.',
        '#pomodoro, #mozzarella, #basilico fresco, #grana padano, #olio extravergine',
        'doppia mozzarella',
      ),
      pizza(
        'Del Marinaio',
        13,
        'Tonno, acciughe, capperi e olive sul pomodoro.',
        '#pomodoro, #tonno, #acciughe, #capperi, #olive nere, #origano',
        'cipolla fritta, tonno fresco',
      ),
      pizza(
        'Contadina',
        13,
        'Salsiccia, patate al forno e cipolla su mozzarella e scamorza.',
        '#mozzarella, #scamorza, #salsiccia, #patate, #cipolla rossa, #pepe nero, rosmarino',
        'funghi cardoncelli, guanciale, salsa piccante',
      ),
      pizza(
        'Capricciosa della Mosa',
        14,
        'Prosciutto, carciofi, funghi e olive taggiasche.',
        '#pomodoro, #mozzarella, #prosciutto cotto, #carciofi, #funghi champignon, #olive taggiasche, #origano',
        'parmigiano 24 mesi, crema di carciofi',
      ),
      pizza(
        'Calabrese',
        14,
        'Salame piccante, nduja e peperoni: scalda anche a gennaio.',
        '#pomodoro, #mozzarella, #salame piccante, #nduja calabrese, #peperoni, #cipolla rossa, #olive nere, #olio piccante',
        'stracciatella, peperoncino fresco, miele',
      ),
      pizza(
        'Norma',
        13.5,
        'Melanzane, pomodorini e ricotta, come la pasta di Catania.',
        '#pomodoro, #mozzarella, #melanzane, #pomodorini, #ricotta, #basilico fresco, #aglio, #olio extravergine',
        'melanzane fritte, menta',
      ),
      pizza(
        'Ligure',
        14,
        'Pesto di basilico, stracchino, patate e pinoli. Senza pomodoro.',
        '#mozzarella, #stracchino, #pesto di basilico, #patate, #pinoli, #olive taggiasche, #pomodorini secchi, #pepe nero, fagiolini',
        'pesto rosso, asparagi',
      ),
      pizza(
        'Tirolese',
        15,
        'Speck, funghi, scamorza e radicchio, con le noci.',
        '#mozzarella, #scamorza, #speck, #funghi champignon, #radicchio, #cipolla rossa, #noci, #pepe nero, erba cipollina',
        'crema di noci, pere, miele',
      ),
      pizza(
        'Parma',
        15.5,
        'Prosciutto crudo, rucola e grana, messi a crudo dopo il forno.',
        '#pomodoro, #mozzarella, #prosciutto crudo, #rucola, #grana padano, #pomodorini, #olio extravergine, #pepe nero, glassa di balsamico',
        'fichi freschi, glassa di balsamico, culatello',
      ),
      pizza(
        'Bosco delle Ardenne',
        17,
        'Porcini, crema di tartufo, pancetta e uovo, con il profumo del sottobosco.',
        '#mozzarella, #provola affumicata, #porcini, #crema di tartufo, #pancetta, #uovo, #pecorino romano, #pepe nero, prezzemolo',
        'salsa tartufata, castagne, lardo di colonnata',
      ),
      pizza(
        'Orto intero',
        14.5,
        'Tutte le verdure che il mercato ha portato: togli pure quelle che non ti piacciono.',
        '#pomodoro, #mozzarella, #melanzane, #peperoni, #carciofi, #spinaci, #pomodorini, #rucola, #cipolla rossa, zucchine, broccoli, asparagi, piselli, mais',
        'feta, mozzarella vegana, tofu affumicato',
      ),
      [
        'Componi la tua',
        9,
        'Pomodoro e mozzarella, e da lì in poi decidi tu.',
        {
          ingredients: names('#pomodoro, #mozzarella, #basilico fresco, #origano'),
          available_toppings: [...plainToppings, 'impasto integrale'],
        },
      ],
      ['Calzone della trattoria', 14, 'Ricotta, prosciutto cotto e spinaci, con pomodoro sopra.'],
      ['Bianca al salmone', 16, 'Mascarpone, salmone affumicato, erba cipollina e limone.'],
      ['Patate e provola', 13, 'Provola affumicata, patate al forno, pancetta croccante e rosmarino.'],
      ['Cinque cereali ai formaggi', 15, 'Impasto scuro, taleggio, gorgonzola, provola e pere.'],
    ],
  },
  {
    category: 'altro',
    ...food,
    topping_price: 0,
    dishes: [
      ['Tagliatelle al ragù', 15, 'Pasta fresca all’uovo e ragù di manzo e maiale, cotto quattro ore.'],
      ['Lasagne al forno', 14.5, 'Sette strati, besciamella leggera e parmigiano.'],
      ['Spaghetti alle vongole', 18.5, 'Vongole veraci, aglio, prezzemolo e un poco di peperoncino.'],
      ['Carbonara', 15.5, 'Guanciale, uova, pecorino romano e pepe. Niente panna, promesso.'],
      ['Gnocchi alla sorrentina', 14, 'Gnocchi di patate, pomodoro, mozzarella filante e basilico.'],
      ['Vitello tonnato', 16, 'Girello rosa, salsa tonnata e fiori di cappero.'],
      ['Insalata della trattoria', 11.5, 'Misticanza, finocchio, arancia, olive e noci.'],
    ],
  },
  {
    category: 'bevanda',
    dishes: [
      ['Acqua minerale naturale 75 cl', 5],
      ['Acqua minerale frizzante 75 cl', 5],
      ['Limonata della casa 40 cl', 4.5, '', edited],
      ['Tè freddo alla pesca 33 cl', 3.5],
      ['Gazzosa 27,5 cl', 4],
      ['Birra bianca di frumento 33 cl', 4.5],
      ['Birra tripla 33 cl', 6],
      ['Barbera d’Asti 75 cl', 26],
    ],
  },
  {
    category: 'pizza',
    ...offTheMenu,
    dishes: [
      ['Fiori di zucca', 15, 'Fiori di zucca, ricotta e acciughe. Torna a giugno.'],
      ['Asparagi e uovo', 15, 'Asparagi bianchi di Malines, uovo e parmigiano. Torna ad aprile.'],
      ['Zucca e salsiccia', 14.5, 'Crema di zucca, salsiccia e rosmarino. Torna a ottobre.'],
      ['Indivia e speck', 14.5, 'Indivia belga brasata, speck e taleggio. Torna a novembre.'],
      ['Radicchio e taleggio', 14, 'Radicchio tardivo, taleggio e noci. Torna a dicembre.'],
      ['Fichi e crudo', 16, 'Fichi freschi, prosciutto crudo e stracciatella. Torna a settembre.'],
      ['Carciofi alla romana', 14.5, 'Carciofi, mentuccia e pecorino. Torna a marzo.'],
      ['Castagne e lardo', 15.5, 'Castagne, lardo di Colonnata e miele. Torna a ottobre.'],
      ['Pesche e mortadella', 15, 'Pesche grigliate, mortadella e basilico. Torna a luglio.'],
      [
        'Cozze e patate',
        16.5,
        'Cozze di Zelanda, patate e pecorino. Torna a settembre.',
        { image_url: null },
      ],
    ],
  },
  {
    category: 'altro',
    ...offTheMenu,
    dishes: [
      ['Risotto agli asparagi', 17, 'Mantecato con burro e parmigiano. Torna ad aprile.'],
      ['Tortelli di zucca', 16.5, 'Con burro, salvia e amaretti. Torna a ottobre.'],
      ['Ribollita', 12, 'Cavolo nero, fagioli e pane raffermo. Torna a novembre.'],
      ['Vellutata di piselli', 10.5, 'Con menta e crostini. Torna a maggio.'],
      ['Polenta e funghi', 15, 'Polenta morbida e porcini. Torna a ottobre.'],
      ['Panzanella', 11, 'Pane, pomodori, cetrioli e cipolla rossa. Torna a giugno.'],
      ['Cotechino e lenticchie', 17, 'Il piatto della fine dell’anno. Torna a dicembre.'],
    ],
  },
];
