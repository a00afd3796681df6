/*
 * Switches an order between takeaway and delivery and, for a delivery, collects the address and
 * asks for its fee. The parent owns the choice: each edit leaves as a whole new `DeliveryChoice`
 * through `onChange` and comes back as `value`. `useQuote` keeps only the progress and the refusal
 * of a request, and is called at the top so that one busy flag holds both the two ways and the
 * form below. A quote belongs to one address, so a change of way or of address builds a choice
 * without it.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { money } from '#/core/formats/money';
import type { GetToken } from '#/core/requests/exchange';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { type DeliveryChoice, deliveryTerms, quoteDelivery } from '../service/delivery';
import { shopMessage } from '../service/shopMessage';
import type { DeliveryAddress } from '../service/shopOrder';
import { AddressBookPanel } from './AddressBookPanel';
import { AddressInput } from './AddressInput';
import { addressFields, deliveryAddress } from './addressBook';

type Props = {
  value: DeliveryChoice;
  /** A quote that comes late is handed to the function that was given when it was asked for. */
  onChange(choice: DeliveryChoice): void;
  storeId: string;
  origin: string;
  getToken: GetToken;
  /** The order is being reviewed or sent. */
  locked: boolean;
  /** Whose address book is offered; none for an order that a store takes by phone. */
  identity?: string;
  /** The store delivers nothing for the moment. */
  paused: boolean;
};

/** Whether an order is collected or brought, and where to. */
export function DeliveryCheckout(props: Props) {
  const { value, onChange, storeId, locked, paused } = props;
  const quoting = useQuote(props);
  // Ways are held during a request as well as by the parent, since the late answer would otherwise
  // bring back the way that was left.
  const held = locked || quoting.busy;
  const leaving = useLeaving();
  // The address travels along, so going to takeaway and back keeps what was typed, while the fee
  // has to be asked for again.
  const choose = (fulfilment: DeliveryChoice['fulfilment']) =>
    onChange({ fulfilment, address: value.address });
  // Takeaway uses the default `isPossible`, so a paused store or one without delivery still leaves
  // a way out of a delivery chosen earlier.
  const way = (fulfilment: DeliveryChoice['fulfilment'], icon: string, label: string, isPossible = true) => (
    <Way
      chosen={value.fulfilment === fulfilment}
      disabled={held || !isPossible}
      faded={!isPossible}
      icon={icon}
      label={label}
      // The address book stands below the delivery, and goes with it.
      onPress={() => (fulfilment === 'takeaway' ? leaving(() => choose(fulfilment)) : choose(fulfilment))}
    />
  );
  return (
    <View style={styles.all}>
      <Text message="TIPO DI ORDINE" style={styles.caption} />
      <View style={styles.ways}>
        {way('takeaway', '🥡', 'Asporto')}
        {way('delivery', '🛵', 'Consegna', deliveryTerms(storeId).isOffered && !paused)}
      </View>
      {value.fulfilment === 'delivery' ? <Destination {...props} quoting={quoting} /> : null}
    </View>
  );
}

type WayProps = {
  icon: string;
  label: string;
  chosen: boolean;
  disabled: boolean;
  faded: boolean;
  onPress(): void;
};

/**
 * `disabled` and `faded` are apart on purpose: a way that is held for a moment keeps its full
 * colour, and only one that the store cannot offer turns pale.
 */
function Way({ icon, label, chosen, disabled, faded, onPress }: WayProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected: chosen }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.way,
        chosen && styles.chosen,
        pressed && styles.pressed,
        faded && styles.faded,
      ]}
    >
      <Text style={styles.icon}>{icon}</Text>
      <Text message={label} style={[styles.wayText, chosen && styles.chosenText]} />
      {chosen ? <Text message="✓" style={styles.chosenText} /> : null}
    </Pressable>
  );
}

/**
 * Asks for the fee of the address in `value`. Success goes to the parent as a new choice; failure
 * stays here as a message and leaves the parent's choice, with an earlier quote if any, untouched.
 */
function useQuote({ value, onChange, storeId, origin, getToken }: Props) {
  const { address } = value;
  const [busy, setBusy] = useState(false);
  /** It says nothing of another address. */
  const [refusal, setRefusal] = useState<{ address: DeliveryAddress; message: string }>();

  async function ask() {
    setBusy(true);
    // Cleared before the request, so that an old refusal does not stand beside the spinner of a
    // new attempt.
    setRefusal(undefined);
    try {
      const quote = await quoteDelivery(origin, getToken, storeId, address);
      // Built from the `value` of the drawing in which the button was pressed. Edits made
      // meanwhile would be overwritten, which is why the fields and ways are disabled until the
      // answer is in.
      onChange({ ...value, quote });
    } catch (error) {
      setRefusal({ address, message: shopMessage(error) });
    }
    // Reached after success and failure alike, because the catch swallows the error; otherwise the
    // form would stay locked.
    setBusy(false);
  }

  // The address is compared by identity, not by content. Each edit creates a new object, so the
  // message disappears without being cleared. A parent has to hand back the object it was given: a
  // fresh copy at each drawing would hide the refusal at once.
  return { busy, message: refusal?.address === address ? refusal.message : '', ask };
}

