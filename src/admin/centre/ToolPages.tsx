import { Card, Heading } from '#/ui/Card';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';

/** A tool that does instead what the page tells isn't done. */
type AdminToolLink = { id: string; title: string; copy: string };
type Page = {
  title: string;
  cards: { title: string; copy: string }[];
  heading: string;
  links: AdminToolLink[];
};
type Props = { onNavigate(id: string): void };

export const LabAdmin = ({ onNavigate }: Props) => <ToolPage {...lab} onNavigate={onNavigate} />;
export const DiagnosticsAdmin = ({ onNavigate }: Props) => (
  <ToolPage {...diagnostics} onNavigate={onNavigate} />
);
export const NuboAiAdmin = ({ onNavigate }: Props) => <ToolPage {...nuboAi} onNavigate={onNavigate} />;

/** Why there is nothing to do here, and where to go instead. */
function ToolPage({ title, cards, heading, links, onNavigate }: Page & Props) {
  return (
    <>
      <Heading message={title} />
      {cards.map((card) => (
        <Card key={card.title} title={card.title}>
          <Text message={card.copy} style={prose} />
        </Card>
      ))}
      <Heading message={heading} />
      {links.map((link) => (
        <Pressable
          accessibilityRole="button"
          key={link.id}
          onPress={() => onNavigate(link.id)}
          style={styles.link}
        >
          <Text message={link.title} style={styles.title} />
          <Text message={link.copy} style={smallPrint} />
        </Pressable>
      ))}
    </>
  );
}

const lab: Page = {
  title: 'Laboratorio test',
  cards: [
    {
      title: 'Non disponibile in produzione',
      copy: 'In Nubix il laboratorio generava Player finti sotto una radice di test, ispezionava la matrice e poi cancellava i dati di prova. In ZEFO creare o eliminare account sintetici scriverebbe dati demo nella rete reale e nei saldi, quindi non è offerto.',
    },
    {
      title: 'Prove di carico e piazzamento',
      copy: 'Il riempimento orizzontale, lo spillover e i circuiti misti sono verificati dai test automatici del progetto, dichiarati a parte e mai usati come prova di completamento operativo.',
    },
  ],
  heading: 'Controlli reali sulla rete',
  links: [
    {
      id: 'sys_matrix',
      title: 'Manutenzione matrice',
      copy: 'Controlli di struttura (livelli, contatori, cicli, posti) e correzione con motivo e registro azioni.',
    },
    { id: 'sys_integrity', title: 'Integrità Nubix', copy: 'Saldi, scostamenti e invarianti del registro.' },
    {
      id: 'sys_health',
      title: 'Salute operativa',
      copy: 'Ordini, driver, prodotti e recensioni da controllare.',
    },
  ],
};

const diagnostics: Page = {
  title: 'Diagnostica tecnica',
  cards: [
    {
      title: 'Nessun segnale tecnico da mostrare',
      copy: 'In Nubix qui comparivano gli errori dell’app raggruppati per luogo e messaggio nelle ultime 24 ore. ZEFO non ha ancora un registro errori dell’app, quindi non c’è nulla da raggruppare e nessun segnale viene inventato.',
    },
    {
      title: 'Dati storici',
      copy: 'Gli errori registrati da Nubix, in gran parte della funzione assegnazione stelle turno, restano in Nubix e non riguardano ZEFO.',
    },
  ],
  heading: 'Dove guardare in ZEFO',
  links: [
    {
      id: 'sys_health',
      title: 'Salute operativa',
      copy: 'Ordini, driver, prodotti e recensioni che richiedono attenzione.',
    },
    {
      id: 'sys_integrity',
      title: 'Integrità Nubix',
      copy: 'Saldi, scostamenti e invarianti: qui finivano gli errori di riconciliazione.',
    },
    { id: 'st_transactions', title: 'Transazioni', copy: 'Movimenti e pagamenti coinvolti in un errore.' },
    { id: 'st_commissions', title: 'Commissioni', copy: 'Riscontro di un ordine e dei destinatari.' },
    {
      id: 'sys_audit',
      title: 'Registro azioni',
      copy: 'Interventi amministrativi con autori, motivi ed esiti.',
    },
  ],
};

const nuboAi: Page = {
  title: 'Nubo AI Live',
  cards: [
    {
      title: 'Nessun incidente da mostrare',
      copy: 'In Nubix questa schermata raccoglieva gli incidenti aperti dall’assistente Nubo AI e dal monitor degli errori, con diagnosi, conferme e riparazioni. In ZEFO l’assistente e il registro errori non esistono, quindi nessuna fonte alimenta questo elenco.',
    },
    {
      title: 'Dati storici',
      copy: 'Gli incidenti e i suggerimenti raccolti da Nubix restano in Nubix e non sono stati copiati: erano 2 incidenti confermati, l’ultimo visto il 31 agosto 2026, e 4 suggerimenti nuovi. Se vorrai riportarli in ZEFO servirà una decisione dedicata.',
    },
  ],
  heading: 'Dove guardare in ZEFO',
  links: [
    {
      id: 'sys_health',
      title: 'Salute operativa',
      copy: 'Ordini, driver, prodotti e recensioni che richiedono attenzione.',
    },
    {
      id: 'sys_integrity',
      title: 'Integrità Nubix',
      copy: 'Saldi, scostamenti e invarianti del registro contabile.',
    },
    {
      id: 'ops_delivery',
      title: 'Problemi consegna',
      copy: 'Segnalazioni dei driver da prendere in carico.',
    },
    {
      id: 'st_support',
      title: 'Supporto clienti',
      copy: 'Conversazioni e richieste dei clienti, comprese idee e problemi segnalati.',
    },
  ],
};

const styles = StyleSheet.create({
  link: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.l },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
