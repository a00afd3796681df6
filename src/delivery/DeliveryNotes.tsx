import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, smallPrint, space } from '#/ui/theme';
import type { DeliveryDesk } from './useDeliveryDesk';

/** What the screen has to say, and the way on where there is no queue to go on with. */
export function DeliveryNotes({ desk }: { desk: DeliveryDesk }) {
  const { context, queue, busy, message, draftAtStart, isDraftUnreadable } = desk;
  const isStuck = !queue && !busy;
  return (
    <>
      {busy && !queue ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {isStuck ? <Failure message={message} onRetry={desk.readAgain} /> : <DeliveryNews desk={desk} />}
      {context && (isDraftUnreadable || (isStuck && draftAtStart)) ? (
        <View style={styles.draft}>
          <Button kind="quiet" message="Annulla bozza e ricomincia" onPress={desk.dropDraft} />
          <Text message="Se la consegna è già in coda non viene reinviata." style={smallPrint} />
        </View>
      ) : null}
    </>
  );
}

/** What became of the last step, and whether the queue shows it. */
export function DeliveryNews({ desk }: { desk: DeliveryDesk }) {
  return (
    <>
      <Notice kind={desk.tone} message={desk.message} />
      <Notice kind="info" message={desk.unread} />
    </>
  );
}

type StoreProps = {
  desk: DeliveryDesk;
  isFrozen: boolean;
  /** Says that these are stores, where something else stands around them. */
  isTitled?: boolean;
  onPick(merchantId: string): void;
};

/** The stores whose deliveries the account works. */
export function DeliveryStores({ desk, isFrozen, isTitled = false, onPick }: StoreProps) {
  const { context, merchantId, busy } = desk;
  return (
    <View style={styles.stores}>
      {isTitled && context ? <Text message="PUNTO VENDITA" style={styles.title} /> : null}
      {context?.merchants.map(({ id, name }) => (
        <Chip
          disabled={busy || isFrozen}
          key={id}
          onPress={() => onPick(id)}
          selected={id === merchantId}
          spoken={name}
        >
          {/* biome-ignore lint/complexity/noUselessFragments: a store's name is not translated */}
          <>{name}</>
        </Chip>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  draft: { gap: space.xs },
  stores: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  title: { color: colours.muted, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.8, width: '100%' },
});
