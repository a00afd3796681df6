import { act, render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { showToast } from '#/platform/toast';
import { pause } from '#dev/testing/screen';
import { TextInput } from './kit';
import { Back, backTable } from './NativeBack';
import { SectionHead } from './SectionHead';
import { Sheet } from './Sheet';
import { useUnsaved } from './useUnsaved';

jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));
beforeEach(() => jest.clearAllMocks());
afterEach(() => jest.useRealTimers());

function Form() {
  const [name, setName] = useState('');
  useUnsaved({ name }, 30);
  return <TextInput accessibilityLabel="Nome" onChangeText={setName} value={name} />;
}

test('the back key leaves what was written at its second press, and what is empty at once', async () => {
  jest.useFakeTimers();
  const back = backTable();
  function staysOpen() {
    let isTaken = false;
    act(() => {
      isTaken = back.press();
    });
    return isTaken;
  }
  render(
    <Back value={back}>
      <Form />
    </Back>,
  );
  expect(staysOpen()).toBe(false);
  await userEvent.type(screen.getByLabelText('Nome'), 'Diavola');
  for (const _ of ['first', 'second tap']) expect(staysOpen()).toBe(true);
  expect(showToast).toHaveBeenCalledTimes(1);
  act(() => jest.advanceTimersByTime(1_000));
  expect(staysOpen()).toBe(false);
  await userEvent.type(screen.getByLabelText('Nome'), ' bianca');
  expect(staysOpen()).toBe(true);
  act(() => jest.advanceTimersByTime(9_000));
  expect(staysOpen()).toBe(false);
  // They have stayed after all, and press again when nobody remembers the question.
  act(() => jest.advanceTimersByTime(2_000));
  expect(staysOpen()).toBe(true);
});

test('the arrow of their page asks once for all forms', async () => {
  const onClose = jest.fn();
  render(
    <Back value={backTable()}>
      <SectionHead onBack={onClose} title="Menu" />
      <Form />
      <Form />
    </Back>,
  );
  const pressArrow = () => userEvent.press(screen.getByRole('button', { name: 'Indietro' }));
  await pressArrow();
  expect(onClose).toHaveBeenCalledTimes(1);
  for (const field of screen.getAllByLabelText('Nome')) await userEvent.type(field, 'Diavola');
  for (const _ of ['first', 'second tap']) await pressArrow();
  expect([showToast, onClose].map((told) => jest.mocked(told).mock.calls.length)).toEqual([1, 1]);
  await pause();
  await pressArrow();
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('a window asks about what is written in it, whatever would take it along', async () => {
  const back = backTable();
  const onClose = jest.fn();
  render(
    <Back value={back}>
      <Sheet onClose={onClose} title="Recensione">
        <Form />
      </Sheet>
    </Back>,
  );
  const close = () => userEvent.press(screen.getByRole('button', { name: 'Chiudi' }));
  expect(back.ask()).toBe(false);
  await userEvent.type(screen.getByLabelText('Nome'), 'Diavola');
  await close();
  expect(onClose).not.toHaveBeenCalled();
  await userEvent.type(screen.getByLabelText('Nome'), ' bianca');
  act(() => expect(back.ask()).toBe(true));
  await pause();
  expect(back.ask()).toBe(false);
  await close();
  expect(onClose).toHaveBeenCalledTimes(1);
});
