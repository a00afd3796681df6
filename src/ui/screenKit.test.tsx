/*
 * Exercises the windows and the reading view as a user meets them: by back button, by tap and by
 * what stands on the screen. Small components stand in for real pages and report what was closed,
 * so the order can be compared. The reading test goes through its states by queueing answers for
 * one mocked read.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { Button } from './Button';
import { Dialog } from './Dialog';
import { FullPage } from './FullPage';
import { Modal, Text } from './kit';
import { useNativeBack } from './NativeBack';
import { ReadingView } from './ReadingView';
import { Sheet } from './Sheet';

/** As the phone does it: the window on top gets the button. */
const pressBack = () => act(async () => screen.UNSAFE_getAllByType(Modal).at(-1)?.props.onRequestClose());

const press = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

type Closing = (what: string) => void;

/**
 * Draws nothing and only listens for the back button while open. Closing it ends the listening, so
 * the next press goes on to the window around it.
 */
function Search({ onClose }: { onClose: Closing }) {
  const [open, setOpen] = useState(true);
  useNativeBack(
    open,
    () => {
      onClose('search');
      setOpen(false);
    },
    10,
  );
  return null;
}

function Page({ onClose }: { onClose: Closing }) {
  const [open, setOpen] = useState(true);
  function close() {
    onClose('sheet');
    setOpen(false);
  }
  // The sheet is nested in the page, which makes it the last Modal in the tree and the one
  // pressBack reaches first.
  return (
    <FullPage onClose={() => onClose('page')}>
      <Sheet onClose={close} visible={open}>
        <Search onClose={onClose} />
      </Sheet>
    </FullPage>
  );
}

test('the back button closes what is open inside a window, then the window, and nothing below it', async () => {
  const closed: string[] = [];
  render(<Page onClose={(what) => closed.push(what)} />);
  // The first press is taken by the search inside the sheet, the second closes the sheet, and the
  // third reaches the page.
  await pressBack();
  await pressBack();
  await pressBack();
  expect(closed).toEqual(['search', 'sheet', 'page']);
});

test('a tap beside a sheet closes it', async () => {
  const close = jest.fn();
  render(
    <Sheet onClose={close}>
      <Text>Orari</Text>
    </Sheet>,
  );
  // The sheet was given no button by this test: the one named 'Chiudi' is its own area beside the
  // content.
  await press('Chiudi');
  expect(close).toHaveBeenCalledTimes(1);
});

test('a dialog shows its question while it is open, and no way beside it', () => {
  const question = (visible: boolean) => (
    <Dialog onClose={() => {}} title="Vuoi uscire?" visible={visible}>
      <Text>Le modifiche andranno perse.</Text>
    </Dialog>
  );
  render(question(true));
  screen.getByRole('header', { name: 'Vuoi uscire?' });
  expect(screen.queryByRole('button')).toBeNull();
  screen.rerender(question(false));
  expect(screen.queryByText('Vuoi uscire?')).toBeNull();
});

function Shifts({ read }: { read(): Promise<string[]> }) {
  const reading = useReading({ read });
  return (
    <>
      <ReadingView empty="Nessun turno" message={() => 'Turni non disponibili'} reading={reading}>
        {(shifts) => <Text>{shifts.join()}</Text>}
      </ReadingView>
      <Button message="Aggiorna" onPress={reading.read} />
    </>
  );
}

test('a reading shows that it waits, fails, has nothing and has something', async () => {
  // The lasting answer is a failure; answers queued with the Once variants are used up before it
  // applies again.
  const read = jest.fn().mockRejectedValue(new Error('offline'));
  render(<Shifts read={read} />);
  screen.getByLabelText('Caricamento');
  // An empty act lets the rejected promise settle and the view render.
  await act(async () => {});
  screen.getByText('Turni non disponibili');

  // 'Riprova' takes the empty list and the first 'Aggiorna' takes 'Mattina'. The second 'Aggiorna'
  // finds the queue empty and fails, and the failure is then shown together with the shifts read
  // before.
  read.mockResolvedValueOnce([]).mockResolvedValueOnce(['Mattina']);
  await press('Riprova');
  screen.getByText('Nessun turno');
  expect(screen.queryByText('Turni non disponibili')).toBeNull();
  await press('Aggiorna');
  screen.getByText('Mattina');
  await press('Aggiorna');
  screen.getByText('Turni non disponibili');
  screen.getByText('Mattina');
});
