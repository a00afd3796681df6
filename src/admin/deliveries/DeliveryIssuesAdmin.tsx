import { useState } from 'react';
import type { AdminCommand } from '#/core/requests/adminApi';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { InSight, Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { ReadingView } from '#/ui/ReadingView';
import { SearchField } from '#/ui/SearchField';
import { SectionHead } from '#/ui/SectionHead';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { exceptFailure, type OutcomeText, outcomeOf } from '../outcome';
import { ReasonForm } from '../ReasonForm';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import {
  type DeliveryIssueEntry,
  type DeliveryIssueList,
  deliveryIssuesPath,
  issueActionMessage,
  issuesIn,
  issuesMessage,
  shownIssues,
  statusLabel,
  typeLabel,
} from './deliveryIssues';

/** What drivers report while they deliver: an administrator puts it first, or closes it with what was done. */
export function DeliveryIssuesAdmin(account: Account) {
  const reading = useToolReading(account, deliveryIssuesPath, 'list', issuesIn);
  const command = useAdminCommand({
    ...account,
    tool: 'deliveries',
    path: deliveryIssuesPath,
    message: issueActionMessage,
    keyed: true,
  });
  const { t } = useAppPreferences();
  const [search, setSearch] = useState('');
  const [withClosed, setWithClosed] = useState(false);
  const [chosen, setChosen] = useState<DeliveryIssueEntry>();
  const [outcome, setOutcome] = useState<OutcomeText>();
  const open = reading.value?.open ?? 0;

  function read() {
    setOutcome(exceptFailure);
    return reading.read();
  }

  function send(sent: AdminCommand, success: string) {
    setOutcome(undefined);
    const ended = async (refusal: string) => {
      setOutcome(outcomeOf(refusal, success));
      // Somebody else may have dealt with it.
      if (refusal) return void reading.refresh();
      setChosen(undefined);
      await reading.read();
    };
    async function isDone() {
      const { value } = await reading.refresh();
      const issue = value?.issues.find(({ id }) => id === sent.issueId);
      return issue?.status === (sent.action === 'escalate' ? 'escalated' : 'resolved');
    }
    void command.send(sent, ended, { isDone });
  }

  function choose(issue: DeliveryIssueEntry) {
    setOutcome(undefined);
    // Another object each time: the form comes into sight again, with what was typed.
    setChosen({ ...issue });
  }

  function cancel() {
    setChosen(undefined);
    command.dropKey();
  }

  return (
    <View style={styles.tool}>
      <SectionHead busy={reading.loading} onRead={read} title="Problemi consegna">
        {open > 0 ? <Badge kind="bad" message={counted(t, '{count} aperti', open)} /> : null}
      </SectionHead>
      <Text message="Segnalazioni inviate dai driver durante una corsa." style={prose} />
      <SearchField
        label="Cerca segnalazioni"
        maxLength={80}
        onChange={setSearch}
        placeholder="Cerca consegna, driver o problema…"
        text={search}
      />
      <TextLink
        message={withClosed ? 'Nascondi chiusi' : 'Mostra chiusi'}
        onPress={() => setWithClosed(!withClosed)}
      />
      <Outcome {...outcome} />
      {chosen ? (
        <InSight called={chosen} key={chosen.id}>
          <Card title="Chiudi problema consegna">
            <Text
              message="Consegna #{reference} · {driver}"
              style={prose}
              values={{ reference: chosen.deliveryRef ?? '', driver: chosen.driverName ?? '' }}
            />
            <ReasonForm
              busy={command.busy}
              label="Come è stato risolto"
              message="Conferma risoluzione"
              onCancel={cancel}
              onConfirm={(notes) =>
                send({ action: 'resolve', issueId: chosen.id, notes }, 'Segnalazione chiusa.')
              }
              placeholder="Descrivi l’intervento effettuato…"
            />
          </Card>
        </InSight>
      ) : null}
      <ReadingView message={issuesMessage} reading={reading}>
        {(list) => (
          <Issues
            busy={command.busy}
            list={list}
            onEscalate={({ id }) =>
              send({ action: 'escalate', issueId: id }, 'Segnalazione portata in priorità.')
            }
            onResolve={choose}
            shown={shownIssues(list.issues, search, withClosed, t)}
          />
        )}
      </ReadingView>
    </View>
  );
}

type Actions = {
  busy: boolean;
  onEscalate(issue: DeliveryIssueEntry): void;
  onResolve(issue: DeliveryIssueEntry): void;
};
type IssuesProps = Actions & { list: DeliveryIssueList; shown: DeliveryIssueEntry[] };

function Issues({ list, shown, ...actions }: IssuesProps) {
  return (
    <>
      {shown.length === 0 ? (
        <Card title="Nessuna segnalazione da gestire">
          <Text message="Le nuove anomalie delle consegne appariranno qui." style={prose} />
        </Card>
      ) : null}
      <LongList items={shown} rowHeight={210}>
        {(issue) => <Issue issue={issue} key={issue.id} {...actions} />}
      </LongList>
      {list.truncated ? (
        <Text message="Mostrate le 200 più recenti: usa la ricerca." style={smallPrint} />
      ) : null}
    </>
  );
}

function Issue({ issue, busy, onEscalate, onResolve }: Actions & { issue: DeliveryIssueEntry }) {
  const { status, deliveryRef, merchantName, driverName, createdAt, description, resolutionNotes } = issue;
  const isResolved = status === 'resolved';
  return (
    <View style={styles.entry}>
      <Card>
        <View style={styles.line}>
          <Text message={typeLabel(issue)} style={styles.type} />
          <Badge kind={status === 'escalated' ? 'bad' : 'plain'} message={statusLabel(issue)} />
        </View>
        <Text
          message="Consegna #{reference} · {store} · Driver {driver} · {date}"
          style={smallPrint}
          values={{
            reference: deliveryRef ?? '',
            store: merchantName ?? '',
            driver: driverName ?? '',
            date: coinDate(createdAt ?? ''),
          }}
        />
        <Written style={styles.description}>{description ?? ''}</Written>
        {isResolved && resolutionNotes ? (
          <Text message="Risoluzione: {notes}" style={prose} values={{ notes: resolutionNotes }} />
        ) : null}
        {isResolved ? null : (
          <View style={styles.buttons}>
            {status === 'escalated' ? null : (
              <View style={styles.button}>
                <Button
                  disabled={busy}
                  kind="quiet"
                  message="Porta in priorità"
                  onPress={() => onEscalate(issue)}
                />
              </View>
            )}
            <View style={styles.button}>
              <Button disabled={busy} message="Risolvi" onPress={() => onResolve(issue)} />
            </View>
          </View>
        )}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  tool: { gap: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  entry: { paddingBottom: space.m },
  type: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '700' },
  description: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
