/*
 * Lists the stores that somebody can drive for, and leads on to one store, to the QR scanner or to
 * the drivers' area. One reading of the driver context feeds the list, and the state open decides
 * which of the three views is returned. Closing a store reads the context again, since the
 * standing may have changed there. Somebody approved at a store is taken to the area without a
 * press, once for as long as the panel is mounted.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useComplaint } from '#/core/screen/useComplaint';
import { useReading } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure, Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { Spinner } from '#/ui/Spinner';
import { colours, font, space } from '#/ui/theme';
import { driverStatusColour, driverStatusLabel } from '../driverStatus';
import { readDriverContext } from '../lifecycle/driverClient';
import { driverMessage, driverReadMessage } from '../lifecycle/driverMessages';
import type { DriverContext } from '../lifecycle/driverRecords';
import { parseDriverStoreQr } from '../onboarding/driverRegistrationQr';
import { DriverRow } from './DriverRow';
import { DriverStore } from './DriverStore';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  /** Opens the area in which drivers work. */
  onOpenArea?(): void;
};

type Store = { merchantId: string; name: string };

const scan = 'Inquadra il QR del punto vendita';

/** The stores that somebody drives for or has applied to, and the way to another one. */
export function DriverSelfPanel({ origin, getToken, onClose, onOpenArea }: Props) {
  const reading = useReading<DriverContext>({
    about: [origin, getToken],
    // Passes on the actor of the value already held. At the first reading there is none, so it is
    // undefined.
    read: (_signal, held) => readDriverContext(origin, getToken, held?.actorId),
    on: onEndedElsewhere,
  });
  const { value: context, loading, failure } = reading;
  // Undefined means the list, 'scanner' the camera, and a store its own page.
  const [open, setOpen] = useState<Store | 'scanner'>();
  const [problem, complain] = useComplaint(loading);
  const stores = context ? storesOf(context) : [];
  // While the scanner is open, back isn't handled here. Otherwise it closes the open store first,
  // and the panel only from the list.
  useNativeBack(open !== 'scanner', open ? closeStore : onClose, backLevel.area);

  function openArea() {
    onOpenArea?.();
    onClose();
  }
  // isDriver falls to false during a loading and rises again after it, so the effect runs more
  // than once. This ref keeps a later reading from sending the driver off again, and setting it
  // causes no render.
  const wasOpened = useRef(false);
  // An effect event sees the current onOpenArea without being a dependency, so a new callback from
  // the parent doesn't run the effect again.
  const openOnce = useEffectEvent(() => {
    if (!onOpenArea || wasOpened.current) return;
    wasOpened.current = true;
    openArea();
  });
  // One approved registration at any store is enough. Nothing is decided during a loading, when
  // the held context may be out of date.
  const isDriver = !loading && context?.registrations.some(({ status }) => status === 'approved');
  useEffect(() => {
    if (isDriver) openOnce();
  }, [isDriver]);

  function closeStore() {
    setOpen(undefined);
    void reading.read();
  }

  // A code that isn't a store's leads back to the list with a complaint; a good one clears the
  // earlier complaint. The parsed id is compared with ids put in lower case, so it has to be in
  // lower case itself. A store outside the list still opens, under a general name.
  function scanned(text: string) {
    const merchantId = parseDriverStoreQr(text);
    complain(merchantId ? '' : 'Questo non è il QR di un punto vendita.');
    const known = stores.find((store) => store.merchantId.toLowerCase() === merchantId);
    setOpen(merchantId ? (known ?? { merchantId, name: 'Punto vendita' }) : undefined);
  }

  if (open === 'scanner') {
    return <CustomerQRScanner onClose={() => setOpen(undefined)} onScan={scanned} title={scan} />;
  }
  if (open && context) {
    const { actorId } = context;
    const { merchantId, name } = open;
    // The key joins origin, actor and merchant, so a change of any of them mounts the store's page
    // anew and no state passes from one to another.
    return (
      <DriverStore
        getToken={getToken}
        key={[origin, actorId, merchantId].join()}
        name={name}
        onClose={closeStore}
        scope={{ origin, actorId, merchantId, manager: false }}
      />
    );
  }
  // An approved store leads to the drivers' area when there is one, and to its own page otherwise.
  // Rows are locked during a loading, while the scanner only needs a context to have been read.
  return (
    <PageScroll contentContainerStyle={styles.page}>
      <IconHeading icon="Bike" message="Il mio Driver" />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={problem} />
      <Failure message={failure ? driverReadMessage(failure) : ''} onRetry={() => void reading.read()} />
      {context && !context.enabled ? (
        <Text message={driverMessage(new Error(reasonOf(context)))} style={styles.warning} />
      ) : null}
      {onOpenArea && stores.length > 0 ? (
        <DriverRow icon="Bike" message="Apri Area Driver" onPress={openArea} />
      ) : null}
      {stores.map((store) => (
        <DriverRow
          colour={driverStatusColour[store.status]}
          detail={driverStatusLabel[store.status]}
          disabled={loading}
          icon="Store"
          key={store.merchantId}
          name={store.name}
          onPress={() => (store.status === 'approved' && onOpenArea ? openArea() : setOpen(store))}
        />
      ))}
      <Button disabled={!context} icon="QR" message={scan} onPress={() => setOpen('scanner')} />
    </PageScroll>
  );
}

/**
 * The reason isn't sure to be text. Anything else is replaced by a general code, so driverMessage
 * has a code to work with in both cases.
 */
function reasonOf({ reason }: DriverContext): string {
  return typeof reason === 'string' ? reason : 'DRIVER_LIFECYCLE_UNAVAILABLE';
}

/** Every store that takes drivers, then those that the person knows from before. */
function storesOf({ stores, registrations }: DriverContext) {
  // Drops registrations whose store is already in the first list, so it doesn't appear a second
  // time. With stores A and B and registrations for B and C, the result is A, B, C. A missing or
  // empty name gets a general one.
  const known = registrations
    .filter(({ merchantId }) => !stores.some((store) => store.merchantId === merchantId))
    .map(({ merchantId, merchantName }) => ({
      merchantId,
      name: typeof merchantName === 'string' && merchantName ? merchantName : 'Punto vendita già associato',
    }));
  // The standing comes from the first registration for that store. In the example above A has none
  // and gets 'none'.
  return [...stores, ...known].map(({ merchantId, name }) => ({
    merchantId,
    name,
    status: registrations.find((registration) => registration.merchantId === merchantId)?.status ?? 'none',
  }));
}

const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
});
