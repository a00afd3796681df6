import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { PageTitle } from '../look/PageTitle';
import { ShopButton } from '../look/ShopButton';
import { ShopField } from '../look/ShopField';
import type { ShopStore } from '../service/shopContext';
import { type TableReference, tableReference } from './tableReference';

type Props = {
  stores: readonly Pick<ShopStore, 'id' | 'name'>[];
  onStore(storeId: string): void;
  onClose(): void;
  active?: boolean;
};

/** Opens the menu of the store whose table the customer sits at. */
export function TableQRPanel({ stores, onStore, onClose, active = true }: Props) {
  const [isScanning, setScanning] = useState(false);
  const [reference, setReference] = useState<TableReference>();
  const [message, setMessage] = useState('');
  if (isScanning && !active) setScanning(false);
  useNativeBack(
    active && (isScanning || reference !== undefined),
    () => (isScanning ? setScanning(false) : setReference(undefined)),
    backLevel.scanner,
  );

  function read(text: string) {
    setScanning(false);
    setReference(undefined);
    try {
      setReference(tableReference(text));
      setMessage('');
    } catch {
      setMessage('QR tavolo non valido. Chiedi al locale un codice con negozio e tavolo.');
    }
  }

  return (
    <View style={styles.page}>
      <PageTitle
        hint="Leggi il QR fornito dal locale per riconoscere il negozio e aprire il menu. La lettura non apre una sessione e non invia un ordine al tavolo."
        onClose={onClose}
        title="QR Tavolo"
      />
      <ShopButton label="Scansiona QR tavolo" onPress={() => setScanning(true)} tone="red" />
      <ManualEntry onText={read} />
      <Notice message={message} />
      {reference ? (
        <Recognised onStore={onStore} store={stores.find(({ id }) => id === reference.storeId)} />
      ) : null}
      {isScanning ? (
        <CustomerQRScanner onClose={() => setScanning(false)} onScan={read} title="QR Tavolo" />
      ) : null}
    </View>
  );
}

function ManualEntry({ onText }: { onText(text: string): void }) {
  const [isOpen, setOpen] = useState(false);
  const [text, setText] = useState('');

  function confirm() {
    onText(text);
    setOpen(false);
    setText('');
  }

  return (
    <>
      <ShopButton label="Inserisci codice manualmente" onPress={() => setOpen(!isOpen)} />
      {isOpen ? (
        <Card>
          <Text
            message="Incolla il link stampato sul tavolo (contiene negozio e tavolo)."
            style={styles.text}
          />
          <ShopField
            accessibilityMessage="Link del QR tavolo"
            autoCapitalize="none"
            autoCorrect={false}
            inputMode="url"
            onChangeText={setText}
            placeholder="https://…"
            value={text}
          />
          <ShopButton disabled={!text.trim()} label="Conferma codice" onPress={confirm} tone="red" />
        </Card>
      ) : null}
    </>
  );
}

type RecognisedProps = Pick<Props, 'onStore'> & { store?: Props['stores'][number] };

function Recognised({ store, onStore }: RecognisedProps) {
  const { t } = useAppPreferences();
  return (
    <Card>
      <Written accessibilityRole="header" style={styles.store}>
        {store?.name ?? t('Negozio non disponibile in questo elenco')}
      </Written>
      <Text
        message="Riferimento tavolo riconosciuto. Disponibilità e accesso al tavolo devono essere verificati dal locale."
        style={styles.text}
      />
      {store ? (
        <ShopButton label="Apri menu del negozio" onPress={() => onStore(store.id)} tone="green" />
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  text: prose,
  store: { color: colours.text, fontSize: font.title, fontWeight: '700' },
});
