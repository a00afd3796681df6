/*
 * Opens the till for an account and shows one sale at a time, from the form through the order to
 * the next customer. CashPanel reads the till and remembers the preferred store, while Desk holds
 * the running sale through useCashDesk and picks the view that fits it. Going on to the next
 * customer raises a counter that both reads the till again and replaces Desk, so nothing of the
 * finished sale remains.
 */
import { useState } from 'react';
import { isUnsound } from '#/core/kept/kept';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { BonusPanel } from '../bonuses/BonusPanel';
import { DeskNote } from './DeskNote';
import { OrderView } from './OrderView';
import { SaleForm } from './SaleForm';
import { openTill, type Till } from './savedSale';
import { tillButtons } from './tillButtons';
import { useCashDesk } from './useCashDesk';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The store that is chosen first, where the account may sell there. */
  merchant?: string;
  /** The place around the till says whose it is: a choice shows only where there is one. */
  isStoreNamed?: boolean;
  /** Another store was chosen. */
  onStore?(merchantId: string): void;
  onClose(): void;
};

/** Sells to a member for cash: who, how much, how many points of theirs, and the money. */
export function CashPanel({ merchant, onStore, ...props }: Props) {
  const { origin, getToken } = props;
  /** Where the next customer buys: a saved sale may have been another store's. */
  const [home, setHome] = useState(merchant);
  // This number is part of what the reading is about and is also Desk's key. The two must change
  // together: a new Desk with the old till would sell with a key that is already used.
  const [opening, setOpening] = useState(0);
  const {
    value: till,
    failure,
    loading,
    read,
  } = useReading({
    about: [origin, getToken, opening],
    read: () => openTill(origin, getToken),
    // Somebody may sell with the same account elsewhere, and the next sale needs a key that is still free.
    onReturn: 60_000,
  });

  // The choice is kept here as well as reported, because Desk and its state are thrown away after
  // each sale.
  function goTo(storeId: string) {
    setHome(storeId);
    onStore?.(storeId);
  }

  // A store already preferred wins over that of the sale just finished: with home A and a resumed
  // sale from B, the next customer buys at A. Without a preference, the finished sale's store is
  // taken over.
  function reopen(storeId: string) {
    setHome(home || storeId);
    setOpening(opening + 1);
  }

  return (
    <Desk
      {...props}
      failure={failure}
      key={opening}
      loading={loading}
      merchant={home}
      onReopen={reopen}
      onRetry={read}
      onStore={goTo}
      till={till}
    />
  );
}

/**
 * The intersection makes onStore required here, so Desk can report a store without asking whether
 * anybody listens.
 */
type DeskProps = Props & {
  onStore(merchantId: string): void;
  till?: Till;
  loading: boolean;
  failure?: unknown;
  onReopen(merchant: string): void;
  onRetry(): void;
};

function Desk({ isStoreNamed = false, till, loading, failure, onRetry, onClose, ...props }: DeskProps) {
  const { origin, getToken, onReopen } = props;
  // This runs before the early return for bonuses, so a half-entered sale survives a visit to that
  // panel.
  const desk = useCashDesk({ ...props, till });
  const [showsBonuses, setShowsBonuses] = useState(false);
  // While bonuses are shown, the system's back gesture closes only them and not the till.
  useNativeBack(showsBonuses, () => setShowsBonuses(false), backLevel.tool);
  const { order, state, storeId } = desk;
  const busy = desk.busy || loading;
  const isOver = state === 'completed' || state === 'cancelled';

  if (showsBonuses && till) {
    return (
      <BonusPanel
        actor={till.context.actorId}
        getToken={getToken}
        merchant={storeId}
        onClose={() => setShowsBonuses(false)}
        origin={origin}
      />
    );
  }
  // A failure comes before an order, and an order before the form. During a retry the failure is
  // hidden and the form stands there locked by busy. Deleting the saved sale is offered in two
  // cases, after a refusal and when the saved copy itself cannot be read; in the second it is the
  // way to open the till again.
  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text accessibilityRole="header" message="Cassa veloce" style={styles.title} />
          <Text message="Vendita in contanti · punti assegnati dopo la conferma" style={smallPrint} />
        </View>
        {/* Up here it moves no button away from the finger. */}
        {busy ? <ActivityIndicator accessibilityMessage="Operazione in corso" /> : null}
      </View>
      {failure && !loading ? (
        <>
          <Notice message="Cassa non disponibile. Verifica abilitazione e connessione." />
          <DeskNote note={desk.note} />
          <Button disabled={busy} kind="quiet" look={tillButtons} message="Riprova" onPress={onRetry} />
        </>
      ) : order ? (
        <OrderView busy={busy} desk={desk} order={order} />
      ) : (
        <SaleForm
          busy={busy}
          desk={desk}
          isStoreNamed={isStoreNamed}
          onBonuses={() => setShowsBonuses(true)}
          origin={origin}
          till={till}
        />
      )}
      {desk.isRefused || isUnsound(failure) ? (
        <Button
          disabled={busy}
          kind="quiet"
          look={tillButtons}
          message="Elimina operazione salvata"
          onPress={desk.giveUp}
        />
      ) : null}
      {isOver ? (
        <Button
          disabled={busy}
          look={tillButtons}
          message="Prossimo cliente"
          onPress={() => onReopen(storeId)}
        />
      ) : null}
      <Button
        disabled={busy}
        kind="quiet"
        look={tillButtons}
        message={state === 'completed' ? 'Chiudi vendita' : 'Torna indietro'}
        onPress={onClose}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  titles: { flex: 1, gap: space.xs },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
