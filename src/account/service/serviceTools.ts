export type ServiceTool = {
  /** The shell's quick tool that it opens. */
  key: string;
  title: string;
  detail: string;
  icon: string;
  color: string;
};

/** What people use on duty at a store. */
const tools: ServiceTool[] = [
  {
    key: 'cash',
    title: 'Cassa rapida',
    detail: 'Importo, Nubo Pass, email e accredito immediato',
    icon: 'Wallet',
    color: '#059669',
  },
  {
    key: 'delivery',
    title: 'Scontrini e fotocamera',
    detail: 'Fotografa, archivia e assegna la consegna',
    icon: 'Camera',
    color: '#7c3aed',
  },
  {
    key: 'pv_dashboard',
    title: 'Situazione live',
    detail: 'Incassi, Nubix e attività del servizio',
    icon: 'Stats',
    color: '#0891b2',
  },
  {
    key: 'pv_orders',
    title: 'Ordini',
    detail: 'Ordini aperti e gestione completa',
    icon: 'Ordina',
    color: '#2563eb',
  },
  {
    key: 'pv_room',
    title: 'Sala e prenotazioni',
    detail: 'Tavoli, clienti e prenotazioni',
    icon: 'PV',
    color: '#dc2626',
  },
  {
    key: 'pv_deliveries',
    title: 'Consegne e Driver',
    detail: 'Coda consegne, driver, foto e contanti',
    icon: 'Consegne',
    color: '#ea580c',
  },
  {
    key: 'pv_team',
    title: 'Staff e permessi',
    detail: 'Autorizza gli strumenti di ogni lavoratore',
    icon: 'Team',
    color: '#7c3aed',
  },
  {
    key: 'employee_shifts',
    title: 'Il mio turno',
    detail: 'Timer, uscita e riepilogo ore',
    icon: 'Clock',
    color: '#334155',
  },
];

export function serviceTools(allowed: readonly string[]): ServiceTool[] {
  return tools.filter(({ key }) => allowed.includes(key));
}

/** Whether somebody has a shift's tools to be shown together; drivers have an area of their own. */
export function serviceAvailable(allowed: readonly string[], isDriver: boolean): boolean {
  return !isDriver && serviceTools(allowed).length > 0;
}
