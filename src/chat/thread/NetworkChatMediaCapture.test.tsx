import { act, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { AppState } from 'react-native';
import { askForCamera } from '#/platform/camera';
import { deletePicture, encodeJpeg, pickPicture, takePicture } from '#/platform/pictures';
import { askForMicrophone, prepareRecording, type RecordedFile } from '#/platform/recorder';
import { press, settled } from '#dev/testing/screen';
import { captureNotices } from './capture';
import { type MediaCapture, NetworkChatMediaCapture } from './NetworkChatMediaCapture';

jest.mock('#/platform/camera', () => ({ askForCamera: jest.fn() }));
jest.mock('#/platform/pictures');
jest.mock('#/platform/recorder', () => ({ askForMicrophone: jest.fn(), prepareRecording: jest.fn() }));

const onMedia = jest.fn();
const onDropped = jest.fn();
const onNotice = jest.fn();
const onRecordingChange = jest.fn();
const capture = createRef<MediaCapture>();
const file = { size: 9000, base64: async () => 'AAAA', delete: jest.fn() };
const end = jest.fn<Promise<RecordedFile | null>, []>();
let length = 0;

const shown = (disabled = false, blocked = false) => (
  <NetworkChatMediaCapture
    blocked={blocked}
    disabled={disabled}
    ref={capture}
    {...{ onDropped, onMedia, onNotice, onRecordingChange }}
  />
);

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  length = 0;
  end.mockResolvedValue(file);
  jest.mocked(askForMicrophone).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(prepareRecording).mockResolvedValue({ begin: () => {}, length: () => length, end });
  render(shown());
});

async function record(milliseconds: number) {
  await act(async () => capture.current?.startRecording());
  expect(onRecordingChange).toHaveBeenLastCalledWith(true);
  jest.setSystemTime(Date.now() + milliseconds);
}
const finish = () => act(async () => capture.current?.finishRecording());

test.each([
  ['61.5 seconds', 61_500, 9000, 60, ''],
  ['0.9 seconds', 900, 9000, undefined, captureNotices.short],
  ['62 seconds', 62_000, 9000, undefined, captureNotices.voice],
  ['too many bytes', 5000, 512_001, undefined, captureNotices.voice],
])('a voice note of %s', async (_, milliseconds, size, durationSeconds, notice) => {
  end.mockResolvedValue({ ...file, size });
  await record(milliseconds);
  await finish();
  const sent = { mediaType: 'audio', base64: 'AAAA', durationSeconds };
  expect(onMedia.mock.calls).toEqual(durationSeconds ? [[sent]] : []);
  expect(onNotice).toHaveBeenLastCalledWith(notice);
  expect(file.delete).toHaveBeenCalledTimes(1);
  expect(onRecordingChange).toHaveBeenLastCalledWith(false);
});

test('a voice note ends by itself after a minute', async () => {
  await record(60_000);
  length = 60_000;
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(onMedia).toHaveBeenCalledTimes(1);
});

test('a voice note is dropped without a word when the app leaves the screen, or the capture closes', async () => {
  const leave = jest.mocked(AppState.addEventListener).mock.calls.at(-1)?.[1];
  await record(5000);
  await act(async () => leave?.('background'));
  await record(5000);
  screen.unmount();
  await settled();
  expect(file.delete).toHaveBeenCalledTimes(2);
  expect(onMedia).not.toHaveBeenCalled();
  expect(onNotice.mock.calls.flat().join('')).toBe('');
});

test('a photo is sent as small as it must be, and leaves no file behind', async () => {
  const picked = { uri: 'file:///picked', width: 4000, height: 3000 };
  jest.mocked(pickPicture).mockResolvedValueOnce(picked);
  jest.mocked(encodeJpeg).mockImplementation(async (_, { quality }) => ({
    ...picked,
    uri: `file:///${quality}`,
    base64: 'x'.repeat(quality > 0.6 ? 682_669 : 8),
  }));
  await press('Foto dalla galleria');
  expect(onMedia).toHaveBeenCalledWith({ mediaType: 'image', base64: 'xxxxxxxx', durationSeconds: null });
  expect(jest.mocked(deletePicture).mock.calls.flat()).toEqual([
    'file:///0.65',
    'file:///0.5',
    'file:///picked',
  ]);
  expect(askForCamera).not.toHaveBeenCalled();
});

/** A text is sent while a photo is made smaller. */
async function photoBehindText() {
  const picked = { uri: 'file:///picked', width: 400, height: 300 };
  jest.mocked(pickPicture).mockResolvedValueOnce(picked);
  let makeSmaller = () => {};
  jest
    .mocked(encodeJpeg)
    .mockImplementation(
      () => new Promise((done) => (makeSmaller = () => done({ ...picked, base64: 'AAAA' }))),
    );
  await press('Foto dalla galleria');
  screen.rerender(shown(true));
  await act(async () => makeSmaller());
  expect(onMedia).not.toHaveBeenCalled();
}

test('a photo waits for a text that was sent while it was made smaller', async () => {
  await photoBehindText();
  screen.rerender(shown());
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(onMedia).toHaveBeenCalledTimes(1);
  expect(onDropped).not.toHaveBeenCalled();
});

test('a photo that still waits is told of when its conversation is left', async () => {
  await photoBehindText();
  screen.unmount();
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(onDropped).toHaveBeenCalledTimes(1);
  expect(onMedia).not.toHaveBeenCalled();
});

test('a photo waits no longer where the contact was blocked', async () => {
  await photoBehindText();
  screen.rerender(shown(true, true));
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(onMedia).toHaveBeenCalledTimes(1);
});

test('without its permission the camera stays closed, and says why', async () => {
  jest.mocked(askForCamera).mockResolvedValue({ granted: false, canAskAgain: true });
  await press('Scatta una foto');
  expect(takePicture).not.toHaveBeenCalled();
  expect(onNotice).toHaveBeenLastCalledWith(captureNotices.camera);
});
