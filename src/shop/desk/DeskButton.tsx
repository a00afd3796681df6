import { Button, type ButtonLook } from '#/ui/Button';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';

type Tone = 'outline' | 'green' | 'red' | 'blue';
type Props = {
  label: string;
  onPress(): void;
  disabled?: boolean;
  tone?: Tone;
  icon?: ShopIconName;
  small?: boolean;
};

/** A button for a busy counter: large enough for a hand that doesn't aim. */
export function DeskButton({ label, tone = 'outline', icon, ...props }: Props) {
  return (
    <Button
      {...props}
      icon={icon && <InkIcon name={icon} size={props.small ? 20 : 26} />}
      kind={tone}
      look={deskLook}
      message={label}
    />
  );
}

const deskLook: ButtonLook<Tone> = {
  button: {
    alignItems: 'center',
    borderRadius: 16,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    justifyContent: 'center',
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  text: { color: shopColors.text, flexShrink: 1, fontSize: 19, fontWeight: '800', textAlign: 'center' },
  kinds: {
    outline: { button: { borderColor: shopColors.border } },
    green: { button: { backgroundColor: shopColors.green, borderColor: 'transparent' } },
    red: { button: { backgroundColor: shopColors.red, borderColor: 'transparent' } },
    blue: { button: { backgroundColor: shopTones.blue, borderColor: 'transparent' } },
  },
  small: { button: { minHeight: 52, paddingHorizontal: 18 }, text: { fontSize: 16 } },
  pressed: 0.75,
  off: 0.45,
};
