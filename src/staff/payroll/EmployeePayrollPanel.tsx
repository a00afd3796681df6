/*
 * Shows one store's closed shifts as a scrolling page, from which shifts are chosen, paid ones
 * recorded and ratings given. A single hook, useEmployeePayroll, holds the state; its result is
 * handed down whole as payroll, and each section takes from it what it draws and calls its
 * functions back. A press on a shift or on the footer asks to pay, the question then stands above
 * the list, and its answer goes back through the same hook. The panel itself keeps just a
 * reference to the scroller and the height at which messages and questions stand, so that they can
 * be brought into view.
 */
import { type ComponentRef, useEffect, useRef } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { worded } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { DamagedNote } from '#/ui/DamagedNote';
import { FullPage } from '#/ui/FullPage';
import { ActivityIndicator, Pressable, type ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { LongList, PageScroll } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamButtons, teamStyles, teamTabs } from '../teamStyles';
import { EmployeePayrollRow } from './EmployeePayrollRow';
import { PayrollFooter } from './PayrollFooter';
import { PayrollQuestion } from './PayrollQuestion';
import { PayrollRecovery } from './PayrollRecovery';
import { PayrollTotals } from './PayrollTotals';
import { type EmployeePayroll, useEmployeePayroll } from './useEmployeePayroll';

/**
 * Origin, actor and merchant together name whose register is open, while getToken and onClose are
 * tools that may change without touching it.
 */
type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  onClose(): void;
};

/** A store's register of closed shifts: what was paid outside the app is recorded here, and shifts are rated. */
export function EmployeePayrollPanel(props: Props) {
  // The key makes React build the register afresh when origin, actor or merchant changes, so a
  // selection or question from one store cannot carry over to another. Written as JSON, the three
  // parts stay apart: ["a","bc"] and ["ab","c"] are different keys, where plain joining would give
  // the same text. A new getToken or onClose leaves the register mounted.
  const { origin, actorId, merchantId } = props;
  return <PayrollRegister {...props} key={JSON.stringify([origin, actorId, merchantId])} />;
}

/**
 * What is left in scope after the two functions are taken out is origin, actorId and merchantId.
 * It is a new object at each render, so its identity says nothing about whether the store has
 * changed.
 */
function PayrollRegister({ getToken, onClose, ...scope }: Props) {
  const payroll = useEmployeePayroll(scope, getToken);
  const { error, unread, question, drop } = payroll;
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  // Kept in a ref because measuring the layout should not draw the page again. Until the first
  // measurement it is 0, the top of the page.
  const answers = useRef(0);
  // A press far down the list may raise an error or a question that stands above it, out of sight.
  // The effect runs when one of the three values changes and scrolls if one of them is set; when
  // all are cleared the page stays where it is. The same error text twice in a row is no change,
  // and does not scroll again.
  useEffect(() => {
    if (error || unread || question) page.current?.scrollTo({ animated: false, y: answers.current });
  }, [error, unread, question]);

  // What is open inside the register closes first.
  const back = question ? drop : onClose;
  // Both the page's own way out and the "‹ Team" button use back, so with a question open the
  // first press drops the question and the second leaves the register.
  return (
    <FullPage onClose={back}>
      <View style={teamStyles.head}>
        <Text accessibilityRole="header" message="Gestione compensi" style={teamStyles.title} />
        <Pressable
          accessibilityMessage="Chiudi registro compensi"
          accessibilityRole="button"
          onPress={back}
          style={teamStyles.close}
        >
          <Text message="‹ Team" style={teamStyles.brand} />
        </Pressable>
      </View>
      <PageScroll contentContainerStyle={teamStyles.content} ref={page} style={teamStyles.screen}>
        <Text
          message="Tutti i turni chiusi. Pagamento e valutazione sono operazioni indipendenti."
          style={teamStyles.detail}
        />
        <PayrollTotals page={payroll.page} source={payroll.source} />
        <Filters payroll={payroll} />
        <View
          onLayout={({ nativeEvent }) => {
            // The height is measured from the parent, which is what scrollTo needs as long as this
            // view stands directly in the scroller's content. Wrapped in another view, it would
            // give a height within that view and the scroll would miss.
            answers.current = nativeEvent.layout.y;
          }}
          style={styles.answers}
        >
          <Standing payroll={payroll} />
          <PayrollQuestion payroll={payroll} />
          <PayrollRecovery payroll={payroll} />
        </View>
        <Shifts payroll={payroll} />
      </PageScroll>
      {payroll.filter === 'unpaid' ? <PayrollFooter payroll={payroll} /> : null}
    </FullPage>
  );
}

