/*
 * Fills the foot of a conversation that can't be written in: a spinner while nothing is known,
 * otherwise the reason and a button to read again.
 */
import { sectionAbsence } from '#/member/sectionAbsence';
import type { ChatThread } from '#/member/sectionRecords';
import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { prose, space } from '#/ui/theme';

/**
 * The chat has its own words for 'unavailable', which must come after the spread to replace the
 * shared ones.
 */
const texts = { ...sectionAbsence, unavailable: 'La chat non è ancora attiva per questo account.' };

type Props = { state?: ChatThread['state']; hasFailed: boolean; busy: boolean; onRetry(): void };

/** Stands in the composer's place while there is no conversation to write in. */
export function ThreadFoot({ state, hasFailed, busy, onRetry }: Props) {
  if (!state && !hasFailed) {
    return (
      <View style={styles.foot}>
        <ActivityIndicator accessibilityMessage="Caricamento conversazione" />
      </View>
    );
  }
  // Both texts can stand together, when a read fails while a thread that isn't ready is still
  // held.
  return (
    <View style={styles.foot}>
      {hasFailed ? <Notice message="Dati non disponibili. Riprova." /> : null}
      {state && state !== 'ready' ? <Text message={texts[state]} style={prose} /> : null}
      <Button disabled={busy} kind="quiet" message="Riprova" onPress={onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { gap: space.s, justifyContent: 'center', minHeight: 60, paddingHorizontal: space.l },
});
