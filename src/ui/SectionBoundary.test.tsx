import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from './kit';
import { SectionBoundary } from './SectionBoundary';

let failure: unknown;

function Section() {
  if (failure !== undefined) throw failure;
  return <Text>Sezione intera</Text>;
}

test.each([
  [new Error('x'.repeat(161)), 'x'.repeat(160)],
  ['testo', 'testo'],
  [new Error(''), 'errore sconosciuto'],
])('a section that fails shows a notice, and comes back (%#)', (thrown, detail) => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const onClose = jest.fn(() => {
    failure = undefined;
  });
  failure = thrown;
  render(
    <>
      <Text>Il resto</Text>
      <SectionBoundary label="Il mio profilo" onClose={onClose}>
        <Section />
      </SectionBoundary>
    </>,
  );
  screen.getByText('Il resto');
  screen.getByText('Il mio profilo');
  screen.getByText(detail);
  fireEvent.press(screen.getByText('‹ Indietro'));
  expect(onClose).toHaveBeenCalledTimes(1);
  screen.getByText('Sezione intera');
});
