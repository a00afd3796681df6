/*
 * Shows the address book of one account on this phone: a list of cards or, while a draft is open,
 * the form in its place. Book, draft, messages and progress come from useAddressBook and are
 * handed down as one object. Cards and form call its methods and are drawn again from what it then
 * holds; the form itself keeps only the label as it was typed. Whatever changes the stored book
 * waits for book.ready, while the form's fields are locked only during book.busy.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { ActivityIndicator, Alert, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { PageTop } from '#/ui/pageTop';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { PageTitle } from '../look/PageTitle';
import { ShopButton } from '../look/ShopButton';
import { ShopChip } from '../look/ShopChip';
import { AddressInput } from './AddressInput';
import { type AddressBookEntry, addressBookKey, addressFields, labelText, newAddress } from './addressBook';
import { type AddressDraft, useAddressBook } from './useAddressBook';

/**
 * Origin and identity together decide which stored book is opened. Without onChoose the cards have
 * no button to use an address, so the panel serves for upkeep alone.
 */
type Props = {
  origin: string;
  identity: string;
  /** Offers each address for the order at hand. */
  onChoose?(entry: AddressBookEntry): void;
  onClose?(): void;
  /**
   * Concerns the back gesture only, and counts as true when left out. The panel is drawn either
   * way.
   */
  active?: boolean;
};

/** The delivery addresses that the phone keeps for one account. */
export function AddressBookPanel({ origin, identity, ...props }: Props) {
  const key = addressBookKey(origin, identity);
  // Another account or origin gives another React key, so the component is mounted anew and no
  // draft or message passes from one account to the next. React doesn't hand "key" on as a prop,
  // hence bookKey with the same value.
  return <OpenBook {...props} bookKey={key} key={key} />;
}

type OpenBookProps = Omit<Props, 'origin' | 'identity'> & { bookKey: string };

