/*
 * Gives the Italian words for request kinds and statuses, and a short day and time for an instant.
 */
import { dateFormatter } from '#/core/formats/formatter';
import type { SupportKind, SupportStatus } from './support';

export const kindLabels: Record<SupportKind, string> = {
  general: 'Supporto generale',
  pv_specific: 'Punto vendita',
  order: 'Ordine',
};

/**
 * The Record type makes a status without a label a type error.
 */
export const statusLabels: Record<SupportStatus, string> = {
  open: 'Aperta',
  in_progress: 'In corso',
  waiting_customer: 'In attesa di te',
  resolved: 'Risolta',
  closed: 'Chiusa',
};

const dayAndTime = dateFormatter({ day: '2-digit', month: 'short', hour: '2-digit', minute: '2-digit' });

export const supportTime = (instant: string) => dayAndTime(new Date(instant));
