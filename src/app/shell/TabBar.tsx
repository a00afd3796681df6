import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, radius } from '#/ui/theme';
import type { Tab } from './navigation';
import { tabColours, tabsInBar } from './tabs';
import type { Badges } from './useTabBadges';

type Props = {
  tab: Tab;
  sheetOpen: boolean;
  /** Whether "Tasti veloci" has a button. */
  quickTools: boolean;
  badges: Badges;
  onPress(tab: Tab): void;
  onToggleSheet(): void;
  onHeight(height: number): void;
};

export function TabBar({ tab, sheetOpen, quickTools, badges, onPress, onToggleSheet, onHeight }: Props) {
  const { bottom } = useSafeAreaInsets();
  const current = tab === 'Wallet' ? 'Rete' : tab;
  const [home, ...others] = tabsInBar;
  const button = (name: (typeof tabsInBar)[number]) => (
    <TabButton
      badge={name === 'Chat' || name === 'Altro' ? badges[name] : 0}
      key={name}
      name={name}
      onPress={() => onPress(name)}
      role="tab"
      selected={!sheetOpen && name === current}
    />
  );
  return (
    <View
      accessibilityRole="tablist"
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[styles.bar, { paddingBottom: bottom }]}
    >
      {button(home)}
      {quickTools ? (
        <TabButton
          expanded={sheetOpen}
          name="Tasti veloci"
          onPress={onToggleSheet}
          role="button"
          selected={sheetOpen}
        />
      ) : null}
      {others.map(button)}
    </View>
  );
}

type TabButtonProps = {
  name: keyof typeof tabColours;
  role: 'tab' | 'button';
  selected: boolean;
  expanded?: boolean;
  badge?: number;
  onPress(): void;
};

function TabButton({ name, role, selected, expanded, badge = 0, onPress }: TabButtonProps) {
  const colour = tabColours[name];
  return (
    <Pressable
      accessibilityMessage={name}
      accessibilityRole={role}
      accessibilityState={role === 'tab' ? { selected } : { expanded }}
      accessibilityValue={badge > 0 ? { text: String(badge) } : undefined}
      onPress={onPress}
      style={styles.button}
    >
      <View style={[styles.marker, selected && { backgroundColor: colour }]} />
      <View style={[styles.frame, selected && { backgroundColor: `${colour}26` }]}>
        <ShellIcon color={colour} name={name} size={22} />
        <CountBadge count={badge} />
      </View>
      <Text
        adjustsFontSizeToFit
        message={name}
        minimumFontScale={0.75}
        numberOfLines={1}
        style={[styles.label, selected && { color: colour }]}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    backgroundColor: '#11151e',
    borderTopColor: colours.line,
    borderTopWidth: StyleSheet.hairlineWidth,
    flexDirection: 'row',
    paddingHorizontal: 4,
  },
  button: { alignItems: 'center', flex: 1, gap: 3, paddingBottom: 8, paddingHorizontal: 2 },
  marker: { borderBottomLeftRadius: 3, borderBottomRightRadius: 3, height: 3, marginBottom: 4, width: 28 },
  frame: {
    alignItems: 'center',
    borderRadius: radius.small,
    height: 32,
    justifyContent: 'center',
    width: 44,
  },
  label: { color: colours.muted, fontSize: 11, fontWeight: '600' },
});
