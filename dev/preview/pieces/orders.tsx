import { useState } from 'react';
import { settings } from '#/core/settings';
import { referenceStores } from '#/shop/menu/reference/stores';
import { ShopPanel } from '#/shop/ShopPanel';
import { SafeAreaView, StyleSheet } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { people } from '../../circuit/town/people';

const tokenOf = (subject: string) => async () => {
  const reply = await fetch('/circuit/token', { method: 'POST', body: JSON.stringify({ code: subject }) });
  return (await reply.json()).accessToken as string;
};

const [member, owner] = people.map(({ subject }) => subject) as [string, string];
const tokens = { member: tokenOf(member), owner: tokenOf(owner) };
const origin = settings.origin ?? '';

/** A store's orders as whoever serves there sees them. */
export function OrderDesk() {
  return (
    <SafeAreaView style={styles.page}>
      <ShopPanel
        getToken={tokens.owner}
        identity={owner}
        managedStore={referenceStores[0]?.id}
        origin={origin}
      />
    </SafeAreaView>
  );
}

/** A member's own orders. */
export function MyOrders() {
  const [openStore] = useState({ mode: 'orders' as const, sequence: 1 });
  return (
    <SafeAreaView style={styles.page}>
      <ShopPanel getToken={tokens.member} identity={member} openStore={openStore} origin={origin} />
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({ page: { backgroundColor: colours.ground, flex: 1 } });
