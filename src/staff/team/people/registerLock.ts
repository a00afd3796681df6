/** All that can keep a manager from deciding, in the order in which they are told. */
export type RegisterState = {
  loading: boolean;
  fresh: boolean;
  changed: boolean;
  allowed: boolean;
  ready: boolean;
  kept: boolean;
  writable: boolean;
  running: boolean;
};

const outdated = 'Dati non aggiornati. Aggiorna prima di decidere.';

/** Why nothing can be decided now; "" when something can. */
export function lockReason(state: RegisterState): string {
  if (state.loading) return 'Caricamento in corso. Attendi un momento.';
  if (!state.fresh || state.changed) return outdated;
  if (!state.allowed) {
    return 'Questo account non può più decidere questa richiesta. Aggiorna l’elenco e riprova.';
  }
  if (!state.ready) {
    return 'Il salvataggio sul dispositivo non è pronto. Usa «Riprova recupero sul dispositivo».';
  }
  if (state.kept) return 'C’è un’operazione conservata da chiudere prima di decidere.';
  if (!state.writable) return 'Elenco in sola lettura. Le modifiche non sono abilitate.';
  return state.running ? 'Operazione in corso. Attendi un momento.' : '';
}
