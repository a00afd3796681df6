import { useEffect, useState } from 'react';
import { settings } from '#/core/settings';
import { AddressBookPanel } from '#/shop/checkout/AddressBookPanel';
import { DeliveryCheckout } from '#/shop/checkout/DeliveryCheckout';
import { emptyChoice } from '#/shop/checkout/delivery';
import { PickupSelector } from '#/shop/checkout/PickupSelector';
import { ShopDirectoryPanel } from '#/shop/directory/ShopDirectoryPanel';
import { TableQRPanel } from '#/shop/directory/TableQRPanel';
import { type ShopContext, shopContext } from '#/shop/service/shopRecords';
import { shopRequest } from '#/shop/service/shopRequest';
import { Button } from '#/ui/Button';
import { SafeAreaView, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { colours, space } from '#/ui/theme';
import { people } from '../../circuit/town/people';

const member = people[0]?.subject ?? '';
const origin = settings.origin ?? '';

async function getToken(): Promise<string> {
  const reply = await fetch('/circuit/token', { method: 'POST', body: JSON.stringify({ code: member }) });
  return (await reply.json()).accessToken;
}

function useContext(): ShopContext | undefined {
  const [context, setContext] = useState<ShopContext>();
  useEffect(() => {
    shopRequest(origin, getToken, { action: 'context' }).then((reply) => setContext(shopContext(reply)));
  }, []);
  return context;
}

/** The ways to a store: the directory, and the code on a table. */
export function Finding() {
  const context = useContext();
  const [opened, setOpened] = useState('');
  const [isTable, setTable] = useState(false);
  if (!context) return null;
  const { stores, actorId } = context;
  const head = (
    <View>
      <Text
        style={styles.text}
      >{`Aperto: ${stores.find(({ id }) => id === opened)?.name ?? 'nessuno'}`}</Text>
      <Button kind="quiet" message="QR Tavolo" onPress={() => setTable(true)} />
    </View>
  );
  return (
    <SafeAreaView style={styles.page}>
      {isTable ? (
        <ScrollView contentContainerStyle={styles.content}>
          <TableQRPanel onClose={() => setTable(false)} onStore={setOpened} stores={stores} />
        </ScrollView>
      ) : (
        <ShopDirectoryPanel
          actorId={actorId}
          getToken={getToken}
          head={head}
          onSelect={setOpened}
          origin={origin}
          stores={stores}
        />
      )}
    </SafeAreaView>
  );
}

/** When and where, for a store that works in slots. */
export function Ordering() {
  const context = useContext();
  const [at, setAt] = useState<string | null>(null);
  const [choice, setChoice] = useState(emptyChoice);
  const [isLocked, setLocked] = useState(false);
  const storeId = context?.stores[1]?.id;
  if (!storeId) return null;
  const service = { getToken, locked: isLocked, origin, storeId };
  return (
    <SafeAreaView style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <PickupSelector {...service} onChange={setAt} value={at} />
        <DeliveryCheckout {...service} identity={member} onChange={setChoice} paused={false} value={choice} />
        <Button kind="quiet" message="Blocca" onPress={() => setLocked(!isLocked)} />
        <AddressBookPanel identity={member} onClose={() => {}} origin={origin} />
      </ScrollView>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1 },
  content: { gap: space.l, padding: space.l },
  text: { color: colours.text },
});
