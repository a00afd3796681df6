/*
 * Lists stores with the state of their owner's access and explains in words what may keep that
 * owner out. A search goes into the request, while the filter on problems works on the items
 * already received. The typed text becomes the query only when search runs, and a changed query is
 * what leads to a new request. Each verdict in the answer is a key into a table of labels and help
 * texts, with one entry as the fallback.
 */
import { useState } from 'react';
import { object } from '#/core/checks/check';
import { Card, Heading } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ReadingView } from '#/ui/ReadingView';
import { SearchField } from '#/ui/SearchField';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { rows } from '../withParts';
import { type ReportProps, reportMessage, useReport } from './useReport';

/**
 * The state of one store. Its merchantId must be unique within the answer, because it is the key
 * of the card.
 */
type OwnerAccessItem = {
  merchantId: string;
  name: string;
  ownerName: string;
  ownerEmail: string;
  /**
   * A plain string and not a fixed set, so Store must be ready for a value that its table does not
   * know.
   */
  verdict: string;
  /** Null when they can't be read. */
  identities: number | null;
  /**
   * When absent, the card leaves out the part about the last access.
   */
  lastSeen?: string;
};
/**
 * The badge shows problems as received. It is not counted from items, so it stays the same when
 * the filter is switched.
 */
type OwnerAccessView = {
  items: OwnerAccessItem[];
  problems: number;
  /** More stores fit than were sent. */
  truncated: boolean;
};

/**
 * The items must be a list, as Stores filters and maps them without a guard.
 */
const parts = object({ items: rows });

/** Why the owner of a store may be unable to get in. */
export function OwnerAccessAdmin(props: ReportProps) {
  // Typing changes this alone and therefore leaves the request as it is until search runs.
  const [text, setText] = useState('');
  const [query, setQuery] = useState('');
  // Kept out of the request, so switching it needs no new reading.
  const [onlyProblems, setOnlyProblems] = useState(false);
  const reading = useReport<OwnerAccessView>(props, { action: 'ownerAccess', query }, parts);

  // Runs on submit, on the link and on a reading asked for from ReadingView. A different query is
  // stored, and the render that follows hands it to useReport. For the same query React would see
  // no change of state, so the reading has to be asked for directly. Typing " bar " stores "bar"
  // the first time; searching again without a change reads again.
  async function search() {
    // Trimmed before the comparison, so that added spaces alone don't count as another query.
    const asked = text.trim();
    if (asked === query) await reading.read();
    else setQuery(asked);
  }

  // ReadingView gets search in place of read, so that trying again also takes up whatever was
  // typed since the last search.
  return (
    <>
      <Heading message="Accesso titolare" />
      <Text
        message="Verifica perché il titolare di un punto vendita potrebbe non riuscire a entrare."
        style={prose}
      />
      <Notice
        kind="hint"
        message="In Nubix qui si azzerava il PIN del PV, salvato in chiaro e inviato per email. In ZEFO il PIN non esiste: il titolare entra con il proprio account, quindi qui si controlla lo stato dell’account, del ruolo e dell’accesso collegato."
      />
      <SearchField
        label="Cerca punto vendita o titolare"
        maxLength={80}
        onChange={setText}
        onSubmitEditing={search}
        placeholder="Nome PV, titolare o email…"
        text={text}
      />
      <View style={styles.ways}>
        <TextLink message="Cerca" onPress={search} />
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ selected: onlyProblems }}
          onPress={() => setOnlyProblems(!onlyProblems)}
          style={styles.filter}
        >
          <Text message={onlyProblems ? 'Mostra tutti' : 'Solo problemi'} style={styles.filterText} />
        </Pressable>
      </View>
      <ReadingView message={message} reading={{ ...reading, read: search }}>
        {(view) => <Stores onlyProblems={onlyProblems} view={view} />}
      </ReadingView>
    </>
  );
}

/**
 * The third argument gives one failure code its own text, since a search that is too short is
 * something the reader can put right, unlike a lost connection.
 */
const message = reportMessage(
  'Controllo accessi non ancora disponibile.',
  'Accessi non disponibili. Controlla la connessione e riprova.',
  { INVALID_ADMIN_READ: 'Scrivi almeno 2 caratteri.' },
);

