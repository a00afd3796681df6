import { type ReactNode, useContext } from 'react';
import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PlaceName } from '#/ui/PlaceName';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, space } from '#/ui/theme';
import { DeliveryNotes, DeliveryStores } from '../DeliveryNotes';
import type { DeliveryPage } from '../DeliveryPages';
import { PVLiveDeliveryMap } from '../map/PVLiveDeliveryMap';
import { StoreCreation } from '../ticket/StoreCreation';
import type { DeliveryCreation } from '../ticket/useDeliveryCreation';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { LiveSituation } from './LiveSituation';

type Props = {
  desk: DeliveryDesk;
  creation: DeliveryCreation;
  /** The store in use is the one for which the screen was opened. */
  isStoreNamed: boolean;
  /** For who drives too: online or not. */
  driverBar: ReactNode;
  /** The cards of the runs. */
  children: ReactNode;
  onPage(page: DeliveryPage): void;
  onPickStore(merchantId: string): void;
};

/** The deliveries as their store sees them, and what there is of the screen before anybody is known. */
export function StoreScreen({ desk, creation, isStoreNamed, driverBar, children, ...on }: Props) {
  const { onPage, onPickStore } = on;
  const { t } = useAppPreferences();
  const { context, merchantId, queue, busy } = desk;
  // Among a store's tools, its name and the choice of another stand above them all.
  const isTool = useContext(PlaceName) !== undefined;
  const isManager = Boolean(queue?.canManage && merchantId);
  return (
    <>
      {isTool ? null : <IconHeading icon="Consegne" message="Ticket e consegne" />}
      <Text
        message="I ticket esterni non generano punti. Gli ordini shop assegnano punti solo dopo la conferma del negozio."
        style={prose}
      />
      {isTool && isStoreNamed ? null : (
        // A draft has brought its own store, and another one is chosen among the tools.
        <DeliveryStores desk={desk} isFrozen={creation.isFrozen} isTitled={isTool} onPick={onPickStore} />
      )}
      {context?.merchants.length === 0 ? (
        <Text message="Nessun negozio abilitato per questo account." style={prose} />
      ) : null}
      {driverBar}
      {queue?.isDriver || !merchantId ? null : (
        <Button
          disabled={busy}
          kind="quiet"
          message="Il mio Driver · disponibilità"
          onPress={() => onPage({ kind: 'availability' })}
        />
      )}
      {isManager ? (
        <>
          <Button
            disabled={busy}
            kind="quiet"
            message="Guadagni e storico ZEFO"
            onPress={() => onPage({ kind: 'earnings' })}
          />
          <StoreCreation
            creation={creation}
            desk={desk}
            onCustomer={() => onPage({ kind: 'customer' })}
            onDrivers={() => onPage({ kind: 'drivers' })}
          />
        </>
      ) : null}
      {context?.operationsMerchants?.map(({ id, name }) => (
        <Button
          key={id}
          kind="quiet"
          message={filled(t('Driver / Team · {name}'), { name })}
          onPress={() => onPage({ kind: 'operations', merchantId: id })}
        />
      ))}
      {isManager && desk.scope && queue ? (
        <PVLiveDeliveryMap deliveries={queue.deliveries} merchantId={merchantId} scope={desk.scope} />
      ) : null}
      <Queue desk={desk}>{children}</Queue>
    </>
  );
}

function Queue({ desk, children }: Pick<Props, 'desk' | 'children'>) {
  const { queue, busy } = desk;
  const now = useNow();
  return (
    <>
      {queue ? (
        <View style={styles.head}>
          <Text
            accessibilityRole="header"
            message="Consegne · {count}"
            style={styles.title}
            values={{ count: queue.deliveries.length }}
          />
          <TextLink disabled={busy} message="Aggiorna" onPress={() => void desk.readAgain()} />
        </View>
      ) : null}
      {queue?.deliveries.length === 0 ? <Text message="Nessuna consegna presente." style={prose} /> : null}
      {queue?.canManage ? <LiveSituation deliveries={queue.deliveries} now={now} /> : null}
      <DeliveryNotes desk={desk} />
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  title: { color: colours.text, flexShrink: 1, fontSize: font.title, fontWeight: '800' },
});
