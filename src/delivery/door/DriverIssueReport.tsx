/*
 * Draws the form by which a driver describes a problem with a delivery. The form holds no state:
 * `useIssueReport` owns the type, the words, the message and the sending, and each tap or
 * keystroke goes back to it. Chips and field stay locked until the hook has heard from the phone's
 * storage, so that a restored report can't replace words being typed.
 */
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ISSUE_MAX, ISSUE_OPTIONS, issueReady } from './deliveryIssue';
import { useIssueReport } from './useIssueReport';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The driver's account. */
  actorId: string;
  deliveryId: string;
  address: string;
  onClose(): void;
  onSent(): void;
};

/** Tells the store what went wrong with a delivery. */
export function DriverIssueReport({ deliveryId, address, onClose, onSent, ...scope }: Props) {
  // `onSent` can also come without a press here: when a report restored at this opening was still
  // on its way and has since arrived, the hook calls it.
  const report = useIssueReport(scope, deliveryId, onSent);
  const { issueType, description, busy, isRestored } = report;
  // Taps count as handled, so a chip or button reacts at the first tap with the keyboard open. The
  // counter and `issueReady` measure trimmed text, whereas the field's `maxLength` counts spaces
  // too.
  return (
    <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
      <View>
        <Text accessibilityRole="header" message="Segnala un problema" style={styles.title} />
        <Written style={prose}>{address}</Written>
      </View>
      <View style={styles.types}>
        {ISSUE_OPTIONS.map(({ type, label }) => (
          <Chip
            disabled={busy || !isRestored}
            key={type}
            message={label}
            onPress={() => report.choose(type)}
            role="radio"
            selected={type === issueType}
          />
        ))}
      </View>
      <Field
        accessibilityMessage="Descrizione del problema"
        editable={!busy && isRestored}
        maxLength={ISSUE_MAX}
        multiline
        onChangeText={report.describe}
        placeholderMessage="Descrivi cosa è successo"
        value={description}
      />
      <Text style={[smallPrint, styles.count]}>{`${description.trim().length}/${ISSUE_MAX}`}</Text>
      <Notice message={report.message} />
      <Button
        disabled={busy || !issueReady(report)}
        message={busy ? 'Invio…' : 'Invia segnalazione'}
        onPress={() => void report.send()}
      />
      <Button disabled={busy} kind="quiet" message="Annulla" onPress={onClose} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  types: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  count: { alignSelf: 'flex-end' },
});
