import type { Circuit } from '../../machine/call';
import { cafe, pizzeria, restaurant } from '../../town/stores';
import { idFor } from '../shop/photos';

/** What an administrator did, as the register keeps it. */
export type AdminAction = {
  action: string;
  category: 'operations' | 'point_of_sale' | 'player' | 'finance' | 'system' | 'security';
  entityType: string;
  entityId?: string;
  reason?: string;
  actorName?: string;
  actorEmail?: string;
  at: number;
};

/** Newest first. */
export function registerOf(circuit: Circuit): AdminAction[] {
  return circuit.state('admin register', () => firstActions(circuit));
}

/** Whatever an administrator decides is written down with its author and its reason. */
export function record(
  { name, email }: { name: string; email: string },
  done: Omit<AdminAction, 'actorName' | 'actorEmail' | 'at'>,
  circuit: Circuit,
): void {
  registerOf(circuit).unshift({ ...done, actorName: name, actorEmail: email, at: circuit.now() });
}

type Row = [days: number, action: string, category: AdminAction['category'], entity: string, reason?: string];

const rows: Row[] = [
  [
    0.2,
    'delivery_assigned',
    'operations',
    idFor('delivery'),
    'Il driver assegnato ha avuto un guasto alla bici',
  ],
  [1.1, 'manual_stock_approved', 'finance', pizzeria.id, 'Bonifico ricevuto'],
  [2.4, 'network_counters_synced', 'system', 'Rete'],
  [3.7, 'pv_renamed', 'point_of_sale', cafe.id, 'Il nome non riportava l’accento'],
  [6.3, 'cash_order_cancelled', 'operations', idFor('order'), 'Ordine doppio, confermato dal cliente'],
  [8.5, 'pv_unblocked', 'point_of_sale', restaurant.id, 'Documenti arrivati e verificati'],
  [9.2, 'pv_blocked', 'point_of_sale', restaurant.id, 'Documento del titolare scaduto'],
  [12.8, 'manual_stock_rejected', 'finance', cafe.id, 'Nessun bonifico con questa causale'],
  [19.4, 'admin_role_granted', 'security', 'Ruolo', 'Nuova responsabile della piattaforma'],
];

function firstActions(circuit: Circuit): AdminAction[] {
  const { name, email } = circuit.person('Chiara Romano');
  return rows.map(([days, action, category, entity, reason]) => ({
    action,
    category,
    ...(entity.includes('-') ? { entityId: entity, entityType: category } : { entityType: entity }),
    // What has no reason was done by the service itself.
    ...(reason && { reason, actorName: name, actorEmail: email }),
    at: circuit.now() - days * 24 * 60 * 60_000,
  }));
}
