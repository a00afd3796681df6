import type { ComponentProps } from 'react';
import { ScrollView, StyleSheet } from './kit';
import { space } from './theme';

type Props = Omit<ComponentProps<typeof ScrollView>, 'contentContainerStyle' | 'horizontal' | 'style'> & {
  gap?: number;
};

/** What stands side by side, however much it is: what has no room is seen to go on beyond the edge. */
export function SideRow({ gap = space.s, ...row }: Props) {
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...row}
      contentContainerStyle={[sideways.content, { gap }]}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={sideways.edges}
    />
  );
}

/** From edge to edge of the page or card, whose margin they all have. */
export const sideways = StyleSheet.create({
  edges: { flexGrow: 0, marginHorizontal: -space.l },
  content: { paddingHorizontal: space.l },
});
