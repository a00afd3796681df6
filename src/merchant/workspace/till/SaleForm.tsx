/*
 * Collects what a sale needs: store, customer, amount and points. The same form also shows a saved
 * sale that has yet to be resumed; the search, the tools and the points field then disappear and
 * the rest is locked. Entries go straight into the desk, and both the button and the keyboard end
 * in its prepare. Scanner, ticket photo and search are three ways to fill the same desk.
 */
import { type ComponentRef, useRef, useState } from 'react';
import { TicketCapture } from '#/delivery/ticket/TicketCapture';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { useFieldFocus } from '#/ui/useFieldFocus';
import { StoreChips } from '../StoreChips';
import { CustomerSearch } from './CustomerSearch';
import { pointsRule, type TillStore } from './cashSale';
import { DeskNote } from './DeskNote';
import type { Till } from './savedSale';
import { tillButtons } from './tillButtons';
import type { CashDesk } from './useCashDesk';

type Props = {
  desk: CashDesk;
  /**
   * Missing until the till has been read, which keeps everything but the amount locked.
   */
  till?: Till;
  busy: boolean;
  origin: string;
  isStoreNamed: boolean;
  onBonuses(): void;
};

/** Who buys, for how much, and with how many of their points. */
export function SaleForm({ desk, till, busy, origin, isStoreNamed, onBonuses }: Props) {
  const { storeId, customer, sale, note } = desk;
  const stores = till?.context.merchants ?? [];
  // Undefined when the chosen store is not among those where the account may sell; the points rule
  // is then left out.
  const store = stores.find(({ id }) => id === storeId);
  // Nothing can be looked up or sold without a loaded till and a store.
  const isClosed = busy || !till || !storeId;
  // A saved sale needs a customer as well before it can be resumed.
  const isReady = !isClosed && !!customer?.id;
  // The saved sale has to be repeated exactly as it was sent, so its store and amount may not be
  // edited.
  const isHeld = sale !== undefined;
  // A note about the customer belongs under the search, any other above the main button. A held
  // sale hides the search, so its notes all go to the lower place. Just one of the two spots gets
  // the note.
  const isAboutCustomer = !isHeld && note?.about === 'customer';
  // A single store counts only if it is also the chosen one; otherwise the chips must remain so
  // that it can be picked.
  const isOnlyStore = store !== undefined && stores.length === 1;
  // The keyboard's next key on the amount leads here, so a sale can be typed without touching the
  // screen.
  const pointsField = useRef<ComponentRef<typeof TextInput>>(null);
  // Once the customer is known, the next thing to come is the amount.
  const amountField = useFieldFocus(isReady && !isHeld && desk.amount === '' && customer.id);

  // Where the surroundings name the store, the choice is left out while loading and for an account
  // with one store, so it does not flash up and vanish. The amount can be typed while the till is
  // still loading, but not during a later operation. The points field submits from the keyboard,
  // which bypasses the disabled button, hence its own check of isReady.
  return (
    <>
      {isStoreNamed && (!till || isOnlyStore) ? null : (
        <View style={styles.group}>
          <Text message="Punto vendita" style={styles.label} />
          <StoreChips
            chosen={storeId}
            disabled={busy || isHeld}
            isField
            onPick={desk.moveTo}
            stores={stores}
          />
          {till && stores.length === 0 ? (
            <Text message="Nessun negozio abilitato alla cassa." style={smallPrint} />
          ) : null}
        </View>
      )}
      {isHeld ? null : (
        <>
          <Tools
            desk={desk}
            disabled={isClosed}
            onBonuses={onBonuses}
            scope={`${origin}:${till?.context.actorId}:${storeId}`}
          />
          <CustomerSearch busy={busy} desk={desk} disabled={isClosed} />
          <DeskNote note={isAboutCustomer ? note : undefined} />
        </>
      )}
      {customer ? (
        <View style={styles.customer}>
          <ShellIcon color={colours.good} name="User" size={20} />
          <Text
            message="Cliente selezionato: {name}"
            style={styles.customerName}
            values={{ name: customer.name ?? customer.id }}
          />
        </View>
      ) : null}
      <View style={styles.group}>
        <Text message="Importo (€)" style={styles.label} />
        <TextInput
          accessibilityMessage="Importo in euro"
          editable={!isHeld && (!busy || !till)}
          keyboardType="decimal-pad"
          onChangeText={(amount) => desk.change({ amount })}
          onSubmitEditing={() => pointsField.current?.focus()}
          placeholder="0,00"
          ref={amountField}
          returnKeyType="next"
          selectTextOnFocus
          style={[styles.number, styles.amount, (busy || isHeld) && styles.off]}
          submitBehavior="submit"
          value={desk.amount}
        />
      </View>
      {isHeld ? null : (
        <View style={styles.group}>
          {store ? <PointsRule store={store} /> : null}
          <Text
            message={
              customer?.balance ? 'Punti da utilizzare · disponibili: {points}' : 'Punti da utilizzare'
            }
            style={styles.label}
            values={{ points: customer?.balance ?? '' }}
          />
          <TextInput
            accessibilityMessage="Punti da utilizzare"
            editable={!busy}
            keyboardType="number-pad"
            maxLength={8}
            onChangeText={(points) => desk.change({ points })}
            onSubmitEditing={() => isReady && desk.prepare()}
            ref={pointsField}
            returnKeyType="go"
            selectTextOnFocus
            style={[styles.number, busy && styles.off]}
            value={desk.points}
          />
        </View>
      )}
      <DeskNote note={isAboutCustomer ? undefined : note} />
      <Button
        disabled={!isReady}
        look={tillButtons}
        message={isHeld ? 'Riprendi ordine' : 'Prepara ordine'}
        onPress={desk.prepare}
      />
    </>
  );
}

