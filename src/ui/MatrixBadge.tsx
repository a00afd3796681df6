import Svg, { Path } from 'react-native-svg';
import { markColours, markPaths } from './markPaths';

/** The badge beside the product's name: the matrix, 5 wide and 5 deep. */
export function MatrixBadge({ size }: { size: number }) {
  return (
    <Svg height={size} viewBox="0 0 50 50" width={size}>
      <Path d={markPaths.rest} fill={markColours.letter} fillOpacity={0.4} />
      <Path d={markPaths.letter} fill={markColours.letter} />
      <Path d={markPaths.coin} fill={markColours.coin} />
    </Svg>
  );
}
