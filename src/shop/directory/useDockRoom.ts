import { useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

const dockHeight = 65;
/** What must show of the stores above the dock: their covers. */
const leastOfStores = 120;

/**
 * Whether the dock leaves room for stores. On a low screen it does once the page is scrolled down to them; on any
 * other it always does.
 */
export function useDockRoom() {
  const [pageHeight, setPageHeight] = useState(0);
  const [storesTop, setStoresTop] = useState(0);
  const [isDown, setDown] = useState(false);
  const missing = storesTop + leastOfStores + dockHeight - pageHeight;
  return {
    hasRoom: pageHeight === 0 || missing <= 0 || isDown,
    onPageLayout: ({ nativeEvent }: LayoutChangeEvent) => setPageHeight(nativeEvent.layout.height),
    onBarLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => setStoresTop(layout.y + layout.height),
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setDown(nativeEvent.contentOffset.y >= missing),
  };
}
