import { render } from '@testing-library/react-native';
import { createElement } from 'react';
import { Alert } from '#/platform/alert';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { DrawingErrorRecorder, installFatalErrorRecorder, showLastFatalError } from './fatalError';

const stored = jest.mocked(storage);

type Handler = (error: unknown, fatal?: boolean) => void;
let handler: Handler;
const previous = jest.fn();

beforeEach(() => {
  previous.mockReset();
  Object.assign(globalThis, {
    ErrorUtils: { getGlobalHandler: () => previous, setGlobalHandler: (next: Handler) => (handler = next) },
  });
  installFatalErrorRecorder();
});

const withStack = (message: string, stack?: string) => Object.assign(new Error(message), { stack });

function Broken(): null {
  throw withStack('broken');
}

test.each([
  ['white space is folded', withStack('two  words', 'first\n    second'), 'two words first second'],
  ['no stack', withStack('alone'), 'alone '],
  ['a thrown text', 'plain', 'plain '],
  ['a thrown null', null, 'null '],
  ['a long message', withStack('x'.repeat(1000)), 'x'.repeat(700)],
])('keeps %s', (_name, error, text) => {
  handler(error, true);
  const record = keystore.get('zefo.last-fatal-error');
  expect(record).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d /);
  expect(record?.slice(20)).toBe(text);
  expect(previous).toHaveBeenCalledWith(error, true);
});

test('keeps an error while drawing, and lets it end the app', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const app = createElement(DrawingErrorRecorder, null, createElement(Broken));
  expect(() => render(app)).toThrow('broken');
  expect(keystore.get('zefo.last-fatal-error')).toContain(' broken ');
});

test('hands the error on when it can’t be stored', () => {
  stored.setItemSync.mockImplementation(() => {
    throw new Error('full');
  });
  handler('x', false);
  expect(previous).toHaveBeenCalledWith('x', false);
});

test('shows a kept error once, and not at all while it can’t be deleted', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  keystore.set('zefo.last-fatal-error', 'when what');
  stored.deleteItem.mockRejectedValueOnce(new Error('locked'));
  await showLastFatalError();
  expect(alert).not.toHaveBeenCalled();
  await showLastFatalError();
  await showLastFatalError();
  expect(alert).toHaveBeenCalledTimes(1);
  expect(alert).toHaveBeenCalledWith(
    'L’app si era chiusa per un errore',
    'Mandami questo testo:\n\nwhen what',
  );
});
