/*
 * Draws the form for a new or an existing address without keeping any state of its own. The values
 * come in with the open form, each edit goes back as a partial change through book.type, and the
 * next render shows the result. Locating, saving and closing are methods of the same book, which
 * also says whether an earlier save is still without an answer. Labels, AddressField and
 * DefaultBox are the three kinds of input.
 */
import { labelText } from '#/shop/checkout/addressBook';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { type AddressDraft, addressLabelIcon, addressLabels, mostCharacters } from './addresses';
import type { Addresses, OpenForm } from './useAddresses';

type Props = { book: Addresses; form: OpenForm };

export function AddressForm({ book, form: { entry, values, position } }: Props) {
  const { busy, isOpenEnded, isFormKept, isLocating, message } = book;
  const line = { book, values };
  // Label and default mark are replaced by constants, so that choosing either does not by itself
  // count as unsaved work; typed text does. The last argument is false while a request runs and
  // when the book keeps the form anyway.
  useUnsaved({ ...values, label: '', isDefault: false }, backLevel.form, !busy && !isFormKept);
  // The default box is locked in three cases: during a request, for the address that is already
  // the default, which gives up that place only when another takes it, and for the first address
  // of an empty book. Saving asks for nothing but the address line, and blanks alone do not count.
  // The save button calls book.save in both of its wordings; what is then sent is decided in the
  // book.
  return (
    <Card title={entry ? 'Modifica Indirizzo' : 'Nuovo Indirizzo'}>
      <View style={styles.field}>
        <Text message="Etichetta" style={styles.caption} />
        <Labels book={book} chosen={values.label} />
      </View>
      <Button
        disabled={busy}
        icon="Navigation"
        kind="quiet"
        message={positionText(isLocating, position !== undefined)}
        onPress={() => void book.locate()}
      />
      <AddressField {...line} name="address" />
      <View style={styles.pair}>
        <View style={styles.city}>
          <AddressField {...line} name="city" />
        </View>
        <View style={styles.code}>
          <AddressField {...line} name="postalCode" />
        </View>
      </View>
      <AddressField {...line} name="phone" />
      <AddressField {...line} name="notes" />
      <DefaultBox
        disabled={busy || entry?.isDefault === true || book.view?.addresses.length === 0}
        on={values.isDefault}
        onPress={() => book.type({ isDefault: !values.isDefault })}
      />
      <Notice kind={message.kind} message={message.text} />
      {isOpenEnded ? (
        <Text
          message="Un salvataggio è in attesa di risposta: riprova, non verrà ripetuto due volte."
          style={smallPrint}
        />
      ) : null}
      <Button
        busy={busy}
        disabled={values.address.trim() === ''}
        message={isOpenEnded ? 'Riprova a salvare' : 'Salva'}
        onPress={() => void book.save()}
      />
      <Button disabled={busy} kind="quiet" message="Annulla" onPress={book.close} />
    </Card>
  );
}

/**
 * Locating comes first, so a second search shows its progress even though an earlier position is
 * already held.
 */
function positionText(isLocating: boolean, isFound: boolean): string {
  if (isLocating) return 'Rilevamento...';
  return isFound ? '✓ Posizione GPS salvata con l’indirizzo' : 'Usa Posizione Attuale';
}

function Labels({ book, chosen }: { book: Addresses; chosen: string }) {
  return (
    <View style={styles.labels}>
      {addressLabels.map((label) => {
        // Compares the stored labels, not their translations, so the choice survives a change of
        // language. One value is held, so picking a label releases the one before.
        const selected = label === chosen;
        return (
          <Pressable
            accessibilityMessage={labelText(label)}
            accessibilityRole="button"
            accessibilityState={{ disabled: book.busy, selected }}
            disabled={book.busy}
            key={label}
            onPress={() => book.type({ label })}
            style={[styles.label, selected && styles.chosen]}
          >
            <ShellIcon color={selected ? '#fff' : colours.muted} name={addressLabelIcon(label)} size={16} />
            <Text message={labelText(label)} style={selected ? styles.chosenText : styles.labelText} />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The two left out have controls of their own. Because fields is a Record over this type, a new
 * property in AddressDraft does not compile until it gets an entry there or is excluded here.
 */
type FieldName = Exclude<keyof AddressDraft, 'label' | 'isDefault'>;

/**
 * The phone example is a plain placeholder since it has no words to translate; the others are
 * messages.
 */
const fields: Record<FieldName, TextInputProps & { caption: string }> = {
  address: {
    caption: 'Indirizzo',
    placeholderMessage: 'Via, numero civico',
    autoComplete: 'street-address',
  },
  city: { caption: 'Città', placeholderMessage: 'Città' },
  postalCode: { caption: 'CAP', placeholderMessage: 'CAP', autoComplete: 'postal-code' },
  phone: { caption: 'Telefono', placeholder: '+32 ...', autoComplete: 'tel', keyboardType: 'phone-pad' },
  notes: {
    caption: 'Note per il fattorino',
    placeholderMessage: 'Piano, citofono, istruzioni...',
    multiline: true,
  },
};

type FieldProps = { book: Addresses; values: AddressDraft; name: FieldName };

function AddressField({ book, values, name }: FieldProps) {
  // The caption is taken out because it is both the visible text and the spoken name. The rest is
  // spread first, so the properties written after it, such as value and maxLength, win over
  // anything set in the table.
  const { caption, ...input } = fields[name];
  return (
    <View style={styles.field}>
      <Text message={caption} style={styles.caption} />
      <Field
        {...input}
        accessibilityMessage={caption}
        editable={!book.busy}
        maxLength={mostCharacters[name]}
        onChangeText={(typed) => book.type({ [name]: typed })}
        value={values[name]}
      />
    </View>
  );
}

type BoxProps = { on: boolean; disabled: boolean; onPress(): void };

/**
 * Reports a press and leaves the flipping to the caller. When locked it is dimmed but keeps its
 * tick, so the person still sees which state applies.
 */
function DefaultBox({ on, disabled, onPress }: BoxProps) {
  return (
    <Pressable
      accessibilityMessage="Imposta come indirizzo predefinito"
      accessibilityRole="checkbox"
      accessibilityState={{ checked: on, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.choice, disabled && styles.off]}
    >
      <View style={[styles.box, on && styles.ticked]}>
        {on ? <ShellIcon color="#fff" name="Check" size={16} /> : null}
      </View>
      <Text message="Imposta come indirizzo predefinito" style={styles.choiceText} />
    </Pressable>
  );
}

/**
 * City and postal code split their row 3 to 2: of 300 points left after the gap, 180 go to the
 * city and 120 to the code. In label the radius follows the spread ground, so it holds whatever
 * the ground brings along.
 */
const styles = StyleSheet.create({
  field: { gap: space.xs },
  caption: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  label: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: space.xs,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  chosen: solid(colours.accent),
  labelText: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  chosenText: { color: '#fff', fontSize: font.body, fontWeight: '700' },
  pair: { flexDirection: 'row', gap: space.m },
  city: { flex: 3 },
  code: { flex: 2 },
  choice: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  choiceText: { color: colours.text, flex: 1, fontSize: font.body },
  box: {
    alignItems: 'center',
    borderColor: colours.muted,
    borderRadius: 6,
    borderWidth: 2,
    height: 24,
    justifyContent: 'center',
    width: 24,
  },
  ticked: { backgroundColor: colours.accent, borderColor: colours.accent },
  off: { opacity: 0.6 },
});
