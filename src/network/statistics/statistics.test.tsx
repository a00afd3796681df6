import { render, screen } from '@testing-library/react-native';
import { sampleNetwork, samplePerson } from '#dev/testing/sampleNetwork';
import { careerQualification } from './career';
import { NetworkStatsPanel } from './NetworkStatsPanel';

const show = (changes: Parameters<typeof sampleNetwork>[0]) =>
  render(<NetworkStatsPanel data={sampleNetwork(changes)} />);

test('the network is counted as a whole and level by level', () => {
  const person = (id: string, status: 'active' | 'inactive') => samplePerson(id, 'me', { status });
  show({
    branchCount: '3907',
    matrix: [person('a', 'active'), person('b', 'inactive'), person('c', 'inactive')],
  });
  for (const value of ['3907', '1', '2']) expect(screen.getAllByText(value).length).toBeGreaterThan(0);
  screen.getByLabelText('Livello 1: 3 persone su 5 posizioni');
  screen.getByLabelText('Livello 5: 0 persone su 3125 posizioni');
});

test('the career tells what is missing for the next level', () => {
  show({ career: careerQualification(5, 10) });
  screen.getByLabelText('Livello raggiunto Cliente');
  screen.getByText('TU SEI QUI');
  const progress = screen.getByLabelText('Progresso verso Leader');
  expect(progress.props.accessibilityValue).toEqual({ min: 0, max: 100, now: 83 });
  screen.getByText('5/5');
  screen.getByText('Goal completato');
  screen.getByText('10/15');
  screen.getByText('Mancano 5');
  screen.getByText('Progresso 83%');
});

test('at the top there is no next level', () => {
  show({ career: careerQualification(5, 120) });
  expect(screen.queryByText('PROSSIMO GOAL')).toBeNull();
  expect(screen.queryByText(/^Progresso/)).toBeNull();
});
