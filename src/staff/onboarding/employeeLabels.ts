export { localeOf as employeeLocale } from '#/core/formats/locale';

/** The Italian name of each standing that a person can have in a store's team. */
export const employeeStatusLabels = {
  none: 'Non candidato',
  pending_approval: 'In attesa di approvazione',
  active: 'Attivo',
  inactive: 'Non attivo',
  on_leave: 'In congedo',
  terminated: 'Rapporto terminato',
  rejected: 'Richiesta rifiutata',
};
