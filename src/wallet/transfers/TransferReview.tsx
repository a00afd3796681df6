import { useJustAppeared } from '#/core/screen/useJustChanged';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, radius, smallPrint, space } from '#/ui/theme';
import { PointsTo } from './PointsTo';
import type { PendingTransfer } from './transfers';

type Props = {
  transfer: PendingTransfer;
  /** The phone keeps it, since nobody knows what became of it: it can only be sent again as it is. */
  isKept: boolean;
  isBlocked: boolean;
  busy: boolean;
  send(): void;
  edit(): void;
};

/** What exactly is sent to whom, before it is and as long as its outcome is open. */
export function TransferReview({ transfer, isKept, isBlocked, busy, send, edit }: Props) {
  const { command, displayName } = transfer;
  // It comes with an answer: a finger on its way to a field of the form must not send what nobody has reviewed.
  const isNew = useJustAppeared(1_000);
  return (
    <View style={[styles.card, isKept && styles.open]}>
      <View style={styles.facts}>
        <PointsTo name={displayName} points={command.points} />
        <Text style={styles.code}>{command.recipientId}</Text>
      </View>
      <Button
        accessibilityMessage={busy ? 'Verifica in corso' : undefined}
        busy={busy}
        disabled={isNew || isBlocked}
        message={isKept ? 'Verifica e riprova lo stesso invio' : 'Conferma invio'}
        onPress={send}
      />
      {isKept ? null : <Button disabled={busy} kind="quiet" message="Modifica" onPress={edit} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  open: { borderColor: colours.warning, borderWidth: 2 },
  facts: { gap: space.xs, paddingBottom: space.s },
  code: { ...smallPrint, fontFamily: 'monospace' },
});
