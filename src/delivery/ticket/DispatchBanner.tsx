import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { useToldInSight } from '#/ui/useToldInSight';
import type { DispatchWatch } from './useDispatchWatch';

/** Tells the store whether its new run has reached a driver. */
export function DispatchBanner({ watch, end }: DispatchWatch) {
  const { t } = useAppPreferences();
  const message = watch
    ? filled(t(standing(watch)), { name: watch.isConfirmed ? watch.driver : watch.driverName })
    : '';
  const told = useToldInSight(message);
  if (!watch) return null;
  const { isConfirmed, isOverdue } = watch;
  return (
    <View
      accessibilityLiveRegion="polite"
      ref={told}
      style={[styles.banner, isConfirmed && styles.confirmed]}
    >
      <View style={styles.line}>
        {isConfirmed ? (
          <ShellIcon color={colours.good} name="CheckCircle" />
        ) : (
          <ActivityIndicator color={colours.gold} />
        )}
        <Text message={message} style={styles.text} />
      </View>
      <Notice
        message={
          isOverdue && !isConfirmed
            ? "Il telefono del driver non ha ancora confermato. Controlla che abbia l'app ZEFO aperta o chiamalo."
            : ''
        }
        style={smallPrint}
      />
      <Button kind="quiet" message="OK" onPress={end} />
    </View>
  );
}

function standing({ isConfirmed, driver, driverId, driverName }: NonNullable<DispatchWatch['watch']>) {
  if (isConfirmed) return driver ? '{name} ha ricevuto la comanda ✓' : 'Il driver ha ricevuto la comanda ✓';
  if (driverId === null) return 'Corsa in bacheca — in attesa che un driver la prenda…';
  return driverName
    ? 'Corsa inviata a {name} — in attesa del suo telefono…'
    : 'Corsa inviata a il driver — in attesa del suo telefono…';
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