function PointsRule({ store }: { store: TillStore }) {
  // Without a rule for the store there is no line at all, rather than one with gaps.
  const rule = pointsRule(store);
  if (!rule) return null;
  return (
    <Text
      message="Uso punti da {minimum} €, fino al {share}% della spesa."
      style={smallPrint}
      values={rule}
    />
  );
}

/**
 * The scope joins origin, account and store, so it differs as soon as one of them does.
 */
type ToolsProps = { desk: CashDesk; scope: string; disabled: boolean; onBonuses(): void };

function Tools({ desk, scope, disabled, onBonuses }: ToolsProps) {
  // One value for both tools means that the scanner and the ticket photo can never be open
  // together.
  const [open, setOpen] = useState<'scanner' | 'ticket'>();
  const close = () => setOpen(undefined);
  return (
    <View style={styles.tools}>
      <Tool disabled={disabled} icon="QR" isMain message="Scansiona QR" onPress={() => setOpen('scanner')} />
      <Tool disabled={disabled} icon="Camera" message="Foto ticket" onPress={() => setOpen('ticket')} />
      <Tool disabled={disabled} icon="Tasti veloci" message="Bonus negozio" onPress={onBonuses} />
      {open === 'scanner' ? (
        <CustomerQRScanner
          onClose={close}
          onScan={(text) => {
            // The scanner is closed first, so the form with the customer or the note about an
            // unknown code is in view again.
            close();
            desk.scanned(text);
          }}
        />
      ) : null}
      {open === 'ticket' ? (
        <TicketCapture
          onClose={close}
          onUse={(ticket) => {
            // As with the scanner, the capture goes away before the desk takes over what it
            // brought.
            close();
            desk.takeTicket(ticket);
          }}
          scope={scope}
        />
      ) : null}
    </View>
  );
}

type ToolProps = { icon: string; message: string; isMain?: boolean; disabled: boolean; onPress(): void };

/**
 * The state is given to screen readers as well as to the press handling, since the faded look
 * alone tells them nothing.
 */
function Tool({ icon, message, isMain = false, disabled, onPress }: ToolProps) {
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tool,
        isMain && styles.mainTool,
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      <ShellIcon color={isMain ? '#fff' : colours.text} name={icon} size={26} />
      <Text message={message} numberOfLines={2} style={[styles.toolName, isMain && styles.mainToolName]} />
    </Pressable>
  );
}

/**
 * The main tool gets 1.5 shares of the row against 1 for each of the other two, so it takes 1.5 of
 * 3.5, about 43% of the width left after the gaps.
 */
const styles = StyleSheet.create({
  group: { gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  tools: { flexDirection: 'row', gap: space.s },
  tool: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.large,
    flex: 1,
    gap: space.xs,
    justifyContent: 'center',
    minHeight: 80,
    padding: space.s,
  },
  mainTool: { ...solid('#15803d'), flex: 1.5 },
  toolName: { color: colours.text, fontSize: font.small, fontWeight: '700', textAlign: 'center' },
  mainToolName: { color: '#fff', fontSize: font.body, fontWeight: '800' },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.5 },
  customer: {
    alignItems: 'center',
    backgroundColor: colours.goodGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
  },
  customerName: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  number: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.title,
    fontWeight: '700',
    minHeight: 56,
    paddingHorizontal: space.l,
  },
  amount: { fontSize: 36, fontWeight: '800', minHeight: 76 },
});
