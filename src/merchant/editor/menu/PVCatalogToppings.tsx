/*
 * Edits a store's list of global toppings on a local copy and hands the checked list to onSave.
 * Adding and saving both pass the whole list through catalogToppings, which throws when it doesn't
 * accept it; the form then shows a message and keeps what it had. Syncing is separate: it first
 * asks for confirmation, then calls onSync without the local list. Adding or removing a topping
 * closes that question again.
 */
import { useState } from 'react';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { InSight } from '#/ui/InSight';
import { Text } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { prose } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { CatalogButton } from './CatalogButton';
import { catalogToppings } from './catalogue';
import { EditorForm } from './EditorForm';
import { Entries } from './ProductList';

type Props = {
  /**
   * The stored list; the form starts from it unless unsaved is given.
   */
  values: string[];
  /** What the list was before, when that was not saved. */
  unsaved?: string[];
  /** Nothing can be changed just now. */
  busy: boolean;
  /** Something is under way: the list can't be left either. */
  working?: boolean;
  onSave(toppings: string[]): void;
  /**
   * Takes no list: edits made here are not part of the sync, as the question tells the user.
   */
  onSync(): void;
  onClose(): void;
};

/** The toppings that a store offers on whatever takes some. */
export function PVCatalogToppings(props: Props) {
  const { values, unsaved, busy, working = busy, onSave, onSync, onClose } = props;
  const { t } = useAppPreferences();
  // Taken once on opening, so new values from outside don't replace edits. An empty unsaved list
  // counts too, since ?? falls through only for null and undefined.
  const [toppings, setToppings] = useState(unsaved ?? values);
  const [typed, setTyped] = useState('');
  const [error, setError] = useState('');
  const [isSyncing, setSyncing] = useState(false);
  // The text in the input is included, so a topping typed but not added also counts as something
  // to lose.
  useUnsaved([toppings, typed], backLevel.page, !working, unsaved !== undefined);

  // Reached from the button and from the keyboard's submit key. The key doesn't pass the button's
  // checks for blank text and 200 entries, so the list check here has to hold by itself.
  function add() {
    if (busy) return;
    try {
      // The check runs before any state is set: if it throws, the list and the typed text both
      // stay for correction.
      setToppings(catalogToppings([...toppings, typed]));
      setTyped('');
      setError('');
      // The list has just changed, so a sync that would replace it must be asked for anew.
      setSyncing(false);
    } catch {
      setError('Usa nomi fino a 100 caratteri e al massimo 200 topping.');
    }
  }

  // Leaves list and input as they are, so nothing is lost if the saving fails later. With nothing
  // typed, catalogToppings gets '' as the last entry.
  function save() {
    try {
      // Also one that was typed and not added.
      onSave(catalogToppings([...toppings, typed]));
    } catch {
      setError('Controlla la lista dei topping.');
    }
  }

  return (
    <EditorForm
      busy={working}
      cancel="Annulla topping"
      error={error}
      onClose={onClose}
      title="Topping globali"
    >
      <Text
        message="La lista viene proposta nella personalizzazione cliente. Se è vuota, ogni prodotto conserva i propri topping. I prezzi restano quelli del prodotto."
        style={prose}
      />
      <Text
        message="{count} ingredienti configurati"
        style={prose}
        values={{ count: String(toppings.length) }}
      />
      <Field
        accessibilityMessage="Nuovo topping globale"
        editable={!busy}
        maxLength={100}
        onChangeText={setTyped}
        onSubmitEditing={add}
        placeholderMessage="Es. funghi"
        value={typed}
      />
      <CatalogButton
        disabled={busy || typed.trim() === '' || toppings.length >= 200}
        label="Aggiungi topping globale"
        onPress={add}
      />
      <Entries
        disabled={busy}
        onRemove={(topping) => {
          // Removes by name, not by position: equal entries would all go together.
          setToppings(toppings.filter((each) => each !== topping));
          setSyncing(false);
        }}
        shown={(topping) => `#${topping.replace(/^#+/, '')}`}
        spoken={(topping) => filled(t('Rimuovi topping {topping}'), { topping })}
        values={toppings}
      />
      {toppings.length === 0 ? <Text message="Nessun topping globale configurato." style={prose} /> : null}
      <CatalogButton disabled={busy} kind="main" label="Salva topping globali" onPress={save} />
      <CatalogButton disabled={busy} label="Sincronizza da Pizze" onPress={() => setSyncing(true)} />
      {isSyncing ? (
        <InSight>
          <SyncQuestion busy={busy} onKeep={() => setSyncing(false)} onSync={onSync} />
        </InSight>
      ) : null}
    </EditorForm>
  );
}

/**
 * Asks before the list is replaced. Keeping the list only closes the question; confirming leaves
 * it to the caller to close or refill the form.
 */
function SyncQuestion({ busy, onSync, onKeep }: { busy: boolean; onSync(): void; onKeep(): void }) {
  return (
    <Card>
      <Text
        message="La sincronizzazione sostituisce questa lista con ingredienti, topping e ingredienti rimovibili delle pizze del menu salvato. Le modifiche non salvate qui non sono incluse."
        style={prose}
      />
      <CatalogButton disabled={busy} kind="main" label="Conferma sincronizzazione topping" onPress={onSync} />
      <CatalogButton disabled={busy} label="Mantieni lista topping" onPress={onKeep} />
    </Card>
  );
}
