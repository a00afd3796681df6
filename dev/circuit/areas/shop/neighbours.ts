import { addDay, localDay } from '#/core/formats/storeTime';
import { cattedraleMenu } from '#/shop/service/reference/cattedrale';
import { type Dish, menu, type Section } from '#/shop/service/reference/dishes';
import { vesuvioMenu } from '#/shop/service/reference/vesuvio';
import type { OpeningShift, OpeningWeek } from '#/shop/service/shopTime';
import { allergensIn } from './allergens';
import { idFor, photoOf } from './photos';
import type { Shop } from './shops';

const shifts = {
  always: [{ open: '00:00', close: '00:00' }],
  day: [{ open: '07:00', close: '18:30' }],
  evening: [{ open: '17:30', close: '23:00' }],
  meals: [
    { open: '11:45', close: '14:30' },
    { open: '18:00', close: '22:30' },
  ],
  night: [{ open: '18:00', close: '02:00' }],
};

type Row = [
  name: string,
  category: string,
  city: string,
  street: string,
  latitude: number,
  longitude: number,
  hours: keyof typeof shifts,
  /** Five times the cashback, in hundredths of a percent. */
  issuanceBps: number,
  own?: Partial<Shop>,
];

/**
 * The other stores of the circuit. Nobody of its people runs them: their orders move by the clock. One never
 * closes, one is away on holiday, one has paused its orders, and some only show their menu.
 */
const rows = (now: number): Row[] => [
  [
    'Bar Sempreaperto',
    'bar',
    'Liège',
    'Place des Guillemins 2',
    50.6246,
    5.5668,
    'always',
    2_000,
    { online: true },
  ],
  ['Pasticceria Amarena', 'pasticceria', 'Liège', 'Rue du Pot d’Or 31', 50.6412, 5.5689, 'day', 2_500],
  [
    'Osteria del Perron',
    'ristorante',
    'Liège',
    'Place du Marché 14',
    50.6457,
    5.5739,
    'meals',
    3_000,
    { online: true },
  ],
  [
    'Gelateria Tre Gusti',
    'gelateria',
    'Liège',
    'Rue Pont d’Avroy 40',
    50.6397,
    5.5679,
    'day',
    1_500,
    paused(now, 2),
  ],
  [
    'Pizzeria Da Nunzia',
    'pizzeria',
    'Liège',
    'Rue Sainte-Marguerite 87',
    50.6468,
    5.5562,
    'always',
    2_000,
    onHoliday(now),
  ],
  ['Caffè Molinari', 'bar', 'Liège', 'Rue de la Régence 9', 50.6424, 5.5703, 'day', 1_000],
  ['Trattoria Lambertina', 'ristorante', 'Liège', 'En Féronstrée 62', 50.6472, 5.5797, 'meals', 2_500],
  ['Pizzeria Outremeuse', 'pizzeria', 'Liège', 'Rue Puits-en-Sock 55', 50.6405, 5.5826, 'evening', 2_000],
  ['Dolce Mosa', 'pasticceria', 'Liège', 'Boulevard Saucy 18', 50.6417, 5.5812, 'day', 3_500],
  [
    'Bar della Stazione',
    'bar',
    'Liège',
    'Rue des Guillemins 121',
    50.6262,
    5.5672,
    'day',
    1_000,
    { enabled: false },
  ],
  [
    'Il Forno di Cointe',
    'pizzeria',
    'Liège',
    'Avenue de l’Observatoire 210',
    50.6182,
    5.5619,
    'evening',
    2_500,
  ],
  [
    'Cantina Bressoux',
    'ristorante',
    'Liège',
    'Rue Winston Churchill 330',
    50.6449,
    5.6034,
    'night',
    1_500,
    { enabled: false },
  ],
  ['Pizzeria Bella Seraing', 'pizzeria', 'Seraing', 'Rue du Molinay 74', 50.6142, 5.5129, 'evening', 2_500],
  ['Gelateria Cristallo', 'gelateria', 'Seraing', 'Place Kuborn 3', 50.6108, 5.5088, 'day', 2_000],
  ['Bar Cockerill', 'bar', 'Seraing', 'Rue Cockerill 48', 50.6119, 5.5056, 'night', 1_500],
  ['Ristorante Ougrée', 'ristorante', 'Seraing', 'Rue de Rotheux 19', 50.5937, 5.5301, 'meals', 1_000],
  ['Pizzeria Herstal Napoli', 'pizzeria', 'Herstal', 'Rue Large-Voie 102', 50.6648, 5.6322, 'evening', 2_000],
  ['Pasticceria Lucia', 'pasticceria', 'Herstal', 'Place Jean Jaurès 7', 50.6642, 5.6297, 'day', 3_000],
  [
    'Bar dello Sport',
    'bar',
    'Herstal',
    'Rue Saint-Lambert 61',
    50.6671,
    5.6351,
    'night',
    1_000,
    { enabled: false },
  ],
  ['Trattoria Vesdre', 'ristorante', 'Verviers', 'Rue Crapaurue 88', 50.5893, 5.8629, 'meals', 2_500],
  ['Gelateria Spumone', 'gelateria', 'Verviers', 'Place Verte 21', 50.5908, 5.8656, 'day', 1_500],
  ['Pizzeria Piazza Grande', 'pizzeria', 'Huy', 'Grand-Place 16', 50.5186, 5.2402, 'evening', 2_000],
  ['Caffè del Ponte', 'bar', 'Huy', 'Quai de Compiègne 4', 50.5204, 5.2388, 'day', 2_000],
  [
    'Pasticceria Sant’Agata',
    'pasticceria',
    'Bruxelles',
    'Chaussée d’Ixelles 143',
    50.8341,
    4.3669,
    'day',
    2_500,
  ],
  [
    'Osteria Marolles',
    'ristorante',
    'Bruxelles',
    'Rue Haute 204',
    50.8368,
    4.3472,
    'night',
    3_000,
    { online: true },
  ],
];

