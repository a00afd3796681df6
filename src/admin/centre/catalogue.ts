import { folded } from '#/core/formats/folded';

export type AdminArea = 'operations' | 'pv' | 'players' | 'finance' | 'system';

export const adminAreas: readonly (readonly [AdminArea, string])[] = [
  ['operations', 'Operazioni'],
  ['pv', 'Punti vendita'],
  ['players', 'Player e rete'],
  ['finance', 'Finanza e crescita'],
  ['system', 'Sistema'],
];

type AreaLook = { short: string; icon: string; colour: string };

export const adminAreaMeta: Record<AdminArea, AreaLook> = {
  operations: { short: 'Centro', icon: 'Gauge', colour: '#ef4444' },
  pv: { short: 'PV', icon: 'Store', colour: '#22c55e' },
  players: { short: 'Rete', icon: 'Rete', colour: '#8b5cf6' },
  finance: { short: 'Finanza', icon: 'HandCoins', colour: '#22d3ee' },
  system: { short: 'Sistema', icon: 'Settings', colour: '#fbbf24' },
};

export const areaLabels = Object.fromEntries(adminAreas) as Record<AdminArea, string>;

/** What the tools are, in the order in which they are shown and found. */
const catalogue = [
  {
    id: 'ops_center',
    area: 'operations',
    title: 'Centro operativo',
    detail: 'Urgenze e azioni frequenti',
    keywords: 'home oggi attenzione problemi controllo',
    tool: 'ops',
  },
  {
    id: 'ops_delivery',
    area: 'operations',
    title: 'Problemi consegna',
    detail: 'Segnalazioni driver',
    keywords: 'delivery corsa ordine indirizzo driver',
    tool: 'delivery',
  },
  {
    id: 'st_support',
    area: 'operations',
    title: 'Supporto clienti',
    detail: 'Ticket e conversazioni',
    keywords: 'aiuto chat cliente reclamo',
    tool: 'support',
  },
  {
    id: 'st_withdrawals',
    area: 'operations',
    title: 'Prelievi',
    detail: 'Richieste da approvare o pagare',
    keywords: 'ritiro denaro pagamento iban',
    tool: 'withdrawals',
  },
  {
    id: 'pv_management',
    area: 'pv',
    title: 'Gestione PV',
    detail: 'Approva, blocca, ricarica e modifica',
    keywords: 'negozio locale candidatura stock proprietario',
    tool: 'pv',
  },
  {
    id: 'pv_editor',
    area: 'pv',
    title: 'Menu e dati PV',
    detail: 'Menu, posizione sulla mappa e pausa ordini',
    keywords: 'prezzo foto ingredienti disponibilità mappa posizione indirizzo via civico pausa vacanza',
    tool: 'editor',
  },
  {
    id: 'pv_features',
    area: 'pv',
    title: 'Funzioni PV',
    detail: 'Abilitazioni e rollout',
    keywords: 'feature attiva disattiva modulo',
    tool: 'features',
  },
  {
    id: 'pv_pin',
    area: 'pv',
    title: 'Accesso e PIN',
    detail: 'Ripristina accesso titolare',
    keywords: 'password login proprietario reset',
    tool: 'ownerAccess',
  },
  {
    id: 'pv_stories',
    area: 'pv',
    title: 'Stories',
    detail: 'Contenuti pubblicati dai PV',
    keywords: 'contenuti moderazione foto',
    tool: 'stories',
  },
  {
    id: 'pl_management',
    area: 'players',
    title: 'Invita o sposta Player',
    detail: 'Inviti sicuri e cambio sponsor',
    keywords: 'utente email invito trasferisci sponsor',
    tool: 'playerManagement',
  },
  {
    id: 'pl_enterprise',
    area: 'players',
    title: 'Schede Player',
    detail: 'Vista completa dei profili',
    keywords: 'dettaglio profilo saldo carriera',
    tool: 'network',
  },
  {
    id: 'pl_genealogy',
    area: 'players',
    title: 'Matrice e genealogia',
    detail: 'Struttura gerarchica',
    keywords: 'albero figli padre livelli',
    tool: 'genealogy',
  },
  {
    id: 'pl_graph',
    area: 'players',
    title: 'Mappa rete',
    detail: 'Grafo visuale',
    keywords: 'grafo nodi collegamenti',
    tool: 'graph',
  },
  {
    id: 'pl_stats',
    area: 'players',
    title: 'Statistiche rete',
    detail: 'Crescita e livelli',
    keywords: 'crescita promotori carriera andamento',
    tool: 'networkStats',
  },
  {
    id: 'pl_interventions',
    area: 'players',
    title: 'Correzioni singole',
    detail: 'Saldo, ordini e transazioni',
    keywords: 'intervento annulla correggi saldo',
    tool: 'corrections',
  },
  {
    id: 'pl_activity',
    area: 'players',
    title: 'Attività mensile',
    detail: 'Stato attivo e rinnovi',
    keywords: 'mese scadenza inattivo',
    tool: 'activity',
  },
  {
    id: 'pl_first_purchase',
    area: 'players',
    title: 'Primo acquisto',
    detail: 'Conversione nuovi iscritti',
    keywords: 'onboarding conversione',
    tool: 'firstPurchase',
  },
  {
    id: 'pl_bulk',
    area: 'players',
    title: 'Operazioni multiple',
    detail: 'Azioni su più Player',
    keywords: 'bulk massa codici referral',
    tool: 'bulk',
  },
  {
    id: 'st_transactions',
    area: 'finance',
    title: 'Transazioni',
    detail: 'Movimenti Nubix',
    keywords: 'wallet entrate uscite storico',
    tool: 'transactions',
  },
  {
    id: 'st_commissions',
    area: 'finance',
    title: 'Commissioni',
    detail: 'Distribuzione e audit',
    keywords: 'ordine cashback catena pagamenti',
    tool: 'order',
  },
  {
    id: 'st_coins',
    area: 'finance',
    title: 'Acquisti Coin',
    detail: 'Ricariche e richieste',
    keywords: 'stripe pagamento stock richiesta',
    tool: 'stock',
  },
  {
    id: 'st_promos',
    area: 'finance',
    title: 'Promozioni',
    detail: 'Sconti e sponsorizzazioni',
    keywords: 'coupon codice campagna',
    tool: 'promotions',
  },
  {
    id: 'st_sustainability',
    area: 'finance',
    title: 'Sostenibilità NB',
    detail: 'Emissione e decadimento',
    keywords: 'decay circolazione economia',
    tool: 'decay',
  },
  {
    id: 'st_dashboard',
    area: 'finance',
    title: 'Analisi e grafici',
    detail: 'KPI e tendenze',
    keywords: 'dashboard grafico numeri performance',
    tool: 'analytics',
  },
  {
    id: 'sys_health',
    area: 'system',
    title: 'Salute operativa',
    detail: 'Ordini, driver, prodotti e recensioni',
    keywords: 'bloccati monitor stato',
    tool: 'health',
  },
  {
    id: 'sys_integrity',
    area: 'system',
    title: 'Integrità Nubix',
    detail: 'Saldi, drift e invarianti',
    keywords: 'anomalia riconciliazione scan',
    tool: 'integrity',
  },
  {
    id: 'sys_security',
    area: 'system',
    title: 'Sicurezza',
    detail: 'Accessi e violazioni',
    keywords: 'permessi rischio protezione',
    tool: 'security',
  },
  {
    id: 'sys_audit',
    area: 'system',
    title: 'Registro azioni',
    detail: 'Interventi, autori, motivi ed esiti',
    keywords: 'audit cronologia chi ha fatto operazione motivo',
    tool: 'audit',
  },
  {
    id: 'sys_ai',
    area: 'system',
    title: 'Nubo AI Live',
    detail: 'Incidenti, diagnosi e auto-fix',
    keywords: 'ai supporto incidente segnalazioni crowd fix diagnosi',
    tool: 'nuboAi',
  },
  {
    id: 'sys_errors',
    area: 'system',
    title: 'Diagnostica tecnica',
    detail: 'Segnali raggruppati che richiedono davvero attenzione',
    keywords: 'bug crash eccezione diagnostica incidente',
    tool: 'diagnostics',
  },
  {
    id: 'sys_matrix',
    area: 'system',
    title: 'Manutenzione matrice',
    detail: 'Monitor e sincronizzazione',
    keywords: 'ripara sync cicli pesi',
    tool: 'matrix',
  },
  {
    id: 'sys_home_config',
    area: 'system',
    title: 'Configurazione Home',
    detail: 'Contenuti e visibilità',
    keywords: 'home sezioni comunicazione',
    tool: 'homeConfig',
  },
  {
    id: 'sys_test',
    area: 'system',
    title: 'Laboratorio test',
    detail: 'Dati demo e prove rete',
    keywords: 'test simulazione cleanup sviluppo',
    tool: 'lab',
  },
] as const satisfies readonly { area: AdminArea; [field: string]: string }[];

/** The panel that opens for a tool. */
export type AdminToolKey = (typeof catalogue)[number]['tool'];

export type AdminTool = {
  id: string;
  area: AdminArea;
  title: string;
  detail: string;
  /** Heard by the search alone. */
  keywords: string;
  tool: AdminToolKey;
};

export const adminCatalog: readonly AdminTool[] = catalogue;

const mostHits = 8;

/** Given how the names are shown, it finds those too, however their accents are typed. */
export function searchAdminTools(query: string, shown?: (name: string) => string): AdminTool[] {
  const words = query.trim().toLowerCase();
  if (words.length < 2) return [];
  return adminCatalog
    .filter(
      ({ title, detail, keywords }) =>
        [title, detail, keywords].some((text) => text.toLowerCase().includes(words)) ||
        (shown && [title, detail].some((text) => folded(shown(text)).includes(folded(words)))),
    )
    .slice(0, mostHits);
}
