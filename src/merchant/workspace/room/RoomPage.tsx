import { type ComponentRef, type ReactNode, useRef, useState } from 'react';
import { doneButUnread } from '#/core/requests/apiError';
import { Button } from '#/ui/Button';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';
import { toolPage } from '../../toolPage';

/** What a press has opened, and how far down the page it stands. */
export type Opened = { label: string; top: number };

type Props = { error: string; done?: string; opened?: Opened; children: ReactNode };

/**
 * A tool of the dining room. What became of a press stays in sight, since the buttons stand far down, and so
 * does the way to what it has opened below.
 */
export function RoomPage({ error, done = '', opened, children }: Props) {
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  const [height, setHeight] = useState(0);
  const [scrolled, setScrolled] = useState(0);
  const isBelow = opened !== undefined && height > 0 && opened.top + formHead > scrolled + height;
  const leadsTo = isBelow ? opened : undefined;

  return (
    <View style={styles.screen}>
      <ScrollView
        contentContainerStyle={toolPage}
        keyboardShouldPersistTaps="handled"
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y)}
        ref={page}
        scrollEventThrottle={100}
      >
        {children}
      </ScrollView>
      {error || done || leadsTo ? (
        <View style={styles.foot}>
          <Notice kind={error === doneButUnread ? 'info' : 'error'} message={error} />
          <Notice kind="good" message={done} />
          {leadsTo ? (
            <Button message={leadsTo.label} onPress={() => page.current?.scrollTo({ y: leadsTo.top })} />
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/** A form of which this much is in sight has been found. */
const formHead = 64;

const styles = StyleSheet.create({
  screen: { flex: 1 },
  foot: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
});
