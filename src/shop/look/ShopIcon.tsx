import Svg, { Path } from 'react-native-svg';
import { useNativeForeground } from '#/ui/kit';
import { unspoken } from '#/ui/unspoken';
import { shopColors } from './shopColors';
import { type ShopIconName, shopIconPaths } from './shopIconPaths';

type Props = { name: ShopIconName; color?: string; size?: number };

/** One of the shop's icons, in exactly this colour under either theme; an unknown name draws a parcel. */
export function ShopIcon({ name, color = shopColors.text, size = 22 }: Props) {
  return (
    <Svg {...unspoken} height={size} viewBox="0 0 24 24" width={size}>
      <Path
        d={Object.hasOwn(shopIconPaths, name) ? shopIconPaths[name] : shopIconPaths.box}
        fill="none"
        stroke={color}
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeWidth={1.8}
      />
    </Svg>
  );
}

/** The same in the colour that a text in its place has: light on dark, dark on light. */
export function InkIcon({ color = shopColors.text, ...icon }: Props) {
  return <ShopIcon {...icon} color={useNativeForeground(color)} />;
}
