import { render, screen } from '@testing-library/react-native';
import { Text } from '#/ui/kit';
import { GradualList } from './GradualList';

test('a long list begins at once, and is drawn to its end', async () => {
  const items = Array.from({ length: 40 }, (_, index) => `Avviso ${index}`);
  render(<GradualList items={items}>{(item) => <Text key={item}>{item}</Text>}</GradualList>);
  expect(screen.getByText('Avviso 0')).toBeTruthy();
  expect(screen.queryByText('Avviso 39')).toBeNull();
  await screen.findByText('Avviso 39');
  expect(screen.getAllByText(/^Avviso/).map(({ props }) => props.children)).toEqual(items);
});
