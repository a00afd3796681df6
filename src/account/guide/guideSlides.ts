/**
 * Holds the wording of the guide as an ordered list of slides, which GuidePanel shows by position.
 * The order is therefore the chapter numbering, and adding or moving a slide shifts the numbers
 * after it. Each paragraph is either prose or a row split at " · ", so that separator can't be
 * used inside ordinary prose. Paragraphs also serve as React keys, so no two may be equal within
 * one slide. Figures are written out as text and recur between slides, so a changed rate has to be
 * followed through the examples by hand.
 */
export type GuideSlide = {
  /**
   * Also the React key of the chapter button and part of its spoken name, so it must differ from
   * the other titles.
   */
  title: string;
  /** A short marker in capitals above the title. */
  kicker: string;
  /**
   * Colours the kicker, the border of the card and the square of the current chapter. Several
   * slides share a colour, so it can't tell which slide is shown. It mustn't be empty: Chapter
   * would report the square as selected but draw no coloured border.
   */
  color: string;
  /** Some are rows of a label and a value, with " · " between. */
  paragraphs: string[];
};

/**
 * Closes both slides of examples. Their sums follow from the earlier slides: 50 euros at 10% are 5
 * euros, or 500 Nubix, of which 80%, 400, go to the network. Level 1 gets 30%, so 5 people bring 5
 * × 120 = 600; level 2 adds 25 × 100, making 3.100; level 3 adds 125 × 60, making 10.600. In the
 * shop example the customers start at level 2: 5 × 100 = 500, then 25 × 60 more make 2.000, and
 * 125 × 40 more make 7.000.
 */
const theoretical =
  'Sono esempi teorici, non un guadagno garantito: conta solo ciò che le persone ordinano davvero.';

/** The rules of the circuit as the members read them, in Italian whatever the app's language. */
export const guideSlides: GuideSlide[] = [
  {
    title: 'La tua spesa ti torna indietro',
    kicker: 'BENVENUTO',
    color: '#ef4444',
    paragraphs: [
      'Nel circuito la spesa di tutti i giorni ti restituisce Nubix, punti che spendi nei negozi aderenti, e fa crescere una rete che continua a portartene.',
      'Bastano pochi minuti per capire come funziona. Tocca «Avanti».',
    ],
  },
  {
    title: 'Il tuo QR sei tu',
    kicker: 'PASSO 1',
    color: '#22d3ee',
    paragraphs: [
      'Mostralo alla cassa: il negozio ti riconosce e i punti dell’acquisto arrivano nel tuo Wallet.',
      'Condividilo con chi vuoi invitare: chi entra con il tuo invito entra nella tua rete.',
    ],
  },
  {
    title: 'Quanto vale un Nubix',
    kicker: 'PASSO 2',
    color: '#fbbf24',
    paragraphs: [
      '100 Nubix · 1 euro di sconto',
      '1.000 Nubix · 10 euro di sconto',
      'Li usi nei negozi del circuito, fino alla parte dell’ordine che ogni negozio accetta. Sono punti fedeltà: non si prelevano e non si trasformano in denaro.',
    ],
  },
  {
    title: 'Da dove arrivano i punti',
    kicker: 'PASSO 3',
    color: '#22c55e',
    paragraphs: [
      'Su ogni ordine il negozio mette a disposizione una quantità di punti, che si divide così:',
      'A chi ordina · 20%',
      'Ai 5 livelli della rete sopra di lui · 80%',
      'I punti restano nel tuo Wallet finché li usi, secondo le regole dei passi che seguono.',
    ],
  },
  {
    title: 'La prima settimana vale doppio',
    kicker: 'PASSO 4',
    color: '#a855f7',
    paragraphs: [
      'Se fai il primo acquisto entro una settimana dall’iscrizione, i punti di quell’ordine raddoppiano.',
      'I punti bonus hanno un contatore tutto loro nel Wallet: durano poco, quindi usali per primi.',
    ],
  },
  {
    title: 'Guadagni su 5 livelli',
    kicker: 'PASSO 5',
    color: '#8b5cf6',
    paragraphs: [
      'Quando ordina una persona sotto di te, ricevi una quota dei punti destinati alla rete:',
      'Livello 1 · 30%',
      'Livello 2 · 25%',
      'Livello 3 · 15%',
      'Livello 4 · 10%',
      'Livello 5 · 20%',
    ],
  },
  {
    title: 'Tieni aperto il tuo mese',
    kicker: 'PASSO 6',
    color: '#22d3ee',
    paragraphs: [
      'Un tuo acquisto tiene attive le commissioni: il conto dei giorni è nella Home. Se arriva a zero, le commissioni si fermano fino al prossimo acquisto.',
      'I Nubix ordinari di chi non compra più perdono valore poco per volta: un acquisto ferma la perdita.',
    ],
  },
  {
    title: 'Una matrice di 5 per 5',
    kicker: 'PASSO 7',
    color: '#fbbf24',
    paragraphs: [
      'Sotto di te ci sono 5 posti diretti, e la rete scende per 5 livelli. Chi arriva quando i posti sono presi trova posto più in basso.',
      'Vale anche per chi ti ha invitato: le persone che da lui non hanno più posto possono entrare nella tua struttura.',
    ],
  },
  {
    title: 'La forza della duplicazione',
    kicker: 'PASSO 8',
    color: '#22c55e',
    paragraphs: [
      'Se ognuno porta 5 persone, la rete cresce così:',
      'Livello 1 · 5 persone',
      'Livello 2 · 25 persone',
      'Livello 3 · 125 persone',
      'Livello 4 · 625 persone',
      'Livello 5 · 3.125 persone',
      'In tutto · 3.905 persone',
    ],
  },
  {
    title: 'Il percorso di carriera',
    kicker: 'PASSO 9',
    color: '#8b5cf6',
    paragraphs: [
      'Promotore · 1 invitato diretto che ha comprato',
      'Leader · 5 invitati diretti e 15 persone in rete che hanno comprato',
      'Manager · 5 invitati diretti e 50 persone in rete che hanno comprato',
      'Direttore · 5 invitati diretti e 120 persone in rete che hanno comprato',
    ],
  },
  {
    title: 'Quanto può valere una rete',
    kicker: 'ESEMPI',
    color: '#22c55e',
    paragraphs: [
      'Mettiamo che ogni persona spenda 50 euro al mese in negozi che danno in punti il 10% dell’ordine. Ogni mese riceveresti:',
      '5 persone al livello 1 · 600 Nubix, 6 euro di sconto',
      '30 persone fino al livello 2 · 3.100 Nubix, 31 euro di sconto',
      '155 persone fino al livello 3 · 10.600 Nubix, 106 euro di sconto',
      theoretical,
    ],
  },
  {
    title: 'Porta un negozio nel circuito',
    kicker: 'LA MOSSA MIGLIORE',
    color: '#fbbf24',
    paragraphs: [
      'Il titolare entra nella tua struttura, e con lui i clienti che il negozio iscrive. Con le stesse ipotesi, i clienti ti porterebbero ogni mese:',
      '5 clienti iscritti · 500 Nubix, 5 euro di sconto',
      '30 clienti iscritti · 2.000 Nubix, 20 euro di sconto',
      '155 clienti iscritti · 7.000 Nubix, 70 euro di sconto',
      theoretical,
    ],
  },
  {
    title: 'Ora tocca a te',
    kicker: 'SI PARTE',
    color: '#ef4444',
    paragraphs: ['Ordina, mostra il tuo QR alla cassa e condividilo con chi ti sta vicino.'],
  },
];
