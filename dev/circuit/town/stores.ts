/** One opening of a day, as store wall-clock times "HH:MM". */
export type Opening = { from: string; to: string };

export type Store = {
  id: string;
  name: string;
  /** The shop's category. */
  kind: 'pizzeria' | 'gelateria';
  description: string;
  phone: string;
  street: string;
  postalCode: string;
  city: string;
  latitude: number;
  longitude: number;
  /** Seven days, Monday first; an empty list is a day off. */
  hours: Opening[][];
  delivers: boolean;
};

const evening = [{ from: '17:30', to: '22:30' }];
const noonAndEvening = [{ from: '11:45', to: '14:30' }, ...evening];

export const pizzeria: Store = {
  id: '3f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701',
  name: 'Pizzeria Vesuvio',
  kind: 'pizzeria',
  description: 'Pizza al forno a legna, impasto a 48 ore.',
  phone: '+32 4 222 18 40',
  street: 'Rue Saint-Gilles 112',
  postalCode: '4000',
  city: 'Liège',
  latitude: 50.63871,
  longitude: 5.56214,
  hours: [[], noonAndEvening, noonAndEvening, noonAndEvening, noonAndEvening, evening, evening],
  delivers: true,
};

export const cafe: Store = {
  id: 'b81e4a90-27d3-4f16-a5c8-0e97b3d26c02',
  name: 'Caffè della Cattedrale',
  kind: 'gelateria',
  description: 'Espresso dal mattino presto, e gelato artigianale in vaschetta.',
  phone: '+32 4 223 51 07',
  street: 'Place de la Cathédrale 9',
  postalCode: '4000',
  city: 'Liège',
  latitude: 50.64052,
  longitude: 5.57188,
  hours: [...Array(6).fill([{ from: '07:00', to: '18:30' }]), [{ from: '08:30', to: '13:00' }]],
  delivers: true,
};

export const restaurant: Store = {
  id: '6d20f7b3-e19c-4853-b6fa-94c1d07e5a03',
  name: 'Trattoria sulla Mosa',
  kind: 'pizzeria',
  description: 'Pizza, pasta fresca e cucina di mercato, in riva al fiume.',
  phone: '+32 4 341 76 22',
  street: 'Quai de la Dérivation 28',
  postalCode: '4020',
  city: 'Liège',
  latitude: 50.63926,
  longitude: 5.58673,
  hours: [
    evening,
    evening,
    noonAndEvening,
    noonAndEvening,
    noonAndEvening,
    noonAndEvening,
    [{ from: '12:00', to: '15:00' }],
  ],
  delivers: true,
};

export const stores: Store[] = [pizzeria, cafe, restaurant];
