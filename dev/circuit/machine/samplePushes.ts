import { notify } from '../areas/notifications';
import type { Person } from '../town/people';
import type { Circuit } from './call';

type Notice = Parameters<typeof notify>[2];
type Sample = [title: string, message: string, payload?: Record<string, string>, link?: string];

const deliveryId = 'd5a0c9e4-7b21-4f36-8c1d-90e2b7f4a611';
const conversationId = 'chat-luca-moretti';

/** One push of each kind that the app knows, as the circuit would write it. */
const samples: Record<string, Sample> = {
  new_order: ['Nuovo ordine', '2 pizze da asporto · 23,00 €'],
  order_status: ['Il tuo ordine è in preparazione', 'Pronto verso le 19:40.'],
  delivery_created: ['Nuova consegna in bacheca', 'Rue Hors-Château 41, Liège', { deliveryId }],
  delivery_assigned: ['Consegna assegnata a te', 'Rue Hors-Château 41, Liège', { deliveryId }],
  delivery_claim: ['Karim ha preso la consegna', 'Rue Hors-Château 41, Liège', { deliveryId }],
  delivery_start: ['Karim è partito', 'Arrivo previsto in 12 minuti.', { deliveryId }],
  delivery_complete: ['Consegna completata', 'Rue Hors-Château 41, Liège', { deliveryId }],
  delivery_return: ['Consegna tornata al negozio', 'Nessuno alla porta.', { deliveryId }],
  delivery_received: ['Karim ha ricevuto la consegna', 'Il suo telefono l’ha confermata.', { deliveryId }],
  delivery_paid: ['Consegna pagata', '23,00 € con carta.', { deliveryId }],
  employee_clock: ['Luca Moretti ha iniziato il turno', 'Pizzeria Vesuvio, 17:28'],
  employee_open_shift: ['C’è un turno libero', 'Sabato dalle 17:30 alle 22:30.'],
  network_chat_message: ['Luca Moretti', 'Ci vediamo alle otto?', { conversationId }],
  network_enrolled: ['La tua rete cresce', 'Marta Rinaldi si è iscritta con il tuo link.', {}, 'Network'],
  story_reaction: ['Reazioni alla tua storia', '❤️ da 4 persone'],
  pv_application: ['Candidatura approvata', 'Il tuo punto vendita è pronto.', { status: 'approved' }],
  'driver.application.submitted': ['Nuova candidatura driver', 'Noah Peeters vuole consegnare per te.'],
  pv_autonomy: ['Stock punti quasi finito', 'Restano punti per 4 giorni.'],
  driver_pv_message: ['Pizzeria Vesuvio', 'Puoi passare dieci minuti prima?', { sender: 'pv' }],
  friend_request_received: ['Richiesta di amicizia', 'Emma Dubois vuole aggiungerti.'],
  friend_request_accepted: ['Emma Dubois è tua amica', 'Ora vi vedete sulla mappa.'],
  meetup_offered: ['Proposta di incontro', 'Emma Dubois offre 200 punti.'],
  meetup_accepted: ['Incontro accettato', 'Domani alle 18:00.'],
  commission_earned: ['Hai guadagnato 62 Nubix', 'Un ordine nella tua rete.', { money: 'network' }, 'Wallet'],
  system: ['Manutenzione stanotte', 'Dalle 3:00 alle 3:20.'],
};

export const pushKinds = Object.keys(samples);

/** Sends one push of a kind; `extra` adds to its data or replaces it. Gives the number of phones reached. */
export function sendSample(
  circuit: Circuit,
  person: Person,
  kind: string,
  extra: Record<string, string> = {},
) {
  const [title, message, payload, link] = samples[kind] ?? [kind, 'Avviso di prova'];
  const stores = person.roles.flatMap((role) => (role.kind === 'administrator' ? [] : role.stores));
  const merchantId = stores[0] ?? circuit.stores[0]?.id ?? '';
  const notice: Notice = { type: kind, title, message, link, payload: { merchantId, ...payload, ...extra } };
  return notify(circuit, person, notice);
}
