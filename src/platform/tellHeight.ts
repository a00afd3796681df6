import type { LayoutChangeEvent } from 'react-native';

/** For a view: `tell` hears its height, at first and whenever it is another. */
export const tellHeight = (tell: (height: number) => void) => ({
  onLayout: ({ nativeEvent }: LayoutChangeEvent) => tell(nativeEvent.layout.height),
});