/**
 * The first of each pair is the value given to the hook, the second the Italian message to
 * translate. With "as const" the keys keep their literal types, so showFilter and showSource
 * accept them without a cast.
 */
const filters = [
  ['unpaid', 'Da pagare'],
  ['paid', 'Pagato'],
] as const;
/**
 * The order here is the order of the chips on screen.
 */
const sources = [
  ['all', 'Tutte le fonti'],
  ['zefo_native', 'ZEFO'],
  ['imported', 'Importato'],
] as const;

/**
 * Two rows of chips, one for payment status and one for source. The source chips are spoken with
 * "Fonte" before their name, because "all sources" or "imported" alone would not tell a listener
 * what is being chosen.
 */
function Filters({ payroll }: { payroll: EmployeePayroll }) {
  const { filter, source, running, question, showFilter, showSource } = payroll;
  const { t } = useAppPreferences();
  // An open question is about shifts taken from the list, so the list cannot be exchanged from
  // here until it is answered or dropped.
  const disabled = running || question !== null;
  return (
    <>
      <View style={teamStyles.tabs}>
        {filters.map(([key, name]) => (
          <Chip
            disabled={disabled}
            key={key}
            look={teamTabs}
            message={name}
            onPress={() => showFilter(key)}
            selected={filter === key}
          />
        ))}
      </View>
      <View style={teamStyles.tabs}>
        {sources.map(([key, name]) => (
          <Chip
            disabled={disabled}
            key={key}
            look={teamTabs}
            onPress={() => showSource(key)}
            selected={source === key}
            spoken={`${t('Fonte')} ${t(name)}`}
          >
            {t(name)}
          </Chip>
        ))}
      </View>
    </>
  );
}

/** How far what shows can be relied on, and what came of the last operation. */
function Standing({ payroll }: { payroll: EmployeePayroll }) {
  // Error and unread may hold the same text; the Set leaves it once, which also keeps the React
  // keys distinct. Notice stays mounted with an empty message when there is nothing to say, and is
  // made transparent during an operation. The button for trying the device's storage again appears
  // only when nothing was restored, nothing is damaged and no loading is under way.
  const { page, loading, stale, running, restored, damaged, notice, restore, refresh } = payroll;
  const { t } = useAppPreferences();
  // One of the two capabilities is enough to keep the read-only note away. Without a page nothing
  // is known yet, so no note is shown either.
  const isReadOnly = page && !page.capabilities.canMarkPaid && !page.capabilities.canReview;
  return (
    <>
      {stale && !loading && !running && page ? (
        <Text
          accessibilityRole="alert"
          message="Dati non aggiornati. Aggiorna prima di confermare nuovi compensi."
          style={teamStyles.warning}
        />
      ) : null}
      {[...new Set([payroll.error, payroll.unread])].filter(Boolean).map((text) => (
        <Text accessibilityRole="alert" key={text} message={text} style={teamStyles.error} />
      ))}
      <Notice
        message={notice ? worded(t, notice.text, { count: notice.count ?? '' }) : ''}
        // What was said of the last rating would seem to be said of the one that is on its way.
        style={[teamStyles.success, running && styles.past]}
      />
      {isReadOnly ? (
        <Text
          message="Registro in sola lettura. Valutazioni e registrazioni non sono abilitate."
          style={teamStyles.warning}
        />
      ) : null}
      <DamagedNote
        button={{ look: teamButtons, kind: 'secondary' }}
        command={{ damaged, busy: running, dismiss: payroll.discardDamaged }}
        text={teamStyles.text}
      />
      {restored || damaged || loading ? null : (
        <Button
          disabled={running}
          kind="secondary"
          look={teamButtons}
          message="Riprova recupero sul dispositivo"
          onPress={restore}
        />
      )}
      <View>
        <Button
          disabled={running || loading}
          kind="secondary"
          look={teamButtons}
          message={loading ? 'Caricamento…' : 'Aggiorna compensi'}
          onPress={refresh}
        />
        {loading ? (
          <ActivityIndicator accessibilityMessage="Caricamento compensi" style={styles.loading} />
        ) : null}
      </View>
    </>
  );
}

