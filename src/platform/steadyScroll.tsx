import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { type NativeScrollEvent, ScrollView, type StyleProp, type ViewStyle } from 'react-native';

/** How far it has scrolled, how much of its content it shows, and how long that is. */
export type ScrollPlace = { offset: number; height: number; length: number };

export type SteadyScrollHandle = { toEnd(): void; to(offset: number, animated: boolean): void };

export type SteadyScrollProps = {
  /**
   * The first of these children that shows, counted from here on, keeps its place on the screen whatever changes
   * above it. It must not be taken away by the same change.
   */
  steadyFrom: number;
  /** A finger begins to move it. */
  onDrag(): void;
  /** It has come to rest after that. */
  onRest(place: ScrollPlace): void;
  onScroll(place: ScrollPlace): void;
  /** It became higher or lower, or its content did. */
  onSize(): void;
  style: StyleProp<ViewStyle>;
  contentStyle: ViewStyle;
  handle: Ref<SteadyScrollHandle>;
  children: ReactNode;
};

export function SteadyScroll(props: SteadyScrollProps) {
  const { steadyFrom, onDrag, onRest, onScroll, onSize, style, contentStyle, handle, children } = props;
  const scroller = useRef<ScrollView>(null);
  useImperativeHandle(handle, () => ({
    toEnd: () => scroller.current?.scrollToEnd({ animated: false }),
    to: (y, animated) => scroller.current?.scrollTo({ animated, y }),
  }));
  return (
    <ScrollView
      contentContainerStyle={contentStyle}
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={{ minIndexForVisible: steadyFrom }}
      onContentSizeChange={onSize}
      onLayout={onSize}
      onMomentumScrollEnd={({ nativeEvent }) => onRest(placeIn(nativeEvent))}
      onScroll={({ nativeEvent }) => onScroll(placeIn(nativeEvent))}
      onScrollBeginDrag={onDrag}
      onScrollEndDrag={({ nativeEvent }) => onRest(placeIn(nativeEvent))}
      ref={scroller}
      // With a longer one the phone leaves out the last place too.
      scrollEventThrottle={16}
      style={style}
    >
      {children}
    </ScrollView>
  );
}

const placeIn = ({ contentOffset, layoutMeasurement, contentSize }: NativeScrollEvent): ScrollPlace => ({
  offset: contentOffset.y,
  height: layoutMeasurement.height,
  length: contentSize.height,
});
