/*
 * Checks the cover that hides the app's content in the background. Shell is replaced by a text and
 * an open sheet, and the app's state is changed by calling the captured AppState listeners by
 * hand.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AppState, Text } from '#/ui/kit';
import { Sheet } from '#/ui/Sheet';
import { Shell } from '../shell/Shell';
import { ConnectedShell } from './ConnectedShell';

jest.mock('#/platform/identity', () => ({ useIdentity: () => ({ subject: null, loading: false }) }));
jest.mock('#/platform/notifications');
jest.mock('../shell/Shell', () => ({ Shell: jest.fn() }));

test('in the background a cover lies over the shell, which stays laid out, and over what is open in a window', () => {
  const listeners: ((state: string) => void)[] = [];
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    listeners.push(listener as (state: string) => void);
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const turn = (state: 'active' | 'background') =>
    act(() => {
      // Set before the listeners run, so code that reads the property agrees with the event it
      // receives.
      AppState.currentState = state;
      for (const change of listeners) change(state);
    });
  jest.mocked(Shell).mockReturnValue(
    <>
      <Text>Il carrello</Text>
      <Sheet onClose={() => {}}>
        <Text>Un messaggio</Text>
      </Sheet>
    </>,
  );
  AppState.currentState = 'active';
  render(<ConnectedShell />);
  expect(screen.queryByLabelText('ZEFO')).toBeNull();
  turn('background');
  // One cover for the shell and one for the sheet, whose window lies above it.
  expect(screen.getAllByLabelText('ZEFO')).toHaveLength(2);
  // Leaving out hidden elements makes this throw if the shell were hidden instead of covered.
  screen.getByText('Il carrello', { includeHiddenElements: false });
  turn('active');
  expect(screen.queryByLabelText('ZEFO')).toBeNull();
});
