import { type AccessibilityProps, Platform } from 'react-native';

/** For what says nothing by itself: a screen reader leaves it out. */
export const unspoken: AccessibilityProps = Platform.select({
  web: { 'aria-hidden': true },
  default: { accessibilityElementsHidden: true, importantForAccessibility: 'no-hide-descendants' },
});
