import { useStore } from '#/core/screen/store';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ShopButton } from '../look/ShopButton';
import { OrderNavigation } from './OrderNavigation';
import type { PhoneCustomer } from './panel';
import { useShop } from './useShop';

/** What stands above every page: the ways through the shop, or for whom a store is ordering. */
export function PageHead() {
  const { panel } = useShop();
  if (panel.mode === 'queue') return null;
  return panel.phoneCustomer ? <Customer {...panel.phoneCustomer} /> : <Navigation />;
}

function Customer({ name, phone, email }: PhoneCustomer) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.customer}>
      <Written style={styles.name}>{`${t('Ordine telefonico ·')} ${name}`}</Written>
      <Text style={styles.contact}>{email ? `${phone} · ${email}` : phone}</Text>
    </View>
  );
}

function Navigation() {
  const { panel, loads, show } = useShop();
  const page = useStore(panel, (now) => now.page);
  const queueStore = useStore(panel, (now) => now.queueStore);
  const managed = useStore(panel, ({ context }) => context?.managedStores);
  const leaving = useLeaving();
  return (
    <View style={styles.ways}>
      <OrderNavigation
        onPage={(next) => {
          // An address being written stays there.
          if (next === 'addresses') return show(next);
          leaving(() => (next === 'orders' ? loads.load() : show(next)));
        }}
        page={page}
      />
      {managed?.length ? (
        <ShopButton
          label="Ordini negozio"
          onPress={() => leaving(() => loads.load(true, queueStore || managed[0]))}
          tone={page === 'queue' ? 'red' : 'outline'}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { gap: space.m },
  customer: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.l },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  contact: { color: colours.muted, fontSize: font.small },
});
