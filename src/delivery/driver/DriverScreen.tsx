import type { ReactNode } from 'react';
import { useNow } from '#/core/screen/useNow';
import { daySummary } from '#/drivers/runs/deliveries';
import type { DeliveryQueueView } from '#/drivers/runs/deliveryClient';
import { Button } from '#/ui/Button';
import { Fold } from '#/ui/Fold';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { DeliveryNotes, DeliveryStores } from '../DeliveryNotes';
import type { DeliveryPage } from '../DeliveryPages';
import { RunTicketForm } from '../ticket/RunTicketForm';
import type { DeliveryCreation } from '../ticket/useDeliveryCreation';
import type { DeliveryDesk } from '../useDeliveryDesk';

type Props = {
  desk: DeliveryDesk;
  queue: DeliveryQueueView;
  creation: DeliveryCreation;
  /** The cards of the runs. */
  children: ReactNode;
  onPage(page: DeliveryPage): void;
  onPickStore(merchantId: string): void;
};

/** The deliveries as their driver sees them. */
export function DriverScreen({ desk, queue, creation, children, onPage, onPickStore }: Props) {
  const stores = desk.context?.merchants ?? [];
  return (
    <>
      <View style={styles.section}>
        <Head creation={creation} desk={desk} queue={queue} />
        {creation.isTripOpen ? <RunTicketForm creation={creation} desk={desk} isTrip /> : null}
        <DeliveryNotes desk={desk} />
        {children}
      </View>
      <Fold message="Altri strumenti">
        <View style={styles.tools}>
          <Tool icon="Clock" message="Disponibilità" onPress={() => onPage({ kind: 'availability' })} />
          <Tool icon="QR" message="QR consegna" onPress={() => onPage({ kind: 'scanner' })} />
          <Tool icon="Euro" message="Guadagni" onPress={() => onPage({ kind: 'earnings' })} />
        </View>
        {stores.length > 1 ? (
          <DeliveryStores desk={desk} isFrozen={creation.isFrozen} isTitled onPick={onPickStore} />
        ) : null}
      </Fold>
    </>
  );
}

function Head({ desk, queue, creation }: Pick<Props, 'desk' | 'queue' | 'creation'>) {
  const { open, delivered } = daySummary(queue.deliveries, useNow());
  const { isTripOpen, toggleTrip } = creation;
  return (
    <View style={styles.head}>
      <View style={styles.words}>
        <Text accessibilityRole="header" message="Consegne live" style={styles.title} />
        <Text
          message="{open} aperte · {closed} chiuse oggi"
          style={smallPrint}
          values={{ open, closed: delivered }}
        />
      </View>
      <View style={styles.buttons}>
        <Button
          disabled={desk.busy && !isTripOpen}
          icon={isTripOpen ? 'Close' : 'Camera'}
          kind="quiet"
          message={isTripOpen ? 'Chiudi' : 'Foto ticket'}
          onPress={toggleTrip}
        />
        <IconButton
          disabled={desk.busy}
          icon="Refresh"
          message="Aggiorna consegne"
          onPress={() => void desk.readAgain()}
        />
      </View>
    </View>
  );
}

function Tool({ icon, message, onPress }: { icon: string; message: string; onPress(): void }) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.tool}>
      <ShellIcon color={colours.brand} name={icon} />
      <Text message={message} numberOfLines={2} style={styles.toolText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  /** Where long buttons would leave them less, those stand below. */
  words: { flexBasis: 140, flexGrow: 1, flexShrink: 1, gap: 2 },
  /** The arrow itself stands at the edge, which leaves the counts their line. */
  buttons: { alignItems: 'center', flexDirection: 'row', gap: space.xs, marginRight: -space.m },
  title: { color: colours.text, fontSize: font.title, fontWeight: '900' },
  tools: { flexDirection: 'row', gap: space.s },
  tool: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flex: 1,
    gap: space.s,
    justifyContent: 'center',
    minHeight: 84,
    padding: space.s,
  },
  toolText: { color: colours.text, fontSize: font.small, fontWeight: '700', textAlign: 'center' },
});