function OpenBook({ bookKey, onChoose, onClose, active = true }: OpenBookProps) {
  const book = useAddressBook(bookKey);
  // Back closes the form and returns to the list. With no draft open, or while the panel isn't
  // active, this handler is off.
  useNativeBack(active && book.draft !== undefined, book.close, backLevel.scanner);
  return (
    <View style={styles.page}>
      {/* The form is much longer than what takes its place. */}
      <PageTop of={book.draft !== undefined} />
      <PageTitle
        hint="Rubrica di questo dispositivo, separata per account. Non modifica gli indirizzi del circuito."
        onClose={onClose}
        title="Indirizzi"
      />
      {book.busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      {book.draft ? null : <Notice message={book.message} />}
      {book.draft ? (
        <AddressForm book={book} draft={book.draft} />
      ) : (
        <AddressList book={book} onChoose={onChoose} />
      )}
    </View>
  );
}

/**
 * Taken from the hook itself, so the components below follow whatever it returns.
 */
type Book = ReturnType<typeof useAddressBook>;

function AddressList({ book, onChoose }: { book: Book } & Pick<Props, 'onChoose'>) {
  // While there is no book to show, because it is still being read or can't be, items falls back
  // to an empty list. An empty list alone therefore doesn't mean that nothing is saved, and the
  // text that says so waits for ready as well.
  const { items = [], defaultId } = book.book ?? {};
  return (
    <>
      <ShopButton
        disabled={!book.ready}
        icon="plus"
        label="Aggiungi indirizzo"
        onPress={() => book.edit({ entry: newAddress(), isDefault: false })}
        tone="red"
      />
      {book.ready && items.length === 0 ? (
        <Text message="Nessun indirizzo salvato su questo dispositivo." style={styles.empty} />
      ) : null}
      {items.map((entry) => (
        <AddressCard
          book={book}
          entry={entry}
          isDefault={entry.id === defaultId}
          key={entry.id}
          onChoose={onChoose}
        />
      ))}
    </>
  );
}

/**
 * An AddressDraft is an entry and whether it is the default, so a card can hand its own props to
 * book.edit as the draft to begin with.
 */
type AddressCardProps = AddressDraft & { book: Book } & Pick<Props, 'onChoose'>;

function AddressCard({ book, entry, isDefault, onChoose }: AddressCardProps) {
  const { t } = useAppPreferences();
  const { name, street, postalCode, city, phone, notes } = entry;
  // Empty parts leave no blank line: with only "Rue Neuve 1" and "Liège" filled in, the card shows
  // these two lines. The inner filter does the same within a line, so a city without a postal code
  // gets no leading space.
  const lines = [name, street, [postalCode, city].filter(Boolean).join(' '), phone, notes].filter(Boolean);

  // Nothing is removed until the second button is pressed. The panel's test picks that button by
  // its place, so the order of the two matters.
  function askToRemove() {
    Alert.alert(t('Eliminare indirizzo?'), t('Verrà rimosso dalla rubrica di questo dispositivo.'), [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Elimina'), style: 'destructive', onPress: () => book.remove(entry.id) },
    ]);
  }

  return (
    <Card>
      <View style={styles.address}>
        <Text accessibilityRole="header" style={styles.label}>
          {isDefault ? [labelText(entry.label), ' · ', 'Predefinito'] : [labelText(entry.label)]}
        </Text>
        <Text style={styles.lines}>{[lines.join('\n')]}</Text>
      </View>
      {onChoose ? (
        <ShopButton
          disabled={!book.ready}
          label="Usa per questa consegna"
          onPress={() => onChoose(entry)}
          tone="green"
        />
      ) : null}
      <View style={styles.row}>
        <View style={styles.half}>
          <ShopButton
            disabled={!book.ready}
            label="Modifica"
            onPress={() => book.edit({ entry, isDefault })}
          />
        </View>
        <View style={styles.half}>
          <ShopButton disabled={!book.ready} label="Elimina" onPress={askToRemove} />
        </View>
      </View>
    </Card>
  );
}

/**
 * The draft lives in the hook, and each field shows what it holds. Changes go to book.edit as a
 * function of the latest draft, so a street and a phone number that arrive before the next drawing
 * are both kept. When the draft is gone by then, that function gives back undefined and the form
 * stays closed.
 */
function AddressForm({ book, draft }: { book: Book; draft: AddressDraft }) {
  const { t } = useAppPreferences();
  const { entry, isDefault } = draft;
  // A label reads in the person's language, except as they write it.
  const [written, setWritten] = useState('');
  const { busy, locating } = book;
  // The label is blanked, so picking another one makes no difference to the value watched here.
  // The level is one above that of the handler which closes the form, so the two don't share a
  // place; this one is off while the book is busy.
  useUnsaved({ ...entry, label: '' }, backLevel.scanner + 1, !busy);
  // The phone may fill in several fields before the next drawing.
  const change = (fields: Partial<AddressBookEntry>) =>
    book.edit((now) => now && { ...now, entry: { ...now.entry, ...fields } });
  // A running position lookup locks only its own button. The fields stay open, and what is typed
  // meanwhile is kept when the answer comes. Saving needs book.ready, so a draft can't be written
  // over a book that hasn't been read.
  return (
    <Card title="Dati indirizzo">
      <View style={styles.row}>
        {['Casa', 'Lavoro', 'Altro'].map((label) => (
          <ShopChip
            disabled={busy}
            key={label}
            label={labelText(label)}
            onPress={() => change({ label })}
            selected={entry.label === label}
          />
        ))}
      </View>
      <ShopButton
        disabled={busy || locating}
        label={locating ? 'Rilevamento…' : 'Usa posizione attuale'}
        onPress={() => book.locate(draft)}
      />
      <Notice message={book.placeMessage} />
      {addressFields.map(([field, caption]) => (
        <View key={field} style={styles.field}>
          <Text message={caption} style={styles.caption} />
          <AddressInput
            accessibilityMessage={caption}
            editable={!busy}
            field={field}
            onChangeText={(text) => {
              // Remembers the label as typed. While it equals entry.label, the field shows it
              // untouched; otherwise a person who types "Casa" in another language would see the
              // word translated under their fingers. A chip sets entry.label alone, so after
              // typing "Mare" and pressing "Lavoro" the two differ and the field shows the
              // translated label.
              if (field === 'label') setWritten(text);
              // Runs for the label too: the line above only affects how it is shown, and this one
              // puts it into the draft.
              change({ [field]: text });
            }}
            value={field === 'label' && entry.label !== written ? t(labelText(entry.label)) : entry[field]}
          />
        </View>
      ))}
      <Pressable
        accessibilityMessage="Indirizzo predefinito su questo dispositivo"
        accessibilityRole="checkbox"
        accessibilityState={{ checked: isDefault, disabled: busy }}
        disabled={busy}
        onPress={() => book.edit({ entry, isDefault: !isDefault })}
        style={[styles.box, isDefault && styles.ticked]}
      >
        <Text style={styles.boxText}>
          {[isDefault ? '✓ ' : '', 'Indirizzo predefinito su questo dispositivo']}
        </Text>
      </Pressable>
      <Notice message={book.message} />
      <ShopButton
        disabled={!book.ready}
        label="Salva indirizzo"
        onPress={() => book.save(draft)}
        tone="red"
      />
      <ShopButton disabled={busy} label="Annulla" onPress={book.close} />
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  empty: { color: colours.muted, fontSize: font.body, paddingVertical: space.xl, textAlign: 'center' },
  address: { gap: space.xs },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  lines: prose,
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  half: { flexBasis: '45%', flexGrow: 1 },
  field: { gap: space.xs },
  caption: { color: colours.muted, fontSize: font.small },
  box: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  ticked: { borderColor: colours.good },
  boxText: { color: colours.text, fontSize: font.body },
});
