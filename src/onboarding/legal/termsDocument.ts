/*
 * Holds the Italian terms of service as one constant, built like the privacy notice: plain text in
 * ordered sections, with the operator's name, address, VAT number and e-mail put in when the
 * module loads. legalDocument returns it for every kind other than "privacy", so an unknown kind
 * ends here too, and bundledLegalDocument then still demands the exact version.
 */
import type { LegalDocument } from './documents';
import { operator } from './operator';

/**
 * The version is case-sensitive and includes its suffix: "1.3-Buono-Sconto" finds nothing. While
 * isDraft is true the reader shows DRAFT_NOTICE above the text, and a test expects that. Clause
 * numbers are typed into the contents, and 5.4 refers to article 3, so moving a section means
 * renumbering its clauses and references by hand. The text fixes figures that the app's behaviour
 * has to agree with: 100 points are worth 1 euro, so 250 give 2.50 euros off, and commissions
 * reach down to the fifth level.
 */
export const TERMS_DOCUMENT: LegalDocument = {
  kind: 'terms',
  title: 'Termini di Servizio',
  version: '1.3-buono-sconto',
  effectiveDate: '2026-09-04',
  lastUpdated: '2026-09-04',
  isDraft: true,
  sections: [
    {
      title: '1. OGGETTO',
      content: `1.1. Questi termini regolano il rapporto tra ${operator.name} («ZEFO»), con sede in ${operator.address}, numero d’impresa e partita IVA ${operator.vat}, e chi si registra nel circuito come promotore o cliente.

1.2. La registrazione è gratuita, non obbliga ad acquistare ed è riservata a chi ha compiuto 18 anni. Ogni persona può avere una sola posizione.

1.3. I prodotti li vendono i punti vendita: ciascuno risponde dei propri ordini, prezzi e consegne. ZEFO gestisce l’app, i punti e la rete.

1.4. L’uso dei dati personali è descritto nell’Informativa Privacy.`,
    },
    {
      title: '2. COME FUNZIONANO I NUBIX',
      content: `2.1. I Nubix (NB) sono i punti fedeltà del circuito. Si ricevono con gli acquisti nei punti vendita aderenti, quando l’ordine è concluso, e appaiono nel Wallet.

2.2. 100 punti valgono 1 euro di sconto. Il valore in euro indica solo questa corrispondenza.

2.3. I Nubix non sono denaro: non si acquistano dai clienti, non si prelevano, non si convertono in contanti e non maturano interessi.

2.4. Dove la funzione è attiva puoi inviare Nubix a un altro membro. L’invio confermato è definitivo.

2.5. I punti di un ordine annullato o rimborsato vengono stornati. Un saldo che ritieni sbagliato si può contestare dall’assistenza dell’app.`,
    },
    {
      title: '3. DECADIMENTO PER INATTIVITÀ',
      content: `3.1. I Nubix di chi non fa acquisti nel circuito possono ridursi o scadere.

3.2. Periodi e misure sono quelli pubblicati nell’app: una riduzione che non vi era indicata prima non ha effetto.

3.3. Un acquisto in un punto vendita aderente interrompe l’inattività.

3.4. Ogni riduzione compare nel Wallet come «Decadimento NB», con data e importo.

3.5. I punti scaduti non vengono rimborsati, salvo errore di ZEFO.`,
    },
    {
      title: '4. COMMISSIONI',
      content: `4.1. Il promotore riceve commissioni in Nubix sugli ordini reali e conclusi delle persone che stanno sotto di lui nella matrice, fino al quinto livello.

4.2. Lo sponsor, cioè chi ti ha invitato, resta distinto dal posto che occupi nella matrice: quando i cinque posti sotto lo sponsor sono presi, entri sotto un altro membro.

4.3. La sola iscrizione di altre persone non dà diritto ad alcun compenso.

4.4. Le commissioni spettano mentre il profilo è attivo: un acquisto personale attiva il mese, e la scadenza è indicata nella Home.

4.5. Se l’ordine viene annullato o rimborsato, la commissione viene stornata.

4.6. ZEFO non garantisce alcun guadagno: i risultati dipendono dagli acquisti effettivi.`,
    },
    {
      title: '5. BONUS E ALTRI PROGRAMMI',
      content: `5.1. ZEFO e i punti vendita possono proporre bonus, punti doppi, premi e riconoscimenti di livello.

5.2. Ogni programma vale alle condizioni e per la durata mostrate nell’app, finché ci sono punti disponibili per il punto vendita che lo offre.

5.3. Nessun programma premia la sola registrazione di nuove persone.

5.4. Un programma può finire o cambiare per il futuro; i punti già accreditati restano tuoi, fermo l’articolo 3.`,
    },
    {
      title: '6. USO COME BUONO SCONTO',
      content: `6.1. Al momento dell’ordine puoi usare i Nubix disponibili come buono sconto nei punti vendita che li accettano.

6.2. Prima della conferma l’app mostra i punti usati, lo sconto e quanto resta da pagare.

6.3. Lo sconto non supera l’importo ammesso per l’ordine e non dà resto.

6.4. Finché l’ordine è in corso i punti usati restano riservati. Se viene annullato tornano nel Wallet.

6.5. Il buono è personale e non sostituisce la garanzia di legge sui prodotti.`,
    },
    {
      title: '7. OBBLIGHI DEL PROMOTORE',
      content: `Chi invita altre persone si impegna a:

7.1. presentare il circuito con verità, senza promettere guadagni né chiedere denaro per l’iscrizione;

7.2. non inviare messaggi a chi non li desidera;

7.3. non creare profili falsi o doppi, né fare ordini fittizi;

7.4. rispettare la riservatezza delle persone della propria rete;

7.5. assolvere gli obblighi fiscali e sociali che derivano dalla propria attività. Il promotore è indipendente: non è dipendente né rappresentante di ZEFO.`,
    },
    {
      title: '8. DURATA, RECESSO E SOSPENSIONE',
      content: `8.1. Il rapporto non ha scadenza. Puoi recedere in ogni momento, gratis e senza darne il motivo, dall’app o scrivendo a ${operator.email}. Restano salvi i 14 giorni di recesso che la legge riconosce al consumatore.

8.2. Usa o trasferisci i Nubix prima di chiudere l’account: dopo la chiusura non si recuperano.

8.3. ZEFO può sospendere un profilo in caso di frode, di abuso o di violazione grave di questi termini. Ne comunica il motivo e ascolta le tue ragioni.

8.4. ZEFO può chiudere il circuito con un preavviso di almeno 30 giorni, durante i quali i Nubix restano utilizzabili.`,
    },
    {
      title: '9. MODIFICHE AI TERMINI',
      content: `9.1. ZEFO può modificare questi termini per ragioni di legge, di sicurezza o di evoluzione del servizio.

9.2. Le modifiche sono annunciate nell’app almeno 30 giorni prima, salvo che la legge imponga tempi più brevi, e non toccano i diritti già maturati.

9.3. Se non le accetti puoi recedere gratis prima che entrino in vigore.`,
    },
    {
      title: '10. LEGGE APPLICABILE E FORO',
      content: `10.1. Si applica la legge belga. Il consumatore conserva le tutele inderogabili del Paese in cui risiede.

10.2. Per un reclamo scrivi prima a ${operator.email}. Puoi rivolgerti gratis anche al Service de Médiation pour le Consommateur (mediationconsommateur.be).

10.3. Sono competenti i tribunali belgi; il consumatore può sempre rivolgersi al giudice del proprio domicilio.`,
    },
  ],
};