/** About how high a shift is in the list. */
const rowHeight = 260;

/**
 * The select-all box belongs to the unpaid list alone. Each row gets callbacks bound to its own
 * shift: paying passes a list of one, so a single payment and a selection take the same road
 * through askToPay.
 */
function Shifts({ payroll }: { payroll: EmployeePayroll }) {
  const { page, filter, loading, running, question, stale, locked, selected, payable } = payroll;
  const { preferences } = useAppPreferences();
  const locale = employeeLocale(preferences.language);
  // The lengths can stand for the lists because what is selected is taken to be part of what is
  // payable: 2 of 3 leaves the box empty, 3 of 3 ticks it. Without the first test an empty list
  // would count as fully chosen, 0 being equal to 0. Further down, selected.includes(row) compares
  // objects, so selected has to hold the very rows of the page and not copies.
  const areAllChosen = payable.length > 0 && selected.length === payable.length;
  return (
    <>
      {filter === 'unpaid' ? (
        <Pressable
          accessibilityMessage="Seleziona tutti i compensi caricati"
          accessibilityRole="checkbox"
          accessibilityState={{ checked: areAllChosen, disabled: locked }}
          disabled={locked}
          onPress={payroll.toggleAll}
          style={[teamStyles.checkbox, locked && teamStyles.disabled]}
        >
          <Text style={teamStyles.title}>{areAllChosen ? '☑' : '☐'}</Text>
          <View style={teamStyles.grow}>
            <Text message="Seleziona tutti i compensi caricati" style={teamStyles.label} />
            <Text
              message="{count} selezionati"
              style={teamStyles.detail}
              values={{ count: selected.length }}
            />
          </View>
        </Pressable>
      ) : null}
      {page?.rows.length === 0 && !loading ? (
        <Text message="Nessun compenso in questa categoria" style={teamStyles.text} />
      ) : null}
      {page ? (
        <LongList items={page.rows} rowHeight={rowHeight}>
          {(row) => (
            <EmployeePayrollRow
              disabled={locked}
              key={row.key}
              locale={locale}
              onPay={() => payroll.askToPay([row])}
              onReview={(stars) => void payroll.rate(row, stars)}
              onSelect={() => payroll.toggle(row.key)}
              row={row}
              selected={selected.includes(row)}
            />
          )}
        </LongList>
      ) : null}
      {page?.hasMore ? (
        <Button
          disabled={running || loading || stale || question !== null}
          kind="secondary"
          look={teamButtons}
          message="Mostra altri turni"
          onPress={payroll.readMore}
        />
      ) : null}
    </>
  );
}

/**
 * A past notice is transparent but still takes its room, so the list below does not jump when an
 * operation starts.
 */
const styles = StyleSheet.create({
  answers: { gap: space.m },
  past: { opacity: 0 },
  // Takes no room of its own: the list under a finger stays where it is.
  loading: { bottom: 0, position: 'absolute', right: 16, top: 0 },
});
