/**
 * Keeps the staff's conduct rules as fixed texts in four languages and hands out one of them with
 * its document id and version. The language code passed in picks the text, and Italian stands in
 * for a code without one. Nothing is stored or changed between calls, so equal codes get equal
 * answers.
 */
type Language = 'it' | 'fr' | 'en' | 'es';

/**
 * The Record type demands a text for each Language. All four number the same seven topics in the
 * same order and share one version, so a changed rule concerns each of them. Line breaks and
 * indentation inside the backticks are part of the text.
 */
const bodies: Record<Language, string> = {
  it: `Regole di servizio

1. Timbra entrando e uscendo, con il QR esposto nel locale. Nessuno timbra per un altro.
2. Arriva cinque minuti prima dell’inizio del turno, in divisa pulita e con i capelli raccolti.
3. Lavati le mani prima di toccare gli alimenti e dopo ogni pausa.
4. Avvisa il responsabile almeno due ore prima se non puoi venire.
5. Il telefono resta nell’armadietto durante il servizio, salvo per le consegne.
6. Gli incassi si contano in due, a fine turno, e si chiudono in cassaforte.
7. Segnala subito guasti, infortuni e alimenti dubbi: non si serve ciò che non mangeresti.`,
  fr: `Règles de service

1. Pointez à l’arrivée et au départ, avec le QR affiché dans le local. Personne ne pointe pour un autre.
2. Arrivez cinq minutes avant le début du service, en tenue propre et les cheveux attachés.
3. Lavez-vous les mains avant de toucher les aliments et après chaque pause.
4. Prévenez le responsable au moins deux heures à l’avance si vous ne pouvez pas venir.
5. Le téléphone reste au vestiaire pendant le service, sauf pour les livraisons.
6. La caisse se compte à deux, en fin de service, et se range au coffre.
7. Signalez tout de suite pannes, blessures et aliments douteux.`,
  en: `Rules of service

1. Clock in and out with the QR shown in the store. Nobody clocks for somebody else.
2. Come five minutes before your shift, in clean work clothes and with your hair tied back.
3. Wash your hands before touching food and after every break.
4. Tell the manager at least two hours ahead if you cannot come.
5. Your phone stays in the locker during service, except for deliveries.
6. Takings are counted by two people at the end of the shift and locked in the safe.
7. Report faults, injuries and doubtful food at once.`,
  es: `Normas de servicio

1. Ficha al entrar y al salir con el QR expuesto en el local. Nadie ficha por otra persona.
2. Llega cinco minutos antes de tu turno, con ropa de trabajo limpia y el pelo recogido.
3. Lávate las manos antes de tocar alimentos y después de cada pausa.
4. Avisa al responsable al menos dos horas antes si no puedes venir.
5. El teléfono se queda en la taquilla durante el servicio, salvo para los repartos.
6. La caja se cuenta entre dos al final del turno y se guarda en la caja fuerte.
7. Comunica enseguida averías, accidentes y alimentos dudosos.`,
};

/** The conduct rules that a store's staff accept before their first shift. */
export function conductRules(language: string) {
  // Only an exact key counts: 'fr' gives French, while 'fr-BE' or 'FR' gives Italian. `hasOwn`
  // keeps inherited names such as 'toString' from passing as a language.
  const known = (Object.hasOwn(bodies, language) ? language : 'it') as Language;
  // `language` names the text really served: asked for 'de', the answer says 'it'.
  return { documentId: 'conduct-rules', version: '2', language: known, body: bodies[known] };
}
