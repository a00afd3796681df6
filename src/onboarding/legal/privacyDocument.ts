/*
 * Holds the Italian privacy notice as one constant, which legalDocument hands out for the kind
 * "privacy" and the reader shows section by section in this order. The company's details are put
 * into the text once, when the module loads; one that the settings leave out appears as a
 * bracketed place to fill. The type is imported with "import type", which vanishes at run time, so
 * documents.ts can import this constant without a circular load.
 */
import type { LegalDocument } from './documents';
import { operator } from './operator';

/**
 * The version is compared character for character with the one to be accepted, so it must change
 * together with the text and match the service's spelling: "2.2" is found, "2.2 " is not. Contents
 * are plain text, with dashes and line breaks shown as typed. Section 8 refers to point 6 by its
 * number, so renumbering must follow such references. The text also states periods that the app
 * keeps, such as 30 days for recent chats and a week for photos of receipts, so changing those in
 * code makes it untrue.
 */
export const PRIVACY_DOCUMENT: LegalDocument = {
  kind: 'privacy',
  title: 'Informativa Privacy',
  version: '2.2',
  effectiveDate: '2026-09-04',
  lastUpdated: '2026-09-04',
  isDraft: false,
  sections: [
    {
      title: '1. TITOLARE DEL TRATTAMENTO',
      content: `Il titolare del trattamento è ${operator.name} (di seguito «ZEFO»).
- Sede: ${operator.address}
- Numero d’impresa e partita IVA: ${operator.vat}
- Contatti: ${operator.email}, ${operator.phone}
- Protezione dei dati: ${operator.privacyEmail}

Le richieste sulla privacy si fanno per e-mail a quest’ultimo indirizzo oppure dall’app, nel profilo, alla voce «Privacy e sicurezza».

Se lavori per un punto vendita del circuito, per turni, presenze e compensi il titolare è il punto vendita: ZEFO tratta quei dati per suo conto.`,
    },
    {
      title: '2. DATI CHE TRATTIAMO',
      content: `- Profilo: nome, e-mail, telefono, lingua e, se li aggiungi, foto, data di nascita, sesso, indirizzi, persone in famiglia, gusti e preferenze alimentari.
- Acquisti: ordini, prenotazioni, consegne, recensioni e movimenti del Wallet. I dati della carta restano al gestore del pagamento.
- Attività: storie viste e reazioni; per chi apre un punto vendita, i dati dell’impresa e il contratto.
- Rete: sponsor, posizione nella matrice, livello, inviti e commissioni.
- Comunicazioni: messaggi, note vocali, foto, incontri e richieste di assistenza.
- Posizione del telefono: solo se la consenti, per i negozi vicini, gli indirizzi, la mappa degli amici e gli incontri. Agli altri la mostri solo se attivi la condivisione, e solo mentre usi l’app.
- Lavoro: turni, timbrature e, se il punto vendita la chiede, la posizione al momento della timbratura. Per i driver online anche la posizione a schermo spento, le consegne con le foto di prova, gli incassi e i chilometri.
- Dati tecnici: accessi, dispositivo, identificativo per le notifiche, documenti accettati con data e versione.

Alcuni dati arrivano da altri: chi ti invita, o il punto vendita che registra un tuo ordine o una consegna.`,
    },
    {
      title: '3. FINALITÀ E BASI GIURIDICHE',
      content: `- Contratto (art. 6.1.b GDPR): account, ordini, pagamenti, consegne, punti, rete, chat e assistenza.
- Consenso (art. 6.1.a): posizione, offerte commerciali, comparsa del tuo nome negli elenchi pubblici. Le preferenze alimentari, che possono rivelare salute o convinzioni, le trattiamo solo con il tuo consenso esplicito (art. 9.2.a).
- Obbligo di legge (art. 6.1.c): contabilità, imposte, richieste delle autorità.
- Legittimo interesse (art. 6.1.f): sicurezza, statistiche dei punti vendita, prevenzione degli abusi e di più posizioni per la stessa persona, che è il motivo della verifica del telefono.
- Lavoro: il contratto e gli obblighi del datore di lavoro; la posizione serve solo a confermare la timbratura o a seguire una consegna mentre il driver è online.

Nome, e-mail e telefono servono per iscriversi e ordinare; il resto è facoltativo. Livelli, posizione e commissioni si calcolano in automatico con regole uguali per tutti: puoi sempre chiedere che una persona li verifichi.`,
    },
    {
      title: '4. I TUOI DIRITTI',
      content: `Il GDPR ti dà diritto di:
- accedere ai tuoi dati e riceverne copia;
- correggerli e completarli;
- farli cancellare o limitarne l’uso;
- portarli con te in un formato leggibile da un computer;
- opporti ai trattamenti basati sul legittimo interesse e, sempre, alle offerte commerciali;
- revocare un consenso in ogni momento, senza effetti su quanto già fatto.

Dall’app puoi modificare il profilo, esportare i dati, scegliere chi vede la tua posizione ed eliminare l’account. Se l’app non può concludere l’eliminazione, per esempio perché hai un ordine aperto, scrivici: la richiesta resta valida.

Rispondiamo gratis entro un mese, prorogabile di altri due se la richiesta è complessa. Se abbiamo dubbi su chi scrive possiamo chiedere una conferma dell’identità.`,
    },
    {
      title: '5. CONDIVISIONE CON TERZI',
      content: `Non vendiamo i tuoi dati. Li ricevono, per la parte che serve:
- i punti vendita da cui ordini e i loro driver: nome, telefono, indirizzo e contenuto dell’ordine;
- tutti i punti vendita del circuito: chi ti cerca alla cassa o per un ordine al telefono vede nome, telefono, e-mail e punti disponibili;
- le persone sopra di te nella rete: nome, foto, livello, stato di attività e, per gli ordini che danno loro una commissione, il tuo nome e l’importo;
- gli altri membri: il nome nella classifica;
- chi scegli tu: messaggi, foto, incontri e posizione condivisa;
- i fornitori che lavorano per noi e secondo le nostre istruzioni: servizio di accesso, server, SMS, notifiche;
- il gestore della pagina di pagamento, che è titolare dei dati della carta;
- i servizi delle mappe, senza nomi: la zona che guardi, i due punti di un incontro per calcolarne il percorso e la posizione di cui chiedi l’indirizzo;
- le app che apri da ZEFO, come navigatore, telefono, messaggi e browser: l’indirizzo, il numero, il testo o il collegamento che passi loro;
- le autorità, quando la legge lo impone.

Se un fornitore tratta dati fuori dallo Spazio economico europeo, lo fa in base a una decisione di adeguatezza o alle clausole tipo della Commissione europea, di cui puoi chiederci copia.`,
    },
    {
      title: '6. CONSERVAZIONE',
      content: `- Profilo, rete, messaggi, posizione e assistenza: finché hai un account. Quando lo elimini vengono resi anonimi.
- Ordini, movimenti e documenti contabili: fino a 10 anni, come chiedono le norme contabili e fiscali belghe; dopo l’eliminazione dell’account restano in forma anonima.
- Turni, presenze e compensi: per il tempo che la legge impone al datore di lavoro, di regola 5 anni.
- Registri di sicurezza: il tempo necessario a proteggere il servizio e a far valere un diritto.
- Sul telefono, copia delle chat recenti: la usiamo per 30 giorni al massimo, e si cancella quando esci dall’account.
- Sul telefono, anche dopo l’uscita: indirizzi, carrello, bozze e richieste in attesa, che ritrovi quando rientri; foto e note vocali delle chat, finché il telefono non libera la memoria temporanea. Se elimini l’account dall’app, si cancellano dal telefono che stai usando.
- Sul telefono di chi lavora: le foto di scontrini e consegne, che dopo una settimana l’app cancella quando la apri; l’ultima tabella esportata, fino alla successiva o all’uscita dall’account.

Ciò che salvi o condividi fuori dall’app resta dove lo metti.`,
    },
    {
      title: '7. SICUREZZA',
      content: `I dati viaggiano cifrati. Le credenziali stanno nella memoria protetta del telefono e la tua password resta al servizio di accesso: ZEFO non la vede. Negozi, dipendenti e driver vedono solo ciò che serve al loro ruolo e le operazioni degli amministratori vengono registrate.

Se una violazione mette a rischio i tuoi diritti, la segnaliamo all’autorità entro 72 ore e, quando il rischio è elevato, anche a te. Non comunicare a nessuno i codici che ricevi via SMS.`,
    },
    {
      title: '8. COOKIE E TECNOLOGIE SIMILI',
      content: `L’app non usa cookie né strumenti di tracciamento pubblicitario. Sul telefono conserva solo ciò che le serve per funzionare: accesso, preferenze, carrello, indirizzi, invito ricevuto, bozze, richieste in attesa di conferma, chat recenti con le loro foto e note vocali e, per chi lavora, foto di scontrini e consegne e tabelle esportate. Per quanto tempo, lo dice il punto 6.

Fotocamera, microfono, foto, posizione e notifiche si attivano solo con la tua autorizzazione, che l’app chiede al primo accesso o quando usi la funzione. Puoi toglierla in ogni momento dalle impostazioni del telefono: il resto dell’app continua a funzionare.

Le pagine di accesso e di pagamento, e i collegamenti che apri, si aprono nel browser e possono usare cookie propri, descritti nelle loro informative.`,
    },
    {
      title: '9. MINORI',
      content: `L’iscrizione al circuito è riservata a chi ha compiuto 18 anni. Non raccogliamo consapevolmente dati di persone più giovani.

Se sei genitore o tutore e pensi che un minore si sia iscritto, scrivi a ${operator.privacyEmail}: verifichiamo e cancelliamo i suoi dati.`,
    },
    {
      title: '10. MODIFICHE ALL’INFORMATIVA',
      content: `Ogni versione porta un numero e una data. Se cambiamo il modo in cui usiamo i tuoi dati, ti avvisiamo nell’app prima che il cambiamento abbia effetto e, quando serve il tuo consenso, te lo chiediamo di nuovo. La versione che hai accettato resta indicata nel profilo, tra i consensi.`,
    },
    {
      title: '11. CONTATTI E RECLAMI',
      content: `Per ogni domanda sui tuoi dati scrivi a ${operator.privacyEmail}.

Se ritieni che il trattamento violi la legge puoi presentare reclamo all’autorità di controllo belga, o a quella del Paese in cui vivi o lavori:
- Autorité de protection des données (APD-GBA)
- Rue de la Presse 35, 1000 Bruxelles
- Telefono +32 2 274 48 00
- contact@apd-gba.be

Puoi anche rivolgerti al giudice.`,
    },
  ],
};
