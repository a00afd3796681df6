import { act, render, screen } from '@testing-library/react-native';
import { AppState, Text } from '#/ui/kit';
import { Shell } from '../shell/Shell';
import { ConnectedShell } from './ConnectedShell';

jest.mock('#/platform/identity', () => ({ useIdentity: () => ({ subject: null, loading: false }) }));
jest.mock('#/platform/notifications');
jest.mock('../shell/Shell', () => ({ Shell: jest.fn() }));

test('in the background a cover lies over the shell, which stays laid out', () => {
  let change = (_state: string) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    change = listener as typeof change;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const turn = (state: 'active' | 'background') =>
    act(() => {
      AppState.currentState = state;
      change(state);
    });
  jest.mocked(Shell).mockReturnValue(<Text>Il carrello</Text>);
  AppState.currentState = 'active';
  render(<ConnectedShell />);
  expect(screen.queryByLabelText('ZEFO')).toBeNull();
  turn('background');
  screen.getByLabelText('ZEFO');
  screen.getByText('Il carrello', { includeHiddenElements: false });
  turn('active');
  expect(screen.queryByLabelText('ZEFO')).toBeNull();
});
