import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font, prose } from '#/ui/theme';
import { isReason, ReasonField } from '../ReasonField';
import { type BulkLookup, canSuspend, type FoundMember } from './bulk';
import type { Bulk } from './useBulk';

type Props = {
  bulk: Bulk;
  reason: string;
  onReason(reason: string): void;
  emails: string;
  onEmails(emails: string): void;
  confirmation: string;
  onConfirmation(word: string): void;
};

/** Suspends the members whom a pasted list of addresses names. */
export function EmailList({ bulk, emails, onEmails, ...props }: Props) {
  const { busy, lookup, lookUp, dropLookup, suspend, isSuspending } = bulk;
  const { reason, onReason, confirmation, onConfirmation } = props;
  const members = lookup?.found.filter(canSuspend) ?? [];

  function write(text: string) {
    onEmails(text);
    dropLookup();
  }

  function suspended() {
    write('');
    onReason('');
    onConfirmation('');
  }

  return (
    <Card>
      <Text message={explanation} style={prose} />
      <Field
        accessibilityMessage="Email"
        autoCapitalize="none"
        autoCorrect={false}
        editable={!busy}
        multiline
        onChangeText={write}
        placeholder={'mario@esempio.it\nlucia@esempio.it'}
        value={emails}
      />
      <Button
        disabled={busy || !emails.trim()}
        kind="quiet"
        message="Cerca Player"
        onPress={() => lookUp(emails)}
      />
      {lookup ? <Found lookup={lookup} /> : null}
      {members.length > 0 ? (
        <>
          <ReasonField busy={busy} label="Motivo" onChange={onReason} reason={reason} />
          <Field
            accessibilityMessage="Conferma"
            autoCapitalize="characters"
            autoCorrect={false}
            editable={!busy}
            onChangeText={onConfirmation}
            placeholderMessage={'Scrivi "SOSPENDI" per confermare'}
            value={confirmation}
          />
          <Button
            busy={isSuspending}
            disabled={busy || confirmation !== 'SOSPENDI' || !isReason(reason)}
            kind="danger"
            message="Sospendi account"
            onPress={() => suspend(members, reason, suspended)}
          />
        </>
      ) : null}
    </Card>
  );
}

const explanation =
  'Un indirizzo email per riga. Vengono sospesi solo i Player con email esattamente corrispondente; lo storico resta disponibile.';

function Found({ lookup: { found, notFound } }: { lookup: BulkLookup }) {
  return (
    <>
      {found.map((member) => (
        <Text
          key={member.memberId}
          message={fateOf(member)}
          style={styles.found}
          values={{ email: member.email, name: member.name }}
        />
      ))}
      {notFound.length > 0 ? (
        <Text
          message="Non trovati: {emails}"
          style={styles.missing}
          values={{ emails: notFound.join(', ') }}
        />
      ) : null}
    </>
  );
}

function fateOf({ isAdmin, status }: FoundMember): string {
  if (isAdmin) return '{email} · {name} · ADMIN, escluso';
  return status === 'suspended' ? '{email} · {name} · già sospeso' : '{email} · {name} · sarà sospeso';
}

const styles = StyleSheet.create({
  found: { color: colours.text, fontSize: font.small, lineHeight: 19 },
  missing: { color: colours.danger, fontSize: font.small, lineHeight: 19 },
});
