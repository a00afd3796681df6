/*
 * Shows the register of administrators' actions as cards, narrowed by category and search text.
 * Both go into the request handed to useReport, so the narrowing is done by whatever answers and
 * no entry is filtered here. The answer must pass the check in parts before ReadingView hands its
 * logs to the list. The category names serve twice, for the chips above the list and for the badge
 * on an entry.
 */
import { useState } from 'react';
import { object } from '#/core/checks/check';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { SearchField } from '#/ui/SearchField';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { useSearchText } from '../useSearchText';
import { rows } from '../withParts';
import { type ReportProps, reportMessage, useReport } from './useReport';

/**
 * The optional fields are those that Entry can do without: a missing reason leaves out its line, a
 * missing entityId gives way to entityType, and missing actor fields fall back to the system
 * label.
 */
type AuditEntry = {
  occurredAt: string;
  action: string;
  entityId?: string;
  entityType: string;
  category: string;
  reason?: string;
  actorName?: string;
  actorEmail?: string;
};

/**
 * Each key is both the value sent as category and the way to look up a badge, so a key changed
 * here must also change in the answers. The chips follow the order written here. An entry with a
 * category that is not listed shows its raw key.
 */
const categories: Record<string, string> = {
  all: 'Tutte',
  operations: 'Operazioni',
  point_of_sale: 'Punto vendita',
  player: 'Player',
  finance: 'Finanza',
  system: 'Sistema',
  security: 'Sicurezza',
};

/**
 * The list is checked because the screen reads its length and maps over it without a guard.
 */
const parts = object({ logs: rows });

/** Who did what as an administrator, and why. */
export function AuditLogAdmin(props: ReportProps) {
  // The starting value is a key of categories, so one chip is selected from the first render, and
  // "all" is sent like any other category.
  const [category, setCategory] = useState('all');
  // The field shows text while the request carries query; keep them apart when changing either.
  const { text, setText, query } = useSearchText();
  const reading = useReport<{ logs: AuditEntry[] }>(props, { action: 'audit', category, query }, parts);
  return (
    <>
      <Heading message="Registro azioni Admin" />
      <Text
        message="Chi ha fatto cosa, su quale elemento, quando e perché. Le righe non sono modificabili o eliminabili."
        style={prose}
      />
      <SearchField
        autoCapitalize="none"
        autoCorrect={false}
        label="Cerca nel registro"
        maxLength={80}
        onChange={setText}
        placeholder="Cerca amministratore, azione, motivo o ID…"
        text={text}
      />
      <View style={styles.categories}>
        {Object.entries(categories).map(([key, label]) => (
          <Chip
            key={key}
            message={label}
            onPress={() => setCategory(key)}
            role="radio"
            selected={key === category}
          />
        ))}
      </View>
      <ReadingView message={message} reading={reading}>
        {({ logs }) =>
          logs.length === 0 ? (
            <Card title="Nessuna azione registrata">
              <Text message="Le nuove operazioni protette compariranno qui." style={prose} />
            </Card>
          ) : (
            logs.map((entry) => (
              <Entry entry={entry} key={`${entry.occurredAt} ${entry.action} ${entry.entityId}`} />
            ))
          )
        }
      </ReadingView>
    </>
  );
}

/**
 * It can stand below the component because it is read only at render, when the module has already
 * run.
 */
const message = reportMessage(
  'Registro non ancora disponibile.',
  'Registro non disponibile. Controlla la connessione e riprova.',
);

/**
 * An action without a name here is shown with its underscores turned into spaces, so "stock_moved"
 * reads "stock moved".
 */
const actions: Record<string, string> = {
  pv_blocked: 'Punto vendita bloccato',
  pv_unblocked: 'Punto vendita riattivato',
  pv_renamed: 'Punto vendita modificato',
  cash_order_cancelled: 'Ordine annullato',
  delivery_assigned: 'Consegna assegnata',
  manual_stock_approved: 'Ricarica NB accreditata',
  manual_stock_rejected: 'Ricarica NB rifiutata',
};

/**
 * One card of the register. Of an ID only the last eight characters are shown, and one that is
 * shorter appears whole.
 */
function Entry({ entry }: { entry: AuditEntry }) {
  const { action, entityId, entityType, category, reason, actorName, actorEmail, occurredAt } = entry;
  const { t } = useAppPreferences();
  // The empty string counts as missing because of ||, so an empty actorName lets actorEmail
  // through, and only when both are empty or absent is the action put down to the system. The
  // label is translated here since it becomes part of a longer string.
  const doneBy = `${actorName || actorEmail || t('Sistema')} · ${coinDate(occurredAt)}`;
  return (
    <Card>
      <View style={styles.line}>
        <View style={styles.words}>
          <Text message={actions[action] ?? action.replaceAll('_', ' ')} style={styles.action} />
          {entityId ? (
            <Text message="ID {id}" style={smallPrint} values={{ id: entityId.slice(-8) }} />
          ) : (
            <Text message={entityType} style={smallPrint} />
          )}
        </View>
        <Badge message={categories[category] ?? category} />
      </View>
      {reason ? <Written style={styles.reason}>{reason}</Written> : null}
      <Written style={smallPrint}>{doneBy}</Written>
    </Card>
  );
}

/**
 * The words take all the width that is left, which keeps the badge at the right edge.
 */
const styles = StyleSheet.create({
  categories: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  line: { alignItems: 'flex-start', flexDirection: 'row', gap: space.s },
  words: { flex: 1, gap: 2 },
  action: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  reason: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    color: colours.text,
    fontSize: font.body,
    overflow: 'hidden',
    padding: space.m,
  },
});
