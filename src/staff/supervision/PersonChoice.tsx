/*
 * Draws one row of buttons for choosing a person, the manager first and then the people whom
 * `SomeOf` hands to its child function. It keeps no choice of its own: `chosen` comes in, a press
 * goes out through `onChoose`, and the caller has to pass the new value back for another button to
 * look selected.
 */
import { View } from '#/ui/kit';
import { SomeOf } from '../SomeOf';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';

type Props<Manager> = {
  /** What stands for the store's manager. */
  manager: Manager;
  people: { profileId: string; displayName: string }[];
  /**
   * Matched with `===`, so a value that is neither `manager` nor a shown id leaves no button
   * selected.
   */
  chosen: string | Manager;
  disabled: boolean;
  onChoose(person: string | Manager): void;
};

/** Who is to see to something: the store's manager or one of the staff. */
export function PersonChoice<Manager extends string | null>(props: Props<Manager>) {
  const { manager, people, chosen, disabled, onChoose } = props;
  return (
    <SomeOf
      chosen={chosen}
      items={people.map(({ profileId, displayName }) => ({ id: profileId, name: displayName }))}
    >
      {(shown) => (
        <View style={supervisionStyle.row}>
          <SupervisionButton
            disabled={disabled}
            label="Responsabile PV"
            onPress={() => onChoose(manager)}
            selected={chosen === manager}
          />
          {shown.map(({ id, name }) => (
            <SupervisionButton
              disabled={disabled}
              key={id}
              label={name}
              onPress={() => onChoose(id)}
              selected={chosen === id}
            />
          ))}
        </View>
      )}
    </SomeOf>
  );
}
