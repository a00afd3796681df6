/*
 * Lets somebody pick the customer of a delivery from a scanned code or a typed name or phone. Both
 * ways end in the same search, whose answer or error replaces the previous one. The answer may
 * hold a member, earlier deliveries or both, and a press on one of them is merged into a single
 * customer and handed to the caller.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { euros } from '#/drivers/runs/deliveries';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import {
  customerMessage,
  customerOf,
  type DeliveryCustomer,
  type DeliveryCustomerLookup,
  type EarlierDelivery,
  findDeliveryCustomer,
} from './deliveryCustomers';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /**
   * The picker doesn't close itself after a choice; the caller does that.
   */
  onSelect(customer: DeliveryCustomer): void;
  onClose(): void;
};

/** Finds the customer of a new delivery by their code, or among those whom the store brought something before. */
export function DeliveryCustomerPicker({ onSelect, onClose, ...place }: Props) {
  const [query, setQuery] = useState('');
  const [isScanning, setScanning] = useState(false);
  // Undefined until a search has answered. That differs from an answer with an empty history,
  // which shows the text that nothing was found.
  const [found, setFound] = useState<DeliveryCustomerLookup>();
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  // The trimmed text is both measured and sent, so spaces can't make up the length: " ab " counts
  // as two and isn't searched.
  const asked = query.trim();
  const canSearch = !busy && asked.length >= 3;

  /** What the last search has brought is not about another name. */
  function write(typed: string) {
    setQuery(typed);
    setFound(undefined);
    setMessage('');
  }

  // A scan gives a member id and the field gives a query. Scans skip the length check, which
  // concerns typed text only.
  function search(by: { memberId: string } | { query: string }) {
    // Takes the scanner off the page before the request starts, so the result or the error appears
    // without it.
    setScanning(false);
    return run(async (leaving) => {
      setMessage('');
      // Clears the old answer first, so that a failed search doesn't leave another customer's rows
      // there to be picked.
      setFound(undefined);
      try {
        const lookup = await findDeliveryCustomer(place, place.merchantId, by);
        // The screen may have been left during the request; a late answer is then dropped, and so
        // is a late failure below.
        if (!leaving.aborted) setFound(lookup);
      } catch (failure) {
        if (!leaving.aborted) setMessage(customerMessage(failure));
      }
    });
  }

  // The keyboard's search key doesn't go through the button, so the field checks `canSearch` for
  // itself. Taps are handled while the keyboard is up, so a button reacts to the first press
  // instead of only closing the keyboard.
  return (
    <PageScroll contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
      <Text accessibilityRole="header" message="Cliente e storico" style={styles.title} />
      {isScanning ? (
        <CustomerQRScanner
          onClose={() => setScanning(false)}
          onScan={(memberId) => void search({ memberId })}
          title="Inquadra il QR ZEFO del cliente"
        />
      ) : null}
      <Button disabled={busy} message="Leggi QR cliente" onPress={() => setScanning(true)} />
      <Text message="Oppure cerca nelle consegne di questo negozio" style={prose} />
      <Field
        accessibilityMessage="Nome o telefono cliente"
        editable={!busy}
        maxLength={100}
        onChangeText={write}
        onSubmitEditing={() => canSearch && void search({ query: asked })}
        placeholderMessage="Nome o telefono completo"
        returnKeyType="search"
        value={query}
      />
      <Button
        disabled={!canSearch}
        kind="quiet"
        message="Cerca nello storico"
        onPress={() => void search({ query: asked })}
      />
      {busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {found ? <Found found={found} onSelect={onSelect} /> : null}
      <Notice message={message} />
      <Button disabled={busy} kind="quiet" message="Torna alla consegna" onPress={onClose} />
    </PageScroll>
  );
}

function Found({ found, onSelect }: { found: DeliveryCustomerLookup } & Pick<Props, 'onSelect'>) {
  // Confirming the member alone passes no row, which yields a name and a member id but no address.
  // Using a row adds its phone and address and keeps the member's identity if there is one.
  const { member, history } = found;
  return (
    <>
      {member ? (
        <View style={styles.card}>
          <Text message="Cliente ZEFO: {name}" style={styles.name} values={{ name: member.display_name }} />
          <Button message="Conferma cliente ZEFO" onPress={() => onSelect(customerOf(found))} />
        </View>
      ) : null}
      <Text
        message={
          history.length > 0
            ? 'Ultime consegne trovate: controlla il destinatario prima di riutilizzare l’indirizzo.'
            : 'Nessuna consegna precedente trovata per questo negozio.'
        }
        style={prose}
      />
      {history.map((row) => (
        <Earlier key={row.id} onUse={() => onSelect(customerOf(found, row))} row={row} />
      ))}
    </>
  );
}

function Earlier({ row, onUse }: { row: EarlierDelivery; onUse(): void }) {
  // Empty parts are dropped before joining, so a row without a phone shows just the name and no
  // loose separator.
  const person = [row.customer_name, row.customer_phone].filter(Boolean).join(' · ');
  // The date follows the phone's own locale and time zone.
  const occasion = [new Date(row.created_at).toLocaleString(), euros(row.amount_minor)].join(' · ');
  return (
    <View style={styles.card}>
      <Written style={styles.name}>{person}</Written>
      <Written style={styles.address}>{row.address}</Written>
      <Written style={prose}>{occasion}</Written>
      <Button kind="quiet" message="Usa questi dati" onPress={onUse} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  card: { backgroundColor: colours.card, borderRadius: radius.medium, gap: space.s, padding: space.l },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  address: { color: colours.text, fontSize: font.body, lineHeight: 21 },
});
