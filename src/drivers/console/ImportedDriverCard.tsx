/*
 * Draws one card for an imported driver profile: the avatar, the name, how the driver is paid and
 * a line saying that the identity must still be confirmed. It reads nothing and offers no action;
 * what it shows comes from the profile it is given.
 */
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { DriverAvatar } from './DriverAvatar';

/** A driver of the earlier records whom no account belongs to yet. */
export function ImportedDriverCard({ profile: { display_name, policy } }: { profile: OperationsProfile }) {
  const { t } = useAppPreferences();
  // Pairs each known pay mode with its words and its own rate, so the two cannot be mixed up.
  const ways: Record<string, [string, number | null | undefined]> = {
    per_km: ['A km', policy?.rate_per_km],
    per_delivery: ['A consegna', policy?.rate_per_delivery],
  };
  // A missing or unknown mode takes the fallback, which has no second element: the rate is then
  // undefined and no amount is written.
  const [way, rate] = ways[policy?.pay_mode ?? ''] ?? ['Tariffa da definire'];
  // A per_km rate of 0.5 is written '€ 0,5'. The check against null lets a rate of 0 through as '€
  // 0', and an absent one leaves false in the list, which the filter drops before the dots are put
  // between the parts.
  return (
    <View style={styles.card}>
      <DriverAvatar vehicle={policy?.vehicle_type} />
      <View style={styles.words}>
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {display_name}
        </Written>
        <Written maxFontSizeMultiplier={1} style={smallPrint}>
          {[t(way), rate != null && `€ ${String(rate).replace('.', ',')}`, t('importato da Nubix')]
            .filter(Boolean)
            .join(' · ')}
        </Written>
        <Text message="DA COLLEGARE: il driver deve confermare la propria identità" style={styles.unlinked} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.m,
  },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  unlinked: { color: colours.warning, fontSize: font.small, fontWeight: '700', lineHeight: 18 },
});
