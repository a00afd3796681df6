/*
 * Shows the month's activity as three figures and two lists of members, and lets an administrator
 * act on a member after giving a reason. A press in Actions goes up through Lists to `ask`, which
 * stores a Pending; while there is one, Confirmation stands above the lists and hands the reason
 * to `confirm`. That sends the command and has the report read again, whether it was refused or
 * not. `busy` comes from the command and reaches both the buttons and the form.
 */
import { useState } from 'react';
import { object } from '#/core/checks/check';
import { counted, filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { InSight, Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { Tabs } from '#/ui/Tabs';
import { prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { exceptFailure, type OutcomeText, outcomeOf } from '../outcome';
import { ReasonForm } from '../ReasonForm';
import { useAdminCommand } from '../useAdminCommand';
import type { Account } from '../useToolReading';
import { rows } from '../withParts';
import {
  type ActivityAction,
  type ActivityReport,
  type ActivityRow,
  activityCommandMessage,
  activityReadMessage,
  activityTitles,
  fullDay,
} from './activity';
import { MemberCards } from './MemberCards';
import { membersPath, useMembersReport } from './membersApi';

/**
 * The question that is open. `member` is the row as it was when the button was pressed and isn't
 * renewed when the lists are read again; `askedAt` is in milliseconds.
 */
type Pending = { action: ActivityAction; member: ActivityRow; askedAt: number };
type Ask = (action: ActivityAction, member: ActivityRow) => void;

/**
 * What the reply must at least have: both lists, and a `stats` object whose figures aren't named
 * here.
 */
const parts = object({ stats: object({}), atRisk: rows, inactive: rows });

/** Who is active this month and who soon won't be; grants a month, suspends and takes back. */
export function ActivityAdmin(account: Account) {
  const { t } = useAppPreferences();
  const reading = useMembersReport<ActivityReport>(account, { action: 'activity' }, parts);
  const { busy, send } = useAdminCommand({
    ...account,
    tool: 'activity',
    path: membersPath,
    message: activityCommandMessage,
    keyed: true,
  });
  const [pending, setPending] = useState<Pending>();
  const [outcome, setOutcome] = useState<OutcomeText>();

  // Wraps the plain reading for ReadingView, so that a reading asked for by hand also tidies the
  // outcome. exceptFailure is passed as a function: React calls it with the outcome of that
  // moment.
  function read() {
    setOutcome(exceptFailure);
    return reading.read();
  }

  // Replaces a question that is still open, so there is at most one. Asking again for the same
  // member gives a new askedAt.
  function ask(action: ActivityAction, member: ActivityRow) {
    setOutcome(undefined);
    setPending({ action, member, askedAt: Date.now() });
  }

  // `seen` tells one request from another. Suspending or taking back uses the time of asking:
  // confirming the same question twice sends the same time, cancelling and asking again sends a
  // new one. Granting a month uses the listed row instead, so pressing the button again on an
  // unchanged list gives the same `seen` although the time differs.
  function confirm({ action, member, askedAt }: Pending, reason: string) {
    const { memberId, name } = member;
    // Asked for anew it is done anew. A month would be given twice, unless the lists show that the last one has come.
    const seen = action === 'grantMonth' ? member : askedAt;
    setOutcome(undefined);
    const ended = async (refusal: string) => {
      // The title is translated first and then set into the translated sentence; the name goes in
      // as it is.
      const done = filled(t('{title}: eseguito per {name}.'), { title: t(activityTitles[action]), name });
      // An empty `refusal` means that the command succeeded.
      setOutcome(outcomeOf(refusal, done));
      // It may have been done nevertheless: the lists tell, or say that they can't be read.
      if (refusal) return void reading.read();
      // Reached only on success. After a refusal the question stays open with its old row and
      // time, so a second try counts as the same request.
      setPending(undefined);
      // Awaited, unlike the reading after a refusal, so `ended` settles only once this reading
      // has.
      await reading.read();
    };
    void send({ action, memberId, reason }, ended, { seen });
  }

  // Taken out here as well because the figures stand outside ReadingView; they are left out while
  // there is no report.
  const { value: report } = reading;
  return (
    <>
      <Heading message="Attività mensile" />
      {report ? (
        <Figures
          inRow={3}
          figures={[
            { caption: 'Attivi', value: String(report.stats.eligible) },
            { caption: 'A rischio', value: String(report.stats.atRisk) },
            { caption: 'Inattivi', value: String(report.stats.inactive) },
          ]}
        />
      ) : null}
      <Outcome {...outcome} />
      <ReadingView message={activityReadMessage} reading={{ ...reading, read }}>
        {(report) => (
          <>
            {pending ? (
              <Confirmation
                busy={busy}
                onCancel={() => setPending(undefined)}
                onConfirm={(reason) => confirm(pending, reason)}
                pending={pending}
              />
            ) : null}
            <Lists busy={busy} onAsk={ask} report={report} />
          </>
        )}
      </ReadingView>
    </>
  );
}

type ConfirmationProps = {
  pending: Pending;
  busy: boolean;
  onCancel(): void;
  onConfirm(reason: string): void;
};

/** Asks for the reason. What was typed stays when another member is chosen meanwhile. */
function Confirmation({ pending, busy, onCancel, onConfirm }: ConfirmationProps) {
  const { action, member } = pending;
  const who = `${member.name} · ${member.email}`;
  // As the key of InSight it changes with the action or the member, for example from "suspend 7"
  // to "suspend 8". React then mounts the heading anew, while ReasonForm, outside that key, keeps
  // its state.
  const chosen = `${action} ${member.memberId}`;
  return (
    <Card>
      <InSight key={chosen}>
        <Heading message={activityTitles[action]} />
        <Written style={prose}>{who}</Written>
      </InSight>
      <ReasonForm
        busy={busy}
        label="Motivo"
        message="Conferma"
        onCancel={onCancel}
        onConfirm={onConfirm}
        placeholder="Motivo obbligatorio (minimo 5 caratteri)"
        severe={action === 'suspend'}
      />
    </Card>
  );
}

/**
 * The keys are also the names of the lists in ActivityReport, since Lists reads `report[list]`;
 * renaming one here breaks that lookup.
 */
const tabs = [
  { key: 'atRisk', label: 'A rischio' },
  { key: 'inactive', label: 'Inattivi' },
] as const;
type List = (typeof tabs)[number]['key'];

type ListsProps = { report: ActivityReport; busy: boolean; onAsk: Ask };

function Lists({ report, busy, onAsk }: ListsProps) {
  // Kept here and not in the report, so a new reading that leaves Lists mounted doesn't change the
  // chosen tab.
  const [list, setList] = useState<List>('atRisk');
  const members = report[list];
  return (
    <>
      <Tabs chosen={list} onChoose={setList} tabs={tabs} />
      {members.length === 0 ? (
        <Card>
          <Text
            message={
              list === 'atRisk'
                ? 'Nessun Player a rischio nei prossimi 10 giorni.'
                : 'Nessun Player inattivo.'
            }
            style={prose}
          />
        </Card>
      ) : (
        <MemberCards height={140} members={members}>
          {(member) => (
            <>
              <Standing list={list} member={member} />
              <Actions busy={busy} member={member} onAsk={onAsk} />
            </>
          )}
        </MemberCards>
      )}
      {report.truncated ? <Text message="Mostrati i primi 100 per elenco." style={smallPrint} /> : null}
    </>
  );
}

/**
 * Puts a member's state into one line, such as "Sospeso · ultimo acquisto mai" for somebody
 * suspended who never bought.
 */
function Standing({ member, list }: { member: ActivityRow; list: List }) {
  const { t } = useAppPreferences();
  const { status, daysLeft, lastPurchaseOn, overrideUntil } = member;
  // Being suspended outweighs the tab. The days left are told only in the list of those at risk: a
  // daysLeft of 3 fills {count} there, while in the other list it isn't used.
  const state =
    status === 'suspended'
      ? t('Sospeso')
      : list === 'inactive'
        ? t('Non attivo')
        : counted(t, 'Scade tra {count} giorni', daysLeft);
  const bought = lastPurchaseOn
    ? filled(t('ultimo acquisto {day}'), { day: fullDay(lastPurchaseOn) })
    : t('ultimo acquisto mai');
  // Hides the `parts` at the top of the file, which describes the reply and has nothing to do with
  // this list of words.
  const parts = [state, bought];
  if (overrideUntil) parts.push(filled(t('eccezione fino al {day}'), { day: fullDay(overrideUntil) }));
  return <Written style={smallPrint}>{parts.join(' · ')}</Written>;
}

/**
 * Spread into Button, so each entry must consist of props that it takes. An action added to
 * `actions` below needs an entry here.
 */
const offered = {
  grantMonth: { message: 'Concedi 1 mese', kind: 'quiet' },
  suspend: { message: 'Sospendi', kind: 'quietDanger' },
  unsuspend: { message: 'Riattiva', kind: 'quiet' },
} as const;

/**
 * Somebody suspended can only be taken back; a month can't be granted from here until that is
 * done. Everybody else gets both other actions, in either list.
 */
function Actions({ member, busy, onAsk }: { member: ActivityRow; busy: boolean; onAsk: Ask }) {
  const actions: ActivityAction[] = member.status === 'suspended' ? ['unsuspend'] : ['grantMonth', 'suspend'];
  return (
    <View style={styles.actions}>
      {actions.map((action) => (
        <View key={action} style={styles.action}>
          <Button disabled={busy} {...offered[action]} onPress={() => onAsk(action, member)} />
        </View>
      ))}
    </View>
  );
}

/**
 * The buttons grow to fill their row, so a single "Riattiva" takes the whole width, and they wrap
 * where there isn't room for two.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  action: { flexGrow: 1 },
});
