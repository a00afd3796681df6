import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { DispatchWatch } from './useDispatchWatch';

/** Tells the store whether its new run has reached a driver. */
export function DispatchBanner({ watch, end }: DispatchWatch) {
  if (!watch) return null;
  const { driver, driverId, driverName, isConfirmed, isOverdue } = watch;
  return (
    <View accessibilityLiveRegion="polite" style={[styles.banner, isConfirmed && styles.confirmed]}>
      <View style={styles.line}>
        {isConfirmed ? (
          <ShellIcon color={colours.good} name="CheckCircle" />
        ) : (
          <ActivityIndicator color={colours.gold} />
        )}
        {isConfirmed ? (
          <Text
            message={driver ? '{name} ha ricevuto la comanda ✓' : 'Il driver ha ricevuto la comanda ✓'}
            style={styles.text}
            values={{ name: driver }}
          />
        ) : driverId === null ? (
          <Text message="Corsa in bacheca — in attesa che un driver la prenda…" style={styles.text} />
        ) : (
          <Text
            message={
              driverName
                ? 'Corsa inviata a {name} — in attesa del suo telefono…'
                : 'Corsa inviata a il driver — in attesa del suo telefono…'
            }
            style={styles.text}
            values={{ name: driverName }}
          />
        )}
      </View>
      {isOverdue && !isConfirmed ? (
        <Text
          message="Il telefono del driver non ha ancora confermato. Controlla che abbia l'app ZEFO aperta o chiamalo."
          style={smallPrint}
        />
      ) : null}
      <Button kind="quiet" message="OK" onPress={end} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    backgroundColor: '#2f2412',
    borderColor: '#8a6a1f',
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  confirmed: { backgroundColor: colours.goodGround, borderColor: '#1f7a5a' },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  text: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700', lineHeight: 21 },
});
