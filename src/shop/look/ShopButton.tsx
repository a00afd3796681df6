import { Button, type ButtonLook } from '#/ui/Button';
import { InkIcon } from './ShopIcon';
import { shopColors, shopTones } from './shopColors';
import type { ShopIconName } from './shopIconPaths';

type Tone = 'outline' | 'red' | 'green' | 'blue';
type Props = {
  label: string;
  /** What a screen reader says of it, when the label leaves something out. */
  spoken?: string;
  onPress?(): void;
  disabled?: boolean;
  /** One of several choices: whether it is the one that holds. */
  selected?: boolean;
  tone?: Tone;
  icon?: ShopIconName;
  /** Four of these fit into one row. */
  small?: boolean;
};

export function ShopButton({ label, spoken = label, tone = 'outline', icon, ...props }: Props) {
  return (
    <Button
      {...props}
      accessibilityLabel={spoken}
      icon={icon && <InkIcon name={icon} />}
      kind={tone}
      look={shopLook}
      message={label}
    />
  );
}

const shopLook: ButtonLook<Tone> = {
  button: {
    alignItems: 'center',
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 8,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: 18,
  },
  text: { color: shopColors.text, flexShrink: 1, fontSize: 15, fontWeight: '700' },
  kinds: {
    outline: {},
    red: { button: { backgroundColor: shopColors.red, borderColor: 'transparent' } },
    green: { button: { backgroundColor: shopColors.green, borderColor: 'transparent' } },
    blue: { button: { backgroundColor: shopTones.blue, borderColor: 'transparent' } },
  },
  small: { button: { gap: 4, minHeight: 38, paddingHorizontal: 10 }, text: { fontSize: 14 } },
  pressed: 0.8,
  off: 0.45,
  lines: 1,
};
