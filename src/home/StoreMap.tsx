import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { NativeStoreMap } from '#/ui/maps/NativeStoreMap';
import type { Place } from '#/ui/maps/projection';
import { ShellIcon } from '#/ui/ShellIcon';
import { nb } from './homeColours';
import type { HomeStorePin } from './homeContent';
import { IconBadge } from './IconBadge';

type Props = {
  stores: HomeStorePin[] | null;
  location?: Place;
  onOpenStore(store: string): void;
  onAllStores(): void;
};

/** Where the stores are: closed until somebody wants to know. */
export function StoreMap({ stores, location, onOpenStore, onAllStores }: Props) {
  const [open, setOpen] = useState(false);
  return (
    <View style={styles.card}>
      <Pressable
        accessibilityMessage="Mappa dei negozi"
        accessibilityRole="button"
        accessibilityState={{ expanded: open }}
        onPress={() => setOpen(!open)}
        style={styles.head}
      >
        <IconBadge name="MapPin" />
        <View style={styles.names}>
          <Text message="Mappa dei negozi" style={styles.title} />
          <Text message="Dove sono, a colpo d'occhio" style={styles.hint} />
        </View>
        <ShellIcon color={nb.muted} name={open ? 'ChevronUp' : 'ChevronDown'} size={20} />
      </Pressable>
      {open ? (
        <>
          {stores ? (
            <NativeStoreMap location={location} onStore={onOpenStore} stores={stores} />
          ) : (
            <Text message="Mappa non disponibile." style={styles.hint} />
          )}
          <Pressable accessibilityRole="button" onPress={onAllStores} style={styles.link}>
            <Text message="Vedi tutti i negozi ›" style={styles.linkText} />
          </Pressable>
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 8,
    padding: 12,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: 12, minHeight: 44 },
  names: { flex: 1, gap: 2 },
  title: { color: nb.fg, fontSize: 16, fontWeight: '800' },
  hint: { color: nb.muted, fontSize: 13 },
  link: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: 44 },
  linkText: { color: nb.primary, fontSize: 14, fontWeight: '700' },
});
