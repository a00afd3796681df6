import type { ViewStyle } from 'react-native';

/** In a flexible box the browser would lay out the whole page again whenever some part of it changes. */
export const scroller = { display: 'block' } as unknown as ViewStyle;
