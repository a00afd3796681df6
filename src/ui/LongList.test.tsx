import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable, Text } from './kit';
import { LongList, PageScroll } from './LongList';

function Fold({ id }: { id: string }) {
  const [open, setOpen] = useState(false);
  return (
    <Pressable accessibilityLabel={id} accessibilityState={{ expanded: open }} onPress={() => setOpen(!open)}>
      <Text>{id}</Text>
    </Pressable>
  );
}

const list = (ids: string) => (
  <PageScroll>
    <LongList items={[...ids].map((id) => ({ id }))} rowHeight={100}>
      {({ id }) => <Fold id={id} key={id} />}
    </LongList>
  </PageScroll>
);

test.each([
  ['one comes in above it', 'nabcdefgh'],
  ['one above it goes', 'bcdefgh'],
  ['one comes in among the others', 'abcndefgh'],
])('whoever reads an entry goes on reading when %s', (_case, then) => {
  render(list('abcdefgh'));
  for (const id of 'bfh') fireEvent.press(screen.getByLabelText(id));
  screen.rerender(list(then));
  for (const id of 'bfh') expect(screen.getByLabelText(id).props.accessibilityState.expanded).toBe(true);
});