/**
 * Draws the badge, the stores and a note when the list was cut. The card for an empty list covers
 * two cases: nothing was found, or the filter left nothing over.
 */
function Stores({ view, onlyProblems }: { view: OwnerAccessView; onlyProblems: boolean }) {
  const { items, problems, truncated } = view;
  // Everything but "ok" passes the filter, even a verdict missing from the table. Of "ok",
  // "pv_blocked" and "unknown", the last two remain.
  const shown = onlyProblems ? items.filter(({ verdict }) => verdict !== 'ok') : items;
  return (
    <>
      <View style={styles.badge}>
        {problems === 0 ? (
          <Badge kind="good" message="Nessun problema rilevato" />
        ) : (
          <Badge kind="bad" message="{count} da controllare" values={{ count: problems }} />
        )}
      </View>
      {shown.length === 0 ? <Card title="Nessun punto vendita da mostrare">{null}</Card> : null}
      {shown.map((item) => (
        <Store item={item} key={item.merchantId} />
      ))}
      {truncated ? <Text message="Mostrati i primi 100: affina la ricerca." style={prose} /> : null}
    </>
  );
}

/**
 * Draws one store. The badge is good for "ok" alone, so a verdict that falls back to the unknown
 * text is marked as bad.
 */
function Store({ item }: { item: OwnerAccessItem }) {
  const { name, ownerName, ownerEmail, verdict, identities, lastSeen } = item;
  const { label, help } = ownerAccessVerdicts[verdict] ?? unknown;
  const owner = `${ownerName} · ${ownerEmail}`;
  // Both messages get the same values; the one without a last access has no place for the date. A
  // null number of identities reads "n/d", while 0 is kept, since ?? replaces only null and
  // undefined.
  return (
    <Card>
      <View style={styles.line}>
        <Written style={styles.name}>{name}</Written>
        <Badge kind={verdict === 'ok' ? 'good' : 'bad'} message={label} />
      </View>
      <Written style={smallPrint}>{owner}</Written>
      <Text message={help} style={prose} />
      <Text
        message={
          lastSeen ? 'Accessi collegati: {count} · ultimo accesso {date}' : 'Accessi collegati: {count}'
        }
        style={smallPrint}
        values={{ count: identities ?? 'n/d', date: coinDate(lastSeen ?? '') }}
      />
    </Card>
  );
}

/**
 * Has to come before the table, which reads it while the module loads. It is both an entry there
 * and the fallback for verdicts that are not listed.
 */
const unknown = {
  label: 'Accesso non verificabile',
  help: 'Il collegamento dell’accesso non è leggibile con i permessi attuali; il resto è regolare.',
};

/**
 * Partial makes a lookup possibly undefined in the types, which is why Store needs its fallback. A
 * new verdict needs an entry here to get a text of its own.
 */
const ownerAccessVerdicts: Partial<Record<string, typeof unknown>> = {
  ok: {
    label: 'Accesso regolare',
    help: 'Account attivo, ruolo di titolare valido e accesso collegato.',
  },
  pv_blocked: {
    label: 'PV bloccato',
    help: 'Il punto vendita è bloccato: si sblocca da Gestione PV.',
  },
  account_disabled: {
    label: 'Account disattivato',
    help: 'L’account del titolare è disattivato: va riattivato dalle schede Player.',
  },
  role_missing: {
    label: 'Ruolo titolare mancante',
    help: 'L’account non ha un ruolo di titolare valido per questo PV.',
  },
  no_identity: {
    label: 'Nessun accesso collegato',
    help: 'Il titolare non ha ancora collegato il proprio accesso: deve eseguire il primo accesso con la sua email.',
  },
  unknown,
};

/**
 * The filter is only a line of text, so minHeight gives it enough room to be tapped; the name may
 * shrink and wrap beside its badge.
 */
const styles = StyleSheet.create({
  ways: { alignItems: 'center', flexDirection: 'row', gap: space.xl },
  filter: { justifyContent: 'center', minHeight: 44 },
  filterText: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  badge: { alignItems: 'flex-start' },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  name: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '700' },
});
