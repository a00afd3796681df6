import Svg, { Path } from 'react-native-svg';
import { iconPaths } from './iconPaths';
import { StyleSheet, useNativeForeground } from './kit';
import { unspoken } from './unspoken';

type Props = { name: string; color: string; size?: number };

const drawings: ReadonlyMap<string, string> = new Map(Object.entries(iconPaths));

/** An icon says nothing by itself: the control that holds it carries the label. */
export function ShellIcon({ name, color, size = 22 }: Props) {
  const ink = useNativeForeground(color);
  const path = drawings.get(name) ?? iconPaths.Altro;
  return (
    <Svg {...unspoken} height={size} style={styles.icon} viewBox="0 0 24 24" width={size}>
      {name === 'WhatsApp' ? (
        <Path d={path} fill={ink} />
      ) : (
        <Path
          d={path}
          fill="none"
          stroke={ink}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeWidth={1.7}
        />
      )}
    </Svg>
  );
}

// No path leaves its grid, and a browser that needn't look for that scrolls a long list with icons more smoothly.
const styles = StyleSheet.create({ icon: { overflow: 'visible' } });
