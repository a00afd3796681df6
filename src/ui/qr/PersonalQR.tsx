/*
 * Shows a member's code in one of two forms: a card with the code at full size, or a small button
 * that opens the same code on a page of its own. Both large versions come from Code, so they
 * cannot drift apart in size or margin. The text is passed on unchanged, since those who scan it
 * go by its form.
 */
import { useState } from 'react';
import QRCode from 'react-native-qrcode-svg';
import { Button } from '../Button';
import { Card } from '../Card';
import { FullPage } from '../FullPage';
import { Pressable, StyleSheet, Text, View } from '../kit';
import { colours, font, radius, space } from '../theme';
import { QrPlate } from './QrPlate';

type Props = {
  /** The whole text of the code: a till and other members know it by its form. */
  memberId: string;
  /** A small code that opens the large one. */
  compact?: boolean;
  /** Its name stands above it already. */
  isNamed?: boolean;
};

/** The member's own code, to be scanned at a till or by whoever sends them points. */
export function PersonalQR({ memberId, compact = false, isNamed = false }: Props) {
  if (compact) return <CompactQR memberId={memberId} />;
  return (
    <Card title={isNamed ? undefined : 'Il mio QR'}>
      <View style={styles.middle}>
        <Code memberId={memberId} />
        <Text message="Mostralo in cassa o a chi vuole inviarti punti." style={styles.hint} />
      </View>
    </Card>
  );
}

/**
 * The one place that sets the large code's measures, used by the card and by the opened page; a
 * change here alters both.
 */
function Code({ memberId }: { memberId: string }) {
  return <QrPlate accessibilityMessage="QR personale ZEFO" quietZone={16} size={200} value={memberId} />;
}

/**
 * Holds whether the large page is open. The page stays in the tree and is shown through visible,
 * and both its own way out and the button below the code go through close, so they leave the same
 * state behind.
 */
function CompactQR({ memberId }: { memberId: string }) {
  const [isLarge, setLarge] = useState(false);
  const close = () => setLarge(false);
  return (
    <>
      <Pressable
        accessibilityMessage="Ingrandisci il mio QR"
        accessibilityRole="button"
        onPress={() => setLarge(true)}
        style={({ pressed }) => [styles.compact, pressed && styles.pressed]}
      >
        <View style={styles.smallPlate}>
          <QRCode quietZone={8} size={52} value={memberId} />
        </View>
        <Text message="Il mio QR" style={styles.caption} />
      </Pressable>
      <FullPage appears="fade" onClose={close} visible={isLarge}>
        <View style={styles.screen}>
          <Text accessibilityRole="header" message="Il mio QR" style={styles.title} />
          <Code memberId={memberId} />
          <Text message="Mostralo in cassa o per ricevere punti." style={styles.hint} />
          <Button kind="quiet" message="Chiudi QR" onPress={close} />
        </View>
      </FullPage>
    </>
  );
}

/**
 * The small plate has a fixed white instead of a theme colour: the code is drawn dark by default
 * and would be lost on a dark surface.
 */
const styles = StyleSheet.create({
  middle: { alignItems: 'center', gap: space.l },
  smallPlate: { backgroundColor: '#fff', borderRadius: radius.small, overflow: 'hidden' },
  hint: { color: colours.muted, fontSize: font.body, textAlign: 'center' },
  compact: { alignItems: 'center', gap: space.xs },
  pressed: { opacity: 0.8 },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '600' },
  screen: {
    alignItems: 'center',
    flex: 1,
    gap: space.xl,
    justifyContent: 'center',
    padding: space.xl,
  },
  title: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
});
