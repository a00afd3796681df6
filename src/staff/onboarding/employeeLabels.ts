import type { EmployeeRegistration } from '../lifecycle/employeeRecords';

export { localeOf as employeeLocale } from '#/core/formats/locale';

type Standing = EmployeeRegistration['status'];

/** The Italian name of each standing that a person can have in a store's team. */
export const employeeStatusLabels: Record<Standing, string> = {
  none: 'Non candidato',
  pending_approval: 'In attesa di approvazione',
  active: 'Attivo',
  inactive: 'Non attivo',
  on_leave: 'In congedo',
  terminated: 'Rapporto terminato',
  rejected: 'Richiesta rifiutata',
};

const noWayBack = 'Non puoi riattivarti da questo QR. Contatta il responsabile del punto vendita.';

/** What a standing means for somebody who has just scanned the store's code. */
export const employeeStandingTexts: Partial<Record<Standing, string>> = {
  pending_approval: 'Richiesta registrata. L’accesso al team richiede l’approvazione del punto vendita.',
  active: 'Il profilo è già attivo. La scansione non crea una seconda persona.',
  rejected: noWayBack,
  terminated: noWayBack,
};
