import { useState } from 'react';
import { maybeText, object, text } from '#/core/checks/check';
import { record } from '#/core/checks/personalChecks';
import { soundRows } from '#/core/checks/soundRows';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { useLatest } from '#/core/screen/useLatest';
import type { PhoneCustomer } from '#/shop/panel/panel';
import { ShopPanel } from '#/shop/ShopPanel';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ToolHead } from '../../ToolHead';
import { toolPage } from '../../toolPage';

type Props = { origin: string; getToken: GetToken; actorId: string; storeId: string };

const member = object({ memberId: text(), name: text(), phone: maybeText, email: maybeText });

function customersOf(reply: unknown): PhoneCustomer[] {
  if (!record(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return soundRows(reply.customers, member).map((row) => ({
    ...row,
    phone: row.phone ?? '',
    email: row.email ?? '',
  }));
}

/** Takes an order for a member who calls the store. */
export function PVPhonePanel({ origin, getToken, actorId, storeId }: Props) {
  const [query, setQuery] = useState('');
  const [customers, setCustomers] = useState<PhoneCustomer[]>([]);
  const [customer, setCustomer] = useState<PhoneCustomer>();
  const [searching, setSearching] = useState(false);
  const [error, setError] = useState('');
  const [created, setCreated] = useState(false);
  const wanted = query.trim();
  const latest = useLatest(wanted);
  const maySearch = wanted.length >= 2 && !searching;
  useNativeBack(customer !== undefined, () => setCustomer(undefined), backLevel.tool);

  async function search() {
    if (!maySearch) return;
    setSearching(true);
    setError('');
    try {
      const body = { action: 'customers', storeId, query: wanted };
      const found = customersOf(await shopRequest(origin, getToken, body, actorId));
      // Whoever typed on meanwhile is looking for somebody else.
      if (latest.current === wanted) setCustomers(found);
    } catch (failure) {
      if (latest.current === wanted) {
        setError(failure instanceof Error ? failure.message : 'SERVICE_UNAVAILABLE');
      }
    }
    setSearching(false);
  }

  function edit(next: string) {
    setQuery(next);
    setCustomers([]);
    setError('');
    setCreated(false);
  }

  function finish() {
    edit('');
    setCustomer(undefined);
    setCreated(true);
  }

  if (customer) {
    return (
      <View style={styles.order}>
        <View style={styles.back}>
          <TextLink message="‹ Cambia cliente" onPress={() => setCustomer(undefined)} />
        </View>
        <ShopPanel
          getToken={getToken}
          identity={actorId}
          managedStore={storeId}
          onPhoneOrderCreated={finish}
          origin={origin}
          phoneCustomer={customer}
        />
      </View>
    );
  }
  return (
    <ScrollView contentContainerStyle={toolPage} keyboardShouldPersistTaps="handled">
      <ToolHead
        area="OPERAZIONI"
        note="Cerca il cliente ZEFO e crea l’ordine usando lo stesso catalogo, prezzi, fasce, consegna e motore ordini del checkout normale."
        title="Telefono"
      />
      {created ? (
        <Notice kind="good" message="Ordine telefonico creato e inserito nella coda del PV." />
      ) : null}
      <Field
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={edit}
        onSubmitEditing={search}
        placeholderMessage="Nome, email, telefono o username…"
        returnKeyType="search"
        value={query}
      />
      <Button disabled={!maySearch} message="Cerca" onPress={search} />
      {searching ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={error} />
      {maySearch && customers.length === 0 && !error ? (
        <Text message="Avvia la ricerca per trovare un cliente già presente in ZEFO." style={styles.text} />
      ) : null}
      {customers.map((row) => (
        <Customer customer={row} key={row.memberId} onPress={() => setCustomer(row)} />
      ))}
    </ScrollView>
  );
}

function Customer({ customer, onPress }: { customer: PhoneCustomer; onPress(): void }) {
  const { name, phone, email } = customer;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.customer, pressed && styles.pressed]}
    >
      <View style={styles.about}>
        <Written style={styles.name}>{name}</Written>
        <Text numberOfLines={1} style={styles.contact}>
          {[phone || 'Telefono non presente', email ? ` · ${email}` : '']}
        </Text>
      </View>
      <Text message="Ordina →" style={styles.link} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  order: { flex: 1 },
  back: { paddingHorizontal: space.l },
  link: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  text: prose,
  customer: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
  },
  pressed: { opacity: 0.8 },
  about: { flex: 1, gap: space.xs },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  contact: { color: colours.muted, fontSize: font.small },
});
