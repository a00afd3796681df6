/*
 * Shows the text on sharing the driver's position and passes the answer to the caller. It keeps no
 * record of the answer, so whoever shows it must hold back the position until onAccept is called.
 */
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { LOCATION_DISCLOSURE } from './goingOnline';

/**
 * busy blocks accepting alone: onLater can still be called while an acceptance is being worked on,
 * and the caller must cope with that.
 */
type Props = { busy: boolean; onAccept(): void; onLater(): void };

/** What a driver must have read and accepted before their position goes anywhere. */
export function DisclosureCard({ busy, onAccept, onLater }: Props) {
  return (
    <View accessibilityLiveRegion="polite" accessibilityRole="alert" style={styles.card}>
      <Heading message="Posizione del driver" />
      <Text message={LOCATION_DISCLOSURE} style={styles.text} />
      <View style={styles.buttons}>
        <Button disabled={busy} message="Accetto" onPress={onAccept} />
        <Button kind="quiet" message="Non ora" onPress={onLater} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.infoGround,
    borderColor: colours.info,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.m,
    padding: space.m,
  },
  text: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
