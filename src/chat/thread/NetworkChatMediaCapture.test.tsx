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
const onNotice = jest.fn();
const onRecordingChange = jest.fn();
const capture = createRef<MediaCapture>();
const file = { size: 9000, base64: async () => 'AAAA', delete: jest.fn() };
const end = jest.fn<Promise<RecordedFile | null>, []>();
let length = 0;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  length = 0;
  end.mockResolvedValue(file);
  jest.mocked(askForMicrophone).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(prepareRecording).mockResolvedValue({ begin: () => {}, length: () => length, end });
  render(
    <NetworkChatMediaCapture disabled={false} ref={capture} {...{ onMedia, onNotice, onRecordingChange }} />,
  );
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

test('without its permission the camera stays closed, and says why', async () => {
  jest.mocked(askForCamera).mockResolvedValue({ granted: false, canAskAgain: true });
  await press('Scatta una foto');
  expect(takePicture).not.toHaveBeenCalled();
  expect(onNotice).toHaveBeenLastCalledWith(captureNotices.camera);
});
