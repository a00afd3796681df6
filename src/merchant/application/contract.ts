/*
 * Holds the contract as an ordered list of sections, an introduction and ten numbered articles,
 * and prepares a section's text for display. The template strings are filled in once, when the
 * module loads: version and date come from contractVersion, the name, address, VAT number and
 * privacy contact from operator, so a change there reaches the text without an edit here. The
 * content keeps the indentation of the source until contractText takes it away, so whoever shows a
 * section passes its content through that function first.
 */
import { operator } from '#/onboarding/legal/operator';
import { PV_CONTRACT_DATE, PV_CONTRACT_VERSION } from './contractVersion';

/**
 * The id is 'intro' or 'art' with the article's number. That number also stands by hand in the
 * title and before the article's clauses, so moving an article means changing all three. The
 * consent 'commercial_terms' refers to Articolo 4 and repeats its percentages, and
 * 'contract_acceptance' spells out version and date, so a change to these has to be carried over
 * there by hand. By those terms an order of 50 gives a Monte of 10: 2 for the customer and 8 for
 * the network.
 */
export type PvContractSection = { id: string; title: string; content: string };

/** The contract between the circuit and a store, in Italian for everybody. What is still to fill stands in brackets. */
export const PV_CONTRACT_SECTIONS: PvContractSection[] = [
  {
    id: 'intro',
    title: 'CONTRATTO DI AFFILIAZIONE PUNTO VENDITA NUBIX',
    content: `
    CONTRATTO DI AFFILIAZIONE AL CIRCUITO NUBIX
    Versione ${PV_CONTRACT_VERSION} del ${PV_CONTRACT_DATE}

    TRA
    ${operator.name}, con sede in ${operator.address}, numero d’impresa e partita IVA ${operator.vat} («Nubix»),

    E
    il punto vendita indicato nella candidatura, rappresentato dal titolare che la sottoscrive («Partner»).
    `,
  },
  {
    id: 'art1',
    title: 'ARTICOLO 1 - DEFINIZIONI',
    content: `
    1.1. «Circuito»: l’insieme dei punti vendita affiliati, dei clienti e dei promotori che usano l’app.
    1.2. «Nubix» o «NB»: i punti fedeltà del Circuito. Non sono denaro e non si convertono in contanti.
    1.3. «Ordine»: un acquisto concluso presso il Partner, nell’app o alla cassa.
    1.4. «Monte»: i Nubix che il Partner eroga su un Ordine.
    `,
  },
  {
    id: 'art2',
    title: 'ARTICOLO 2 - OGGETTO DEL CONTRATTO',
    content: `
    2.1. Nubix affilia il Partner al Circuito e gli mette a disposizione:
      a) una pagina nell’app con menu, orari e posizione;
      b) gli strumenti per ordini, cassa, personale e promozioni;
      c) il programma di punti fedeltà.
    2.2. Il Partner vende in nome e per conto proprio: il contratto di vendita è tra il Partner e il cliente.
    2.3. L’affiliazione vale per il solo punto vendita indicato nella candidatura.
    `,
  },
  {
    id: 'art3',
    title: 'ARTICOLO 3 - REQUISITI E OBBLIGHI DEL PARTNER',
    content: `
    3.1. REQUISITI
      Il Partner dichiara di essere iscritto alla Banca-Carrefour delle Imprese (BCE), di avere un numero TVA attivo e le autorizzazioni richieste per la sua attività.
    3.2. OBBLIGHI
      a) tenere aggiornati prezzi, allergeni, disponibilità e orari;
      b) evadere gli Ordini accettati;
      c) riconoscere ai clienti i Nubix e gli sconti previsti;
      d) custodire le credenziali di accesso proprie e del personale.
    3.3. Il Partner comunica senza ritardo ogni variazione dei dati forniti con la candidatura.
    `,
  },
  {
    id: 'art4',
    title: 'ARTICOLO 4 - CONDIZIONI ECONOMICHE',
    content: `
    4.1. MONTE
      Su ogni Ordine il Partner eroga un Monte in Nubix pari alla propria percentuale di cashback. La percentuale predefinita è il 20% del totale dell’Ordine.
    4.2. RIPARTIZIONE
      - il 20% del Monte va al cliente;
      - l’80% del Monte va alla rete, su 5 livelli.
    4.3. NUBIX SPESI DAI CLIENTI
      - il 35% dei Nubix spesi presso il Partner viene eliminato dal Circuito (burn);
      - il 65% torna al Partner (recupero).
    4.4. I Nubix erogati provengono dallo stock di punti del Partner, che ne vede saldo e movimenti nell’app.
    `,
  },
  {
    id: 'art5',
    title: 'ARTICOLO 5 - CONFORMITÀ NORMATIVA BELGA',
    content: `
    5.1. Il Partner rispetta le norme belghe applicabili alla sua attività, in particolare quelle fiscali, contributive, sul lavoro, sulla sicurezza alimentare e sulla tutela dei consumatori.
    5.2. Scontrini, fatture e dichiarazioni TVA sulle vendite sono a carico del Partner.
    5.3. Gli strumenti dell’app non sostituiscono le registrazioni richieste dalla legge.
    `,
  },
  {
    id: 'art6',
    title: 'ARTICOLO 6 - PROTEZIONE DEI DATI (GDPR)',
    content: `
    6.1. Le parti trattano i dati personali secondo il Regolamento (UE) 2016/679.
    6.2. Il Partner usa i dati dei clienti ricevuti tramite l’app solo per evadere gli Ordini e per l’assistenza.
    6.3. Il Partner comunica senza ritardo a Nubix ogni violazione che riguarda quei dati.
    6.4. Contatto per la protezione dei dati: ${operator.privacyEmail}.
    `,
  },
  {
    id: 'art7',
    title: 'ARTICOLO 7 - DURATA, RECESSO E RISOLUZIONE',
    content: `
    7.1. Il contratto decorre dall’approvazione della candidatura ed è a tempo indeterminato.
    7.2. Ciascuna parte può recedere per iscritto con un preavviso di [giorni di preavviso da indicare].
    7.3. Dichiarazioni false nella candidatura comportano la risoluzione immediata.
    7.4. Alla fine del contratto il Partner evade gli Ordini già accettati.
    `,
  },
  {
    id: 'art8',
    title: 'ARTICOLO 8 - RESPONSABILITÀ E LIMITAZIONI',
    content: `
    8.1. Il Partner risponde dei propri prodotti, prezzi, preparazioni e consegne.
    8.2. Nubix risponde del funzionamento dell’app e della corretta registrazione dei Nubix.
    8.3. Nessuna clausola esclude responsabilità che la legge non permette di escludere.
    `,
  },
  {
    id: 'art9',
    title: 'ARTICOLO 9 - PROPRIETÀ INTELLETTUALE',
    content: `
    9.1. Marchi, app e materiali di Nubix restano di Nubix. Il Partner li usa solo per promuovere la propria affiliazione.
    9.2. Nome, logo, foto e testi del Partner restano del Partner, che ne consente l’uso nell’app per la durata del contratto.
    `,
  },
  {
    id: 'art10',
    title: 'ARTICOLO 10 - DISPOSIZIONI FINALI',
    content: `
    10.1. Il contratto è regolato dal diritto belga. Foro competente: [foro da indicare].
    10.2. Una nuova versione del contratto vale per il Partner solo dopo la sua accettazione.
    10.3. Se una clausola è nulla, le altre restano valide.
    10.4. Il Partner trova nell’app la copia della versione che ha accettato.
    `,
  },
];

/** A section's text as it is shown, without the indentation that all of its lines share. */
export function contractText(content: string): string {
  // With the m flag ^ matches at the start of every line, and exactly four spaces go from each: a
  // list point indented by six keeps two and still stands in under its clause. Empty lines have
  // nothing to lose and stay as gaps between paragraphs. trim then drops the line breaks next to
  // the two backticks. The 4 is tied to how the strings above are indented: if they moved to six
  // spaces, two would be left on each line, and with only two nothing would be removed.
  return content.replace(/^ {4}/gm, '').trim();
}
