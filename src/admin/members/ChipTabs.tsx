import { Chip } from '#/ui/Chip';
import { ChipRow } from '../ChipRow';

type Props<K extends string> = {
  tabs: readonly { key: K; label: string }[];
  chosen: K;
  /** They stay on one line, which scrolls sideways. */
  inOneLine?: boolean;
  onChoose(key: NoInfer<K>): void;
};

/** Parts of a tool that are too many for one bar. */
export function ChipTabs<K extends string>({ tabs, chosen, inOneLine = false, onChoose }: Props<K>) {
  return (
    <ChipRow isTabs wrapped={!inOneLine}>
      {tabs.map(({ key, label }) => (
        <Chip key={key} message={label} onPress={() => onChoose(key)} role="tab" selected={key === chosen} />
      ))}
    </ChipRow>
  );
}
