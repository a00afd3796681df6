/*
 * Edits a checklist and its guide as a local copy and hands the whole draft to `onPreview` once it
 * passes `isWhole`. The copy is taken when the form mounts; each field or switch sends a partial
 * item up to `change`, which merges it by position. Nothing is stored from here, and cancelling
 * just calls `onCancel`.
 */
import { useState } from 'react';
import { distinct } from '#/core/checks/check';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { useTyped, Warning } from './MissionParts';
import { SupervisionButton, SupervisionInput, supervisionStyle } from './SupervisionLook';
import type { ChecklistDraft } from './storeCommands';
import type { SupervisionItem } from './supervisionRecords';

type Props = ChecklistDraft & {
  disabled: boolean;
  onPreview(draft: ChecklistDraft): void;
  onCancel(): void;
};

/**
 * Only stops the add button: at 59 items one more can be added, at 60 none. Archived items count
 * too, as they stay in the list.
 */
const mostItems = 60;

/** The editor of a store's checklist and guide. Items are archived, never removed: past registers name them. */
export function SupervisionConfigForm({ disabled, onPreview, onCancel, ...first }: Props) {
  // The props serve as first values only. If the caller later passes another checklist, what was
  // typed stays until the form is mounted anew.
  const [items, setItems] = useState(first.items);
  const [guide, setGuide] = useState(first.guide);
  const [problem, setProblem] = useState('');
  useTyped([items, guide]);

  // Items are found by place because the id itself can be edited and may for a while be empty or
  // the same as another. This relies on the list never being reordered or shortened here; new
  // items go to the end.
  function change(place: number, part: Partial<SupervisionItem>) {
    setItems((now) => now.map((item, i) => (i === place ? { ...item, ...part } : item)));
  }

  // A failed check leaves the draft as typed and shows one message for all causes; a passed one
  // clears that message before handing the draft on.
  function preview() {
    const draft = { items, guide };
    if (!isWhole(draft)) return setProblem('Controlla i campi obbligatori e gli identificativi univoci.');
    setProblem('');
    onPreview(draft);
  }

  return (
    <View style={supervisionStyle.root}>
      <Text accessibilityRole="header" message="Checklist e guida" style={supervisionStyle.heading} />
      <Text
        message="La nuova versione non modifica le missioni già assegnate."
        style={supervisionStyle.copy}
      />
      <SupervisionInput
        disabled={disabled}
        label="Guida"
        maxLength={12_000}
        onChange={setGuide}
        value={guide}
      />
      {items.map((item, place) => (
        <ItemFields
          disabled={disabled}
          item={item}
          // biome-ignore lint/suspicious/noArrayIndexKey: the id is being edited, and the order never changes
          key={place}
          onChange={(part) => change(place, part)}
        />
      ))}
      <SupervisionButton
        disabled={disabled || items.length >= mostItems}
        label="Aggiungi controllo"
        onPress={() => setItems([...items, newItem(items)])}
      />
      <Warning message={problem} />
      <View style={supervisionStyle.row}>
        <SupervisionButton disabled={disabled} label="Verifica operazione" main onPress={preview} />
        <SupervisionButton label="Annulla" onPress={onCancel} />
      </View>
    </View>
  );
}

/**
 * At least one item must be in use, yet archived items need an id and a title as well, and their
 * ids count when looking for duplicates. Descriptions may stay empty.
 */
function isWhole({ items, guide }: ChecklistDraft): boolean {
  return (
    guide.trim() !== '' &&
    items.some(({ archived }) => !archived) &&
    items.every(({ id, title }) => id.trim() !== '' && title.trim() !== '') &&
    distinct(items.map(({ id }) => id))
  );
}

/**
 * Starts at the length plus one and climbs past ids already taken. With three items, one of them
 * named `control_4`, it tries 4, finds it taken and returns `control_5`.
 */
export function newItem(items: SupervisionItem[]): SupervisionItem {
  const idOf = (number: number) => ['control', number].join('_');
  let number = items.length + 1;
  while (items.some(({ id }) => id === idOf(number))) number += 1;
  return {
    id: idOf(number),
    title: '',
    description: '',
    required: true,
    allow_na: false,
    archived: false,
  };
}

type FieldsProps = {
  item: SupervisionItem;
  disabled: boolean;
  onChange(part: Partial<SupervisionItem>): void;
};

/**
 * Each name is both the key read from the item and the key of the part sent back; `as const` keeps
 * them literal so that `item[name]` is known to be text. The number is the longest text the field
 * takes.
 */
const fields = [
  ['id', 'Identificativo controllo', 80],
  ['title', 'Titolo controllo', 200],
  ['description', 'Descrizione controllo', 2000],
] as const;

/**
 * These names must be boolean fields of the item, since a press sends back the negated value.
 */
const switches = [
  ['required', 'Obbligatorio'],
  ['allow_na', 'Consenti non applicabile'],
  ['archived', 'Archiviato'],
] as const;

function ItemFields({ item, disabled, onChange }: FieldsProps) {
  return (
    <View style={supervisionStyle.card}>
      <Written style={supervisionStyle.heading}>{item.id}</Written>
      {fields.map(([name, label, maxLength]) => (
        <SupervisionInput
          disabled={disabled}
          key={name}
          label={label}
          maxLength={maxLength}
          onChange={(text) => onChange({ [name]: text })}
          value={item[name]}
        />
      ))}
      <View style={supervisionStyle.row}>
        {switches.map(([name, label]) => (
          <SupervisionButton
            disabled={disabled}
            key={name}
            label={label}
            onPress={() => onChange({ [name]: !item[name] })}
            selected={item[name]}
          />
        ))}
      </View>
    </View>
  );
}
