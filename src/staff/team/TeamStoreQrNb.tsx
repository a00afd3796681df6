import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { useLatest } from '#/core/screen/useLatest';
import { StyleSheet, Text, View } from '#/ui/kit';
import { QrPlate } from '#/ui/qr/QrPlate';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

export type ClockCode = { storeQr?: string | null; storeQrExpiresAt?: string | null };

type Props = {
  /** The code as it came with the store's day. */
  initial: ClockCode;
  storeName?: string | null;
  refresh(): Promise<ClockCode>;
};

const readEvery = 10_000;

/** The code at which a store's people clock in and out. */
export function TeamStoreQrNb({ initial, storeName, refresh }: Props) {
  const { storeQr, stale } = useClockCode(initial, refresh);
  if (!storeQr) {
    return <Text message="QR entrata e uscita non disponibile per questo punto vendita." style={prose} />;
  }
  return (
    <View style={styles.code}>
      <View style={[styles.card, stale && styles.dimmed]}>
        {storeName ? <Written style={styles.store}>{storeName}</Written> : null}
        <QrPlate accessibilityMessage="QR entrata e uscita" quietZone={0} size={208} value={storeQr} />
        <Text message="Scansiona per timbrare" style={styles.hint} />
      </View>
      {stale ? (
        <Text
          accessibilityRole="alert"
          message="Codice non aggiornato: controlla la connessione. Non farlo scansionare."
          style={styles.warning}
        />
      ) : (
        <Text
          message="Il codice cambia ogni 20 secondi: uno screenshot non permette di timbrare da casa."
          style={smallPrint}
        />
      )}
    </View>
  );
}

/** Follows the code as it changes. One that can't be read again stays, and is called stale. */
function useClockCode(initial: ClockCode, refresh: () => Promise<ClockCode>) {
  const [code, setCode] = useState(initial);
  const [stale, setStale] = useState(false);
  const latest = useLatest({ refresh, initial });
  useEffect(() => {
    let isShown = true;
    function show(next: ClockCode) {
      if (!isShown || !next.storeQr) return;
      setCode(next);
      setStale(false);
    }
    const read = () => latest.current.refresh().then(show, () => isShown && setStale(true));
    // The store's day may have been read long ago, and nobody could clock with the code of then.
    if (Date.parse(latest.current.initial.storeQrExpiresAt ?? '') <= Date.now()) void read();
    // Nobody sees it while the app is hidden; back on screen it is over.
    const timer = setInterval(() => AppState.currentState !== 'background' && read(), readEvery);
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && read());
    return () => {
      isShown = false;
      clearInterval(timer);
      subscription.remove();
    };
  }, [latest]);
  return { storeQr: code.storeQr, stale };
}

const styles = StyleSheet.create({
  code: { gap: space.s },
  card: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: '#ffffff',
    borderRadius: radius.large,
    gap: space.s,
    padding: space.l,
  },
  dimmed: { opacity: 0.35 },
  store: { color: '#19202c', fontSize: font.body, fontWeight: '800', textAlign: 'center' },
  hint: { color: '#19202c', fontSize: font.small },
  warning: { color: colours.danger, fontSize: font.small, fontWeight: '700', lineHeight: 19 },
});
