/*
 * Puts the basic parts of the interface on one page, with just enough state to work them. Two
 * buttons open the sheet and the dialog, which close through the same function, and the chips
 * choose one shift. The readings are plain objects made here, so their states stay fixed and
 * nothing is fetched.
 */
import { useState } from 'react';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Dialog } from '#/ui/Dialog';
import { Field } from '#/ui/Field';
import { SafeAreaView, StyleSheet, Text, View } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { Sheet } from '#/ui/Sheet';
import { colours, prose, space } from '#/ui/theme';

/**
 * The chips, the first reading and the sheet all list these. The names serve as React keys, so
 * they must differ.
 */
const shifts = ['Mattina', 'Pomeriggio', 'Sera'];

/** What screens are made of: buttons, chips, a sheet and a dialog, and a reading in its states. */
export function KitExample() {
  // One state for both overlays means that at most one is visible; undefined means neither.
  const [open, setOpen] = useState<'sheet' | 'dialog'>();
  const [chosen, setChosen] = useState('Sera');
  const close = () => setOpen(undefined);
  // Reading again resolves at once and changes nothing, so the failure below stays.
  const read = async () => {};
  // The first reading has a value and a failure together, as after a refresh that failed; the
  // second has an empty list and no failure.
  return (
    <SafeAreaView style={styles.page}>
      <Button message="Apri orari" onPress={() => setOpen('sheet')} />
      <Button kind="quiet" message="Elimina turno" onPress={() => setOpen('dialog')} />
      <View style={styles.row}>
        <Button busy message="Salva" />
        <Button disabled kind="danger" message="Elimina" />
      </View>
      <View style={styles.row}>
        {shifts.map((name) => (
          <Chip key={name} message={name} onPress={() => setChosen(name)} selected={name === chosen} />
        ))}
      </View>
      <ReadingView reading={{ value: shifts, failure: new Error('offline'), loading: false, read }}>
        {(names) => <Text style={prose}>{names.join(', ')}</Text>}
      </ReadingView>
      <ReadingView empty="Nessun turno" reading={{ value: [], loading: false, read }}>
        {() => null}
      </ReadingView>
      <Sheet
        footer={<Button message="Conferma" onPress={close} />}
        onClose={close}
        title="Orari"
        visible={open === 'sheet'}
      >
        {shifts.map((name) => (
          <Text key={name} style={prose}>
            {name}
          </Text>
        ))}
        <Field placeholderMessage="Note" />
      </Sheet>
      <Dialog onClose={close} title="Elimina turno" visible={open === 'dialog'}>
        <Text message="Vuoi eliminare questo turno?" style={prose} />
        <Button kind="danger" message="Elimina" onPress={close} />
        <Button kind="quiet" message="Annulla" onPress={close} />
      </Dialog>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1, gap: space.l, padding: space.l },
  row: { flexDirection: 'row', gap: space.s },
});
