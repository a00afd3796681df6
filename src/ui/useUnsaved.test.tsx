import { act, render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { showToast } from '#/platform/toast';
import { TextInput } from './kit';
import { Back, backTable } from './NativeBack';
import { useUnsaved } from './useUnsaved';

jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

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
