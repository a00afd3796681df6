import { Chip } from '#/ui/Chip';
import { ChipRow } from '../ChipRow';

type Props = {
  /** The labels by their codes. */
  labels: Record<string, string>;
  chosen: string;
  disabled?: boolean;
  /** On as many lines as they take: all of them are in sight. */
  wrapped?: boolean;
  onChoose(code: string): void;
};

/** The codes that a conversation may have, side by side. */
export function CodeChips({ labels, chosen, disabled, wrapped, onChoose }: Props) {
  return (
    <ChipRow wrapped={wrapped}>
      {Object.entries(labels).map(([code, label]) => (
        <Chip
          disabled={disabled}
          key={code}
          message={label}
          onPress={() => {
            if (code !== chosen) onChoose(code);
          }}
          selected={code === chosen}
        />
      ))}
    </ChipRow>
  );
}
