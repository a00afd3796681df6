import type { ViewStyle } from 'react-native';

/** The style that a long page scrolls best in. A phone needs none: it lays out only what has changed. */
export const scroller: ViewStyle | undefined = undefined;
