/*
 * Draws the waiting step and the failed step of an application, each as a page with a card above
 * its buttons. Working and Refused fill those cards and are exported on their own, so that
 * EmployeeQrSubmit can show the same lines in a card that it draws itself. Nothing here keeps
 * state: texts and callbacks come in as props.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';

type WaitProps = { message: string; onClose(): void };

/** What was scanned is being looked up. */
export function ApplicationWait({ message, onClose }: WaitProps) {
  return (
    <View style={applicationStyles.page}>
      <Card>
        <Working message={message} />
      </Card>
      <Button kind="quiet" message="Chiudi" onPress={onClose} />
    </View>
  );
}

export function Working({ message }: { message: string }) {
  return (
    <View style={applicationStyles.working}>
      <ActivityIndicator accessibilityMessage="Caricamento" />
      <Text message={message} style={applicationStyles.text} />
    </View>
  );
}

type FailureProps = { message: string; onScanAgain(): void; onClose(): void };

/** What was scanned leads nowhere. */
export function ApplicationFailure({ message, onScanAgain, onClose }: FailureProps) {
  return (
    <View style={applicationStyles.page}>
      <Card>
        <Refused message={message} />
      </Card>
      <Button message="Scansiona di nuovo" onPress={onScanAgain} />
      <Button kind="quiet" message="Chiudi" onPress={onClose} />
    </View>
  );
}

export function Refused({ message }: { message: string }) {
  // Translated by hand, because the mark and the text are joined into one child string instead of
  // going in as the message prop.
  const { t } = useAppPreferences();
  return (
    <Text accessibilityRole="alert" style={applicationStyles.text}>
      {`❌ ${t(message)}`}
    </Text>
  );
}

/**
 * EmployeeQrSubmit uses these too. The text may shrink, so that a long message wraps beside the
 * spinner instead of running out of the row.
 */
export const applicationStyles = StyleSheet.create({
  page: { gap: space.l },
  working: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  strong: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  text: { color: colours.text, flexShrink: 1, fontSize: font.body, lineHeight: 22 },
});
