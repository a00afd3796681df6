import { PRIVACY_DOCUMENT } from './privacyDocument';
import { TERMS_DOCUMENT } from './termsDocument';

export type LegalDocument = {
  kind: 'privacy' | 'terms';
  title: string;
  /** The circuit names this text when it asks for an acceptance. */
  version: string;
  /** Days as "YYYY-MM-DD". */
  effectiveDate: string;
  lastUpdated: string;
  isDraft: boolean;
  sections: { title: string; content: string }[];
};

export const DRAFT_NOTICE =
  'Documento in fase di bozza. Descrive fedelmente il funzionamento reale del sistema, ma non è ancora stato validato da un legale specializzato in vendita a rete. Verrà aggiornato prima di essere considerato definitivo.';

export function legalDocument(kind: string): LegalDocument {
  return kind === 'privacy' ? PRIVACY_DOCUMENT : TERMS_DOCUMENT;
}

/** The document that the app carries, if it is in exactly the version that is to be accepted. */
export function bundledLegalDocument(kind: string, version: string): LegalDocument | null {
  const document = legalDocument(kind);
  return document.version === version ? document : null;
}