function paused(now: number, hours: number): Partial<Shop> {
  return { ordersPausedUntil: new Date(now + hours * 3_600_000).toISOString() };
}

function onHoliday(now: number): Partial<Shop> {
  const today = localDay(new Date(now));
  const specialHours = Array.from({ length: 15 }, (_, days) => {
    return { date: addDay(today, days - 1), closed: true, shifts: [] };
  });
  return { preorders: false, specialHours };
}

export function neighbours(now: number): Shop[] {
  return rows(now).map(
    ([name, category, city, street, latitude, longitude, hours, issuanceBps, own], place) => {
      const merchantId = idFor(name);
      const id = merchantId.replaceAll('-', '').slice(0, 24);
      return {
        id,
        merchantId,
        name,
        category,
        city,
        street,
        latitude,
        longitude,
        hours: everyDay(shifts[hours]),
        specialHours: [],
        slots: null,
        preorders: true,
        delivery: null,
        enabled: true,
        online: false,
        ordersPausedUntil: null,
        deliveryPausedUntil: null,
        policy: { issuanceBps, minimumSpendMinor: 1_000, maximumSpendBps: 1_000 * (1 + (place % 5)) },
        campaign: null,
        menu: menuOf(id, category, place),
        toppings: [],
        pictures: {},
        ...own,
      };
    },
  );
}

function everyDay(opened: OpeningShift[]): OpeningWeek {
  const day = { closed: false, shifts: opened };
  return {
    monday: day,
    tuesday: day,
    wednesday: day,
    thursday: day,
    friday: day,
    saturday: day,
    sunday: day,
  };
}

/** Stores of a kind cook alike, but not the same. */
function menuOf(id: string, category: string, place: number) {
  const sections = (menus[category] ?? []).map((section) => {
    const every = section.dishes.length > 12 ? 3 : 9;
    return { ...section, dishes: section.dishes.filter((_, dish) => (dish + place) % every !== 0) };
  });
  return menu(id, sections).map((item) => ({
    ...item,
    image_id: photoOf(item.name),
    image_url: null,
    allergens: allergensIn(item),
  }));
}

const coffee: Dish[] = [
  ['Espresso', 2, 'Corto e cremoso, come al banco.'],
  ['Cappuccino', 3, 'Latte montato a mano, con o senza cacao.'],
  ['Latte macchiato', 3.5, 'Tre strati in un bicchiere alto.'],
  ['Cioccolata calda', 4, 'Densa, con panna a parte.'],
  ['Spremuta d’arancia', 4.5, 'Tre arance, spremute quando la ordini.'],
];

const pastry: Dish[] = [
  ['Cornetto alla crema', 2.5, 'Sfogliato, con crema pasticcera.'],
  ['Sfogliatella riccia', 3.5, 'Ricotta, semola e arancia candita.'],
  ['Crostata di frutta', 4.5, 'Frolla, crema e frutta di stagione.'],
  ['Bignè al cioccolato', 3, 'Due, glassati.'],
  ['Torta caprese', 4.5, 'Cioccolato e mandorle, senza farina.'],
  ['Cannolo siciliano', 4.5, 'Ricotta di pecora e pistacchi.'],
  ['Tiramisù', 5.5, 'Con savoiardi fatti qui.'],
];

const kitchen: Dish[] = [
  ['Tagliatelle al ragù', 14.5, 'Ragù di carne, cotto piano.'],
  ['Lasagne al forno', 14, 'Croccanti agli angoli.'],
  ['Carbonara', 15, 'Guanciale, uova e pecorino.'],
  ['Gnocchi alla sorrentina', 13.5, 'Al forno, con mozzarella filante.'],
  ['Spaghetti alle vongole', 17.5, 'Veraci, con aglio e prezzemolo.'],
  ['Vitello tonnato', 15.5, 'Tagliato sottile.'],
  ['Caprese', 10, 'Bufala e pomodori maturi.'],
  ['Panna cotta ai frutti rossi', 6, 'Appena dolce.'],
  ['Acqua frizzante 50 cl', 3],
];

const menus: Record<string, Section[]> = {
  bar: [
    { category: 'bevanda', dishes: coffee },
    { category: 'dolce', dishes: pastry.slice(0, 3) },
  ],
  pasticceria: [
    { category: 'dolce', dishes: pastry },
    { category: 'bevanda', dishes: coffee.slice(0, 3) },
  ],
  ristorante: [{ category: 'altro', topping_price: 0, dishes: kitchen }],
  gelateria: cattedraleMenu,
  pizzeria: vesuvioMenu,
};
