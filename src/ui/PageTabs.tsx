import { useState } from 'react';
import { StyleSheet, View } from './kit';
import { usePageTop } from './pageTop';
import { Tabs, type TabsProps } from './Tabs';

type Props<K extends string> = TabsProps<K> & {
  /** What the page shows under them: whenever it is another, they come to the top. */
  of: unknown;
};

/** The tabs of a page. Whoever looks through them isn't held up by the rest that the page takes for a second tap. */
export function PageTabs<K extends string>({ of: what, chosen, onChoose, ...tabs }: Props<K>) {
  const top = usePageTop(what);
  const [pressed, setPressed] = useState<K>();
  function choose(key: K) {
    setPressed(key);
    onChoose(key);
  }
  return (
    <View ref={top} style={pressed !== undefined && pressed === chosen && styles.awake}>
      <Tabs {...tabs} chosen={chosen} onChoose={choose} />
    </View>
  );
}

const styles = StyleSheet.create({
  /** Over what covers the page then. */
  awake: { zIndex: 2 },
});
