/*
 * Runs the scanner with its camera, pictures and phone settings mocked, and checks what reaches
 * onScan or the screen. The mocked camera draws nothing, so the tests speak for it by calling the
 * props it was last given. Picture searches are held open through promises that a test resolves
 * itself, which fixes the order in which camera, picture and closing come.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import * as camera from '#/platform/camera';
import { openPhoneSettings } from '#/platform/phoneSettings';
import { pickPicture, readQrCodes } from '#/platform/pictures';
import { CustomerQRScanner } from './CustomerQRScanner';

jest.mock('#/platform/pictures');
jest.mock('#/platform/phoneSettings');
jest.mock('#/platform/camera', () => ({
  cameraPermission: jest.fn(),
  askForCamera: jest.fn(),
  QrCamera: jest.fn(() => null),
}));

const permission = jest.mocked(camera.cameraPermission);
const codes = jest.mocked(readQrCodes);
const view = jest.mocked(camera.QrCamera);

const onScan = jest.fn();
const fromScreenshot = () => fireEvent.press(screen.getByText('Leggi il QR da uno screenshot'));

/** What the camera's view was last given. */
const inView = () => view.mock.lastCall?.[0] as camera.QrCameraProps;

// Clearing forgets calls but keeps the answers set by earlier tests, so the usual ones are set
// again here: camera granted, one picture picked.
beforeEach(() => {
  jest.clearAllMocks();
  AppState.currentState = 'active';
  permission.mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///qr.png', width: 400, height: 800 });
});

/**
 * The torch button appears only once the permission has been read as granted, so finding it means
 * the camera's view is there.
 */
async function open() {
  render(<CustomerQRScanner onClose={() => {}} onScan={onScan} />);
  await screen.findByText('Accendi luce');
}

test('hands over one text, whatever the camera goes on seeing', async () => {
  await open();
  // Both texts arrive in one act, before a render could take the camera away: the second must be
  // refused by the scan itself.
  act(() => {
    inView().onText(' tavolo 4\n');
    inView().onText('tavolo 5');
  });
  expect(onScan.mock.calls).toEqual([['tavolo 4']]);
});

test('the camera wins over a picture that is still being searched', async () => {
  await open();
  let found = (_: string[]) => {};
  codes.mockReturnValue(new Promise((resolve) => (found = resolve)));
  fromScreenshot();
  // The picture has to be in the middle of its search before the camera speaks, or the two would
  // not compete.
  await waitFor(() => expect(codes).toHaveBeenCalled());
  act(() => inView().onText('dalla fotocamera'));
  await act(async () => found(['dalla foto']));
  expect(onScan.mock.calls).toEqual([['dalla fotocamera']]);
});

test('nothing is handed over once the scanner has closed', async () => {
  await open();
  let found = (_: string[]) => {};
  codes.mockReturnValue(new Promise((resolve) => (found = resolve)));
  fromScreenshot();
  await waitFor(() => expect(codes).toHaveBeenCalled());
  screen.unmount();
  await act(async () => found(['troppo tardi']));
  expect(onScan).not.toHaveBeenCalled();
});

test('a picture without a code leaves a message in place of the camera, and another may follow', async () => {
  await open();
  // Three searches in turn: a blank text counts as no code, a rejection as an unreadable picture,
  // and of two codes the first is handed over.
  codes.mockResolvedValueOnce([' ']).mockRejectedValueOnce(new Error()).mockResolvedValueOnce(['a', 'b']);
  fromScreenshot();
  await screen.findByText(/^Nessun QR trovato/);
  expect(screen.queryByText('Accendi luce')).toBeNull();
  fromScreenshot();
  await screen.findByText(/^Impossibile leggere l’immagine/);
  fromScreenshot();
  await waitFor(() => expect(onScan.mock.calls).toEqual([['a']]));
});

test('asks for the camera, and leads to the settings once the system no longer asks', async () => {
  permission.mockResolvedValue({ granted: false, canAskAgain: true });
  // The refusal comes back with canAskAgain false, which turns the same button from asking into
  // opening the settings.
  jest.mocked(camera.askForCamera).mockResolvedValue({ granted: false, canAskAgain: false });
  render(<CustomerQRScanner onClose={() => {}} onScan={onScan} />);
  fireEvent.press(await screen.findByText('Consenti fotocamera'));
  fireEvent.press(await screen.findByText('Apri impostazioni'));
  expect(openPhoneSettings).toHaveBeenCalled();
});

test('the camera rests in the background, and the permission is read again on return', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  await open();
  const change = listen.mock.calls.at(-1)?.[1] as (state: AppStateStatus) => void;
  // Forgets the renders so far, so that one made after the change to the background would show.
  view.mockClear();
  act(() => change('background'));
  expect(view).not.toHaveBeenCalled();
  permission.mockResolvedValue({ granted: false, canAskAgain: false });
  await act(async () => change('active'));
  screen.getByText('Apri impostazioni');
});
