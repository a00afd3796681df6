import { errorText, readingText } from '#/core/requests/errorText';
import { asWritten, counted } from '#/i18n/filled';
import type { GenealogyNode } from '../network/genealogy';

/** Puts a member under another sponsor. */
export type MemberTransfer = {
  action: 'transfer';
  memberId: string;
  sponsorId: string;
  /** 5 to 1000 characters. */
  reason: string;
  requestKey: string;
};

/** How many stand directly below a member at most. */
export const fullMatrix = 5;

/** Why a member can't be moved, or "". */
export function transferBlock({ isAdmin, children }: GenealogyNode, t = asWritten): string {
  if (isAdmin) return t('Un amministratore non può essere trasferito.');
  if (children > 0) return counted(t, hasNetwork, children);
  return '';
}

const hasNetwork =
  'Impossibile spostare: il player ha {count} figli nella matrice. Si possono spostare solo nodi senza rete propria.';

export const transferErrors: Record<string, string> = {
  MEMBERS_INTERFACE_DISABLED: 'Trasferimenti non ancora disponibili.',
  ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  TRANSFER_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  INVALID_TRANSFER: 'Dati non validi: scegli player, sponsor e un motivo di almeno 5 caratteri.',
  TRANSFER_NOT_FOUND: 'Player o sponsor non trovato.',
  TRANSFER_NOT_ALLOWED:
    'Trasferimento non consentito per questo profilo (amministratore, radice, se stesso o rete sottostante).',
  TRANSFER_HAS_DOWNLINE: 'Impossibile spostare: il player ha una rete propria.',
  TRANSFER_NO_PLACE:
    'Nessuna posizione disponibile nella rete dello sponsor, o si è appena riempita: riprova.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con valori diversi. Riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Controlla lo stato prima di ripetere.',
};

export const transferSearchMessage = (failure: unknown) =>
  readingText(failure, transferErrors, 'Ricerca non riuscita. Controlla la connessione e riprova.');

export const transferMessage = (failure: unknown) =>
  errorText(failure, transferErrors, 'Trasferimento non eseguito. Riprova.');

/** What a transfer came to. */
export function transferDone(reply: unknown): string {
  const { unchanged, spillover } = (reply ?? {}) as { unchanged?: boolean; spillover?: boolean };
  if (unchanged) return 'Il player era già in questa posizione.';
  if (!spillover) return 'Trasferimento completato e registrato.';
  return 'Trasferimento completato: lo sponsor ha la rete piena, il player è stato collocato nel primo posto libero sotto di lui.';
}
