import { act, render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { showToast } from '#/platform/toast';
import { pause } from '#dev/testing/screen';
import { TextInput } from './kit';
import { Back, backTable } from './NativeBack';
import { SectionHead } from './SectionHead';
import { useUnsaved } from './useUnsaved';

jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));
beforeEach(() => jest.clearAllMocks());

function Form() {
  const [name, setName] = useState('');
  useUnsaved({ name }, 30);
  return <TextInput accessibilityLabel="Nome" onChangeText={setName} value={name} />;
}

test('the back key leaves what was written at its second press, and what is empty at once', async () => {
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
  expect(staysOpen()).toBe(true);
  expect(showToast).toHaveBeenCalledTimes(1);
  expect(staysOpen()).toBe(false);
  await userEvent.type(screen.getByLabelText('Nome'), ' bianca');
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
