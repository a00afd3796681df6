import { Chip, type ChipLook } from '#/ui/Chip';
import { shopColors } from './shopColors';

/** A label, or a name that is left as it is. */
type Props = ({ label: string; name?: never } | { label?: never; name: string }) & {
  selected: boolean;
  disabled?: boolean;
  onPress(): void;
};

/** One of several choices that stand side by side. */
export function ShopChip({ label, ...props }: Props) {
  return <Chip {...props} look={shopChipLook} message={label} />;
}

export const shopChipLook: ChipLook = {
  chip: {
    alignItems: 'center',
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 18,
    paddingVertical: 4,
  },
  text: { color: shopColors.text, fontSize: 14, fontWeight: '700' },
  chosen: {
    chip: { backgroundColor: shopColors.red, borderColor: shopColors.red },
    text: { color: '#fff' },
  },
  pressed: 0.8,
  off: 0.45,
  // A size's price stands at its end.
  lines: 0,
};
