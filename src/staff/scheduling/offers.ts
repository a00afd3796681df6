import { timeOfDay } from '#/core/checks/check';
import { typedHundredths } from '#/core/formats/money';
import { type OpenShiftOffer, type SchedulingCommand, validateSchedulingCommand } from './schedulingCommands';
import { schedulingDate } from './shiftTimes';

export type OfferTemplate = Pick<OpenShiftOffer, 'role' | 'description'> & {
  id: string;
  title: string;
  /** Cents an hour. */
  rateMinor: number;
};

const template = (
  id: string,
  title: string,
  role: OpenShiftOffer['role'],
  description: string,
): OfferTemplate => ({ id, title, role, rateMinor: 1200, description });

export const offerTemplates: OfferTemplate[] = [
  template(
    'driver',
    'Driver',
    'altro',
    'Consegne a domicilio con il proprio veicolo: i chilometri percorsi sono rimborsati alle tariffe previste. Fuori dalle consegne: preparazione delle scatole, servizio ai tavoli, aiuto in cucina e pulizia del locale.',
  ),
  template(
    'cameriere',
    'Cameriere/a',
    'cameriere',
    'Servizio ai tavoli, accoglienza dei clienti e supporto in sala.',
  ),
  template(
    'cucina',
    'Aiuto cucina',
    'cuoco',
    'Aiuto in cucina: preparazione degli ingredienti, plonge e tenuta in ordine della cucina.',
  ),
  template(
    'pizzaiolo',
    'Pizzaiolo',
    'pizzaiolo',
    'Preparazione e cottura delle pizze secondo il metodo del locale.',
  ),
  template(
    'cassa',
    'Cassa e asporto',
    'cassiere',
    'Cassa, ritiro degli ordini d’asporto e contatto con i clienti.',
  ),
  template('pulizie', 'Pulizie', 'altro', 'Pulizia e tenuta in ordine del locale prima o dopo il servizio.'),
];

export const offerSteps = ['Modello', 'Informazioni', 'Giorni', 'Orari', 'Riepilogo'];
export const offerMaxDays = 31;

export const offerRoles = [
  { id: 'cameriere', label: 'Cameriere' },
  { id: 'cuoco', label: 'Cuoco' },
  { id: 'pizzaiolo', label: 'Pizzaiolo' },
  { id: 'cassiere', label: 'Cassiere' },
  { id: 'altro', label: 'Altro (scelta)' },
] as const;

export const offerUrgencies = [
  { id: 'low', label: 'Bassa' },
  { id: 'normal', label: 'Normale' },
  { id: 'high', label: 'Alta' },
  { id: 'urgent', label: '🚨 URGENTE' },
] as const;

/** The cents of a typed rate from 0.01 to 500 euros; undefined for any other text. */
export function offerRateMinor(text: string): number | undefined {
  const minor = typedHundredths(text, 3) ?? 0;
  return minor >= 1 && minor <= 50_000 ? minor : undefined;
}

export const offerPlaces = (text: string): number => (/^\d{1,2}$/.test(text) ? Number(text) : 0);

/** How long a shift lasts, through midnight if need be; undefined while its times say nothing. */
export function offerHours(start: string, end: string): number | undefined {
  if (!timeOfDay(start) || !timeOfDay(end) || start === end) return undefined;
  const minutes = minuteOf(end) - minuteOf(start);
  return (minutes > 0 ? minutes : minutes + 1440) / 60;
}

const minuteOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** Adds a day or takes it away; a day too many changes nothing. */
export function toggledDay(days: string[], day: string): string[] {
  if (days.includes(day)) return days.filter((chosen) => chosen !== day);
  return days.length < offerMaxDays ? [...days, day] : days;
}

type Offer = Omit<OpenShiftOffer, 'date' | 'offeredRateMinor'> & {
  merchantId: string;
  dates: string[];
  rateMinor: number;
  newKey(): string;
};

/** One command for each day, the earliest first. None is made when one of them would be refused. */
export function offerCommands({
  merchantId,
  dates,
  rateMinor,
  newKey,
  ...shared
}: Offer): SchedulingCommand[] {
  const days = [...new Set(dates)].sort();
  if (days.length === 0 || days.length > offerMaxDays || !days.every(schedulingDate)) {
    throw new Error('INVALID_SCHEDULING_COMMAND');
  }
  const { start, end, role, capacity, description, urgency } = shared;
  return days.map((date) =>
    validateSchedulingCommand({
      action: 'createOpenShift',
      merchantId,
      requestKey: newKey(),
      expectedRevision: '0',
      fields: { date, start, end, role, offeredRateMinor: rateMinor, capacity, description, urgency },
    }),
  );
}
