/*
 * Shows a store's marketing area as three tabs under a head with a way back. The chosen tab is the
 * panel's only state: `ads` hands the whole store context on to the ads panel, while the other two
 * share one card whose button sets the state back to `ads`. Changing tabs unmounts what was shown,
 * so the ads panel starts anew when somebody returns to it.
 */
import { useContext, useState } from 'react';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PlaceName } from '#/ui/PlaceName';
import { ShellIcon } from '#/ui/ShellIcon';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { colours, font, space } from '#/ui/theme';
import type { MarketingContext } from './campaignService';
import { MigratingCard } from './MigratingCard';
import { PVAdsPanel } from './PVAdsPanel';

/**
 * `as const` keeps the keys literal, and the type of the state is drawn from them. A tab added
 * here gets the card until the branch below names its key.
 */
const tabs = [
  { key: 'ads', label: 'Pubblicità', icon: 'Megaphone' },
  { key: 'promotions', label: 'Promozioni', icon: 'Star' },
  { key: 'notifications', label: 'Notifiche', icon: 'Chat' },
] as const;

/** How a store makes itself known. */
export function PVMarketingPanel({ ctx, onClose }: { ctx: MarketingContext; onClose(): void }) {
  const [chosen, setChosen] = useState<(typeof tabs)[number]['key']>('ads');
  // Where the surroundings already provide a place name, the icon and title are left out; the link
  // back stays.
  const isNamed = useContext(PlaceName) !== undefined;
  return (
    <View style={styles.panel}>
      <View style={styles.head}>
        {isNamed ? null : (
          <>
            <ShellIcon color={colours.accentText} name="Megaphone" size={28} />
            <View style={styles.names}>
              <Text message="CRESCITA" style={styles.area} />
              <Text accessibilityRole="header" message="Marketing" style={styles.title} />
            </View>
          </>
        )}
        <TextLink message="Indietro" onPress={onClose} />
      </View>
      <Tabs chosen={chosen} onChoose={setChosen} tabs={tabs} />
      {chosen === 'ads' ? (
        <PVAdsPanel {...ctx} />
      ) : (
        <MigratingCard
          back="Vai alla Pubblicità"
          onBack={() => setChosen('ads')}
          title={tabs.find(({ key }) => key === chosen)?.label ?? ''}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  names: { flex: 1 },
  area: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.8 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
