import { View } from '#/ui/kit';
import { SomePeople } from '../SomePeople';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';

type Props<Manager> = {
  /** What stands for the store's manager. */
  manager: Manager;
  people: { profileId: string; displayName: string }[];
  chosen: string | Manager;
  disabled: boolean;
  onChoose(person: string | Manager): void;
};

/** Who is to see to something: the store's manager or one of the staff. */
export function PersonChoice<Manager extends string | null>(props: Props<Manager>) {
  const { manager, people, chosen, disabled, onChoose } = props;
  return (
    <SomePeople chosen={chosen} people={people}>
      {(shown) => (
        <View style={supervisionStyle.row}>
          <SupervisionButton
            disabled={disabled}
            label="Responsabile PV"
            onPress={() => onChoose(manager)}
            selected={chosen === manager}
          />
          {shown.map(({ profileId, displayName }) => (
            <SupervisionButton
              disabled={disabled}
              key={profileId}
              label={displayName}
              onPress={() => onChoose(profileId)}
              selected={chosen === profileId}
            />
          ))}
        </View>
      )}
    </SomePeople>
  );
}
