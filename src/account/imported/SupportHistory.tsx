/*
 * Shows the imported support conversations as a list, or one of them with its messages. Which one
 * is open is decided by the parent through the conversation id; this code only looks it up in the
 * view. Conversations and messages arrive in one flat list of records, and messagesOf joins them
 * by conversationId.
 */
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ImportedRecord, RecordDate } from './ImportedRecord';
import { type PersonalServicesView, recordsOf, type ServiceRecord } from './importedServices';

type Props = {
  view?: PersonalServicesView;
  /** The one that is open. */
  conversation?: string;
  onOpen(conversation: string): void;
  onDraft(): void;
};

export function SupportHistory({ view, conversation, onOpen, onDraft }: Props) {
  // Not even the button for a new request appears without a view, as the draft form needs the
  // view's account id.
  if (!view) return null;
  const conversations = recordsOf(view.records, 'support_conversation');
  // An id that the present records don't hold, for example after a new reading, finds nothing, and
  // the list is shown again.
  const open = conversations.find(({ id }) => id === conversation);
  if (open) return <Conversation conversation={open} records={view.records} />;
  return (
    <>
      <Button message="Prepara richiesta" onPress={onDraft} />
      {conversations.map((entry) => (
        <Card key={entry.id}>
          <Written accessibilityRole="header" style={styles.name}>
            {entry.name}
          </Written>
          {entry.status ? (
            <Text style={prose}>{entry.status}</Text>
          ) : (
            <Text message="Stato non indicato" style={prose} />
          )}
          <RecordDate at={entry.at} />
          <TextLink message="Apri conversazione →" onPress={() => onOpen(entry.id)} />
        </Card>
      ))}
      {view.state === 'ready' && conversations.length === 0 ? (
        <Text message="Nessuna richiesta nello storico importato." style={prose} />
      ) : null}
    </>
  );
}

function Conversation({ conversation, records }: { conversation: ServiceRecord; records: ServiceRecord[] }) {
  const messages = messagesOf(conversation.id, records);
  return (
    <>
      <Written accessibilityRole="header" style={styles.name}>
        {conversation.name}
      </Written>
      {messages.map((message) => (
        <ImportedRecord key={message.id} record={message} />
      ))}
      {messages.length === 0 ? (
        <Text message="Nessun messaggio disponibile nello storico di questa richiesta." style={prose} />
      ) : null}
      <Text message="La consultazione non segna i messaggi come letti." style={smallPrint} />
    </>
  );
}

/** Oldest first; those without a time come before all others. */
function messagesOf(conversation: string, records: ServiceRecord[]): ServiceRecord[] {
  // Times are compared as text. That gives their order in time as long as they share one format,
  // such as 2026-06-30T22:00:00Z.
  const time = ({ at }: ServiceRecord) => at ?? '';
  // The filters make a new array, so sorting leaves the view's records as they were. Equal times
  // give Number(false), which is 0, and those messages keep the order of the reply.
  return recordsOf(records, 'support_message')
    .filter(({ conversationId }) => conversationId === conversation)
    .sort((one, other) => (time(one) < time(other) ? -1 : Number(time(one) > time(other))));
}

const styles = StyleSheet.create({
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