/**
 * Mounted only while delivery is chosen. The refusal lives above it in `useQuote`, so it is shown
 * again after a visit to takeaway with the address untouched.
 */
function Destination({ quoting, ...props }: Props & { quoting: ReturnType<typeof useQuote> }) {
  const { value, onChange, storeId, origin, locked, identity } = props;
  const { address, quote } = value;
  const { busy, message, ask } = quoting;
  const terms = deliveryTerms(storeId);
  // The phone may fill in several fields before the next drawing.
  const latest = useRef(address);
  // Without a dependency list this runs after each drawing, before the next input can arrive, and
  // brings the ref back to the address that the parent really holds, whoever changed it.
  useLayoutEffect(() => {
    latest.current = address;
  });
  // Merges into the ref and not into `address`. When street and phone are filled before a new
  // drawing, the second call starts from the address that already has the street; starting from
  // `address` would lose it. Leaving out `quote` is what forgets the fee.
  const bringTo = (fields: Partial<DeliveryAddress>) => {
    latest.current = { ...latest.current, ...fields };
    onChange({ fulfilment: 'delivery', address: latest.current });
  };
  return (
    <View style={styles.all}>
      {identity !== undefined && !locked ? (
        <SavedAddresses busy={busy} identity={identity} onChoose={bringTo} origin={origin} />
      ) : null}
      <View>
        <Text message="Dove consegniamo?" style={styles.title} />
        <Text
          message="Minimo {minimum} · Base {fee} · +0,50 €/km iniziato oltre 2 km"
          style={styles.terms}
          values={{ minimum: money(terms.minimumMinor), fee: money(terms.feeMinor) }}
        />
      </View>
      {addressFields.map(([field, caption]) =>
        field === 'label' ? null : (
          <AddressInput
            accessibilityMessage={caption}
            editable={!locked && !busy}
            field={field}
            key={field}
            onChangeText={(text) => bringTo({ [field]: text })}
            placeholderMessage={caption}
            value={address[field]}
          />
        ),
      )}
      {quote ? <Text style={styles.fee}>{['Consegna: ', money(quote.feeMinor)]}</Text> : null}
      <Notice message={message} />
      {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      {busy || locked ? null : (
        <ShopButton
          label={quote ? 'Ricalcola consegna' : 'Verifica indirizzo e costo'}
          onPress={ask}
          tone={quote ? 'outline' : 'red'}
        />
      )}
      <Text
        message="Scegli il metodo di pagamento nel riepilogo. Se l’ordine è già pagato, il driver non richiederà un secondo incasso."
        style={styles.terms}
      />
    </View>
  );
}

type SavedAddressesProps = {
  origin: string;
  identity: string;
  busy: boolean;
  onChoose(address: DeliveryAddress): void;
};

/**
 * The panel is mounted only while open, so whatever state it holds of its own starts afresh at
 * each opening. The button is disabled during a request, like the typed fields.
 */
function SavedAddresses({ origin, identity, busy, onChoose }: SavedAddressesProps) {
  const [isOpen, setOpen] = useState(false);
  const leaving = useLeaving();
  return (
    <>
      <ShopButton
        disabled={busy}
        label={isOpen ? 'Chiudi rubrica indirizzi' : 'Scegli dalla rubrica indirizzi'}
        onPress={() => leaving(() => setOpen(!isOpen))}
      />
      {isOpen ? (
        <AddressBookPanel
          identity={identity}
          onChoose={(entry) => {
            setOpen(false);
            // This ends in `bringTo`, so a saved address is merged over the typed one and drops
            // the quote just as typing does.
            onChoose(deliveryAddress(entry));
          }}
          origin={origin}
        />
      ) : null}
    </>
  );
}

/**
 * A way has its border of 2 whether chosen or not and only the colour changes, so choosing does
 * not shift the layout.
 */
const styles = StyleSheet.create({
  all: { gap: space.m },
  caption: { color: colours.muted, fontSize: font.small },
  ways: { flexDirection: 'row', gap: space.m },
  way: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 2,
    flex: 1,
    gap: space.xs,
    justifyContent: 'center',
    minHeight: 112,
    padding: space.m,
  },
  chosen: { borderColor: colours.good },
  pressed: { opacity: 0.8 },
  faded: { opacity: 0.4 },
  icon: { fontSize: 30 },
  wayText: { color: colours.text, fontSize: font.body },
  chosenText: { color: colours.good, fontWeight: '700' },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  terms: smallPrint,
  fee: { color: colours.good, fontSize: font.strong, fontWeight: '700' },
});
