/*
 * Draws the shop's heading and a row of tiles that act as tabs. The component holds no choice of
 * its own: the current page comes in as a prop, a press reports the tile's page through onPage,
 * and the highlight moves once the parent passes the new page back. On a low screen the same tiles
 * get flatter styles laid over the normal ones.
 */
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';
import { useLowScreen } from '#/ui/useLowScreen';
import { shopColors } from '../look/shopColors';
import { shopCard } from '../look/shopStyles';

/**
 * "as const" keeps the page names as literals, from which the type of onPage is drawn; a tile
 * added here widens that type for the callers too. Colours must be "#" and six digits, because two
 * more are appended for opacity: 24 is 36 of 255, about 14%, and 2e about 18%.
 */
const ways = [
  { page: 'shops', label: 'Ordina', icon: 'Pizza', color: colours.accentText },
  { page: 'orders', label: 'Ordini', icon: 'Clipboard', color: colours.info },
  { page: 'addresses', label: 'Indirizzi', icon: 'MapPin', color: colours.good },
  { page: 'table', label: 'QR Tavolo', icon: 'QR', color: colours.violet },
] as const;

/** The store's order desk is a page too, and no tile leads to it. */
type NavigationProps = { page: string; onPage(page: (typeof ways)[number]['page']): void };

/** The ways through the shop. */
export function OrderNavigation({ page: current, onPage }: NavigationProps) {
  // Big tiles would leave no room then for the stores and orders under them.
  const isLow = useLowScreen();
  return (
    <View style={styles.chrome}>
      <View>
        <Text accessibilityRole="header" message="Ordina Online" style={styles.title} />
        <Text message="Scegli una pizzeria o vedi i tuoi ordini" style={styles.hint} />
      </View>
      <View accessibilityRole="tablist" style={styles.ways}>
        {ways.map(({ page, label, icon, color }) => {
          // A page without a tile matches none of them, so no tab is selected then.
          const selected = page === current;
          return (
            <Pressable
              accessibilityRole="tab"
              accessibilityState={{ selected }}
              key={page}
              onPress={() => onPage(page)}
              style={({ pressed }) => [
                styles.way,
                isLow && styles.lowWay,
                selected && { backgroundColor: `${color}24`, borderColor: color },
                pressed && styles.half,
              ]}
            >
              <View style={[styles.wayIcon, isLow && styles.lowIcon, { backgroundColor: `${color}2e` }]}>
                <ShellIcon color={color} name={icon} size={24} />
              </View>
              <Text message={label} style={styles.wayText} />
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * Two tiles of 45% and the gap fit in a row where a third would not, so four make two rows, and
 * flexGrow fills what is left. In "way" the shared card is spread first, so the values after it
 * win.
 */
const styles = StyleSheet.create({
  chrome: { gap: 14 },
  title: { color: shopColors.text, fontSize: 28, fontWeight: '800' },
  hint: { color: shopColors.muted, fontSize: 14, lineHeight: 20 },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  way: {
    ...shopCard,
    ...centred,
    borderRadius: 20,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 10,
    minHeight: 116,
    padding: 12,
  },
  lowWay: { flexDirection: 'row', gap: 8, justifyContent: 'flex-start', minHeight: 60, padding: 8 },
  wayIcon: { ...centred, borderRadius: 16, height: 48, width: 48 },
  lowIcon: { borderRadius: 12, height: 40, width: 40 },
  wayText: { color: shopColors.text, fontSize: 15, fontWeight: '700' },
  half: { opacity: 0.5 },
});
