/*
 * Shows a member's saved addresses and lets them be added, changed and removed. useAddresses owns
 * the state and the requests; the components here draw from the book it returns and call its
 * methods. Above the list stands either the form or Beginning, never both, while the addresses
 * stay visible below in either case. Buttons are disabled while the book is busy, which keeps a
 * second operation from starting on top of the first.
 */
import { labelText } from '#/shop/checkout/addressBook';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconButton } from '#/ui/IconButton';
import { InSight } from '#/ui/InSight';
import { Alert, StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { PageTop } from '#/ui/pageTop';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { AddressForm } from './AddressForm';
import { ADDRESS_LIMIT, addressLabelIcon, type PersonalAddress } from './addresses';
import { type AddressAccount, type Addresses, useAddresses } from './useAddresses';

type Props = AddressAccount & { onClose(): void };

/** The delivery addresses that the circuit keeps for a member. */
export function AddressBookPanel({ onClose, ...account }: Props) {
  const book = useAddresses(account);
  const { view, form, busy } = book;
  // Undefined without a form, 'new' for an address being added, otherwise the id of the one being
  // changed. It also serves as the key of the form, so going from one address straight to another
  // mounts a fresh AddressForm.
  const written = form && (form.entry?.id ?? 'new');
  // The spinner appears only before the first view; during later readings the old list stays in
  // place. The note about an empty book waits until the view is ready, nothing is running and no
  // form is open, so it is never shown merely because an answer is still to come.
  return (
    <>
      {/* The form opens there, however far down the address is. */}
      <PageTop of={written} />
      <View style={{ gap: space.xs }}>
        <SectionHead onBack={onClose} title="I Miei Indirizzi" />
        <Text message="Gestisci gli indirizzi di consegna" style={prose} />
      </View>
      {form ? <AddressForm book={book} form={form} key={written} /> : <Beginning book={book} />}
      {busy && !view ? <Spinner accessibilityMessage="Caricamento indirizzi" /> : null}
      {view && view.state !== 'ready' ? (
        <Text
          message={
            view.state === 'not_migrated'
              ? 'Gli indirizzi salvati non sono ancora attivi su questo servizio.'
              : 'Indirizzi non leggibili con le abilitazioni correnti.'
          }
          style={prose}
        />
      ) : null}
      {view?.state === 'ready' && view.addresses.length === 0 && !busy && !form ? <Nothing /> : null}
      {view?.addresses.map((entry) => (
        <Entry book={book} entry={entry} key={entry.id} />
      ))}
    </>
  );
}

/** What stands above the addresses while none is being written. */
function Beginning({ book }: { book: Addresses }) {
  const { view, busy } = book;
  // What the last action had to say comes before a failure to read the book; only one of the two
  // is shown.
  const message = book.message.text || book.unread;
  // Adding needs a readable book with fewer than ADDRESS_LIMIT addresses. At the limit the button
  // is gone, not just disabled.
  const hasRoom = view?.state === 'ready' && view.addresses.length < ADDRESS_LIMIT;
  // The two ways to try again are different. The one in the failure only reads the book, and is
  // called “Aggiorna” when the change itself went through and just the list is out of date. The
  // lower one sends the operation that is still without an answer.
  return (
    <>
      {hasRoom ? (
        <Button disabled={busy} icon="Plus" message="Aggiungi Nuovo Indirizzo" onPress={book.add} />
      ) : null}
      {message ? (
        <InSight>
          <Failure
            message={message}
            onRetry={() => void book.readAgain()}
            retryMessage={book.isDoneButUnread ? 'Aggiorna' : undefined}
          />
        </InSight>
      ) : null}
      {book.isOpenEnded ? (
        <Button
          disabled={busy}
          message="Riprova l’operazione in sospeso"
          onPress={() => void book.sendAgain()}
        />
      ) : null}
    </>
  );
}

function Nothing() {
  return (
    <View style={styles.nothing}>
      <ShellIcon color={colours.muted} name="MapPin" size={40} />
      <Text message="Nessun indirizzo salvato" style={styles.label} />
      <Text message="Aggiungi un indirizzo per velocizzare i tuoi ordini" style={styles.centred} />
    </View>
  );
}

/**
 * Stays usable while a form is open above it, so its actions have to reckon with text that is not
 * yet saved.
 */
function Entry({ book, entry }: { book: Addresses; entry: PersonalAddress }) {
  const leaving = useLeaving();
  const { t } = useAppPreferences();
  const { address, postalCode, city, phone, notes, isDefault } = entry;
  const label = t(labelText(entry.label));

  // Nothing is removed before the person confirms. The order of the buttons matters to the tests,
  // which confirm by taking the second one.
  function askToRemove() {
    Alert.alert(t('Eliminare questo indirizzo?'), label, [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Elimina'), style: 'destructive', onPress: () => void book.remove(entry) },
    ]);
  }

  // Changing goes through leaving because book.change would replace a form that may be open on
  // another address. The postal code is shown only along with a city, and trim removes the gap
  // when the code is empty: an empty code and “Liège” give “Liège”. The spoken names of the
  // buttons include the label, as “Elimina Casa”, to tell the entries apart.
  return (
    <Card>
      <View style={styles.head}>
        <ShellIcon color={colours.accentText} name={addressLabelIcon(entry.label)} size={20} />
        <View style={styles.name}>
          <Text style={styles.label}>{label}</Text>
          {isDefault ? (
            <View style={styles.badge}>
              <ShellIcon color={colours.gold} name="Star" size={12} />
              <Text message="Predefinito" style={styles.badgeText} />
            </View>
          ) : null}
        </View>
        <IconButton
          colour={colours.muted}
          disabled={book.busy}
          icon="Edit2"
          onPress={() => leaving(() => book.change(entry))}
          spoken={`${t('Modifica')} ${label}`}
        />
        <IconButton
          colour={colours.muted}
          disabled={book.busy}
          icon="Trash"
          onPress={askToRemove}
          spoken={`${t('Elimina')} ${label}`}
        />
      </View>
      <View style={styles.lines}>
        <Line text={address} />
        {city ? <Line text={`${postalCode} ${city}`.trim()} /> : null}
        {phone ? (
          <View style={styles.phone}>
            <ShellIcon color={colours.muted} name="Phone" size={14} />
            <Line text={phone} />
          </View>
        ) : null}
        {notes ? <Written style={styles.notes}>{notes}</Written> : null}
      </View>
    </Card>
  );
}

/**
 * Selectable, so that an address or a phone number can be copied.
 */
const Line = ({ text }: { text: string }) => (
  <Written selectable style={styles.line}>
    {text}
  </Written>
);

/**
 * The name row wraps, so a long label pushes the default badge below it and leaves the buttons
 * where they are.
 */
const styles = StyleSheet.create({
  nothing: { alignItems: 'center', gap: space.s, paddingVertical: space.xl * 2 },
  centred: { ...prose, textAlign: 'center' },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  name: { alignItems: 'center', flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  badgeText: { color: colours.text, fontSize: font.tiny, fontWeight: '700' },
  lines: { gap: space.xs },
  line: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  phone: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  notes: prose,
});
