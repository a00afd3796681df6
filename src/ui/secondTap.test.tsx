/*
 * Pins down when a press is dropped because it was probably meant for what stood there before.
 * Each test presses at a chosen height, lets fake time pass, changes what is shown and presses
 * again. Whether the second press counts depends on the place, on what the control says and on how
 * long that has been there to read. The gaps are chosen on both sides of the limits, so changing
 * those limits can break these tests.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Button } from './Button';
import { Pressable, TextInput, View } from './kit';
import { SwitchRow } from './SwitchRow';
import { noteTyping } from './secondTap';

beforeEach(() => {
  jest.useFakeTimers();
  // What one test pressed is not for the next.
  noteTyping();
});
afterEach(() => jest.useRealTimers());

/**
 * Advancing inside act lets timers, promises and the renders they cause finish before the next
 * press.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/** A finger on whatever stands there under this name, at this height of the screen. */
function tap(name: string, pageY = 400) {
  // The sideways position is fixed, so two taps differ in place by pageY alone. The time comes
  // from the same fake clock that pass moves.
  fireEvent.press(screen.getByLabelText(name), {
    nativeEvent: { pageX: 200, pageY, timestamp: performance.now() },
  });
}

/** Each press is told, and may bring something else. */
function Steps({ onPress }: { onPress(what: string): void }) {
  // Both states change what a control says or which controls exist, which gives the second tap
  // something new to land on.
  const [isSent, setSent] = useState(false);
  const [isOn, setOn] = useState(false);
  return (
    <>
      <Button message="Aggiungi" onPress={() => onPress('more')} />
      <Button
        message={isSent ? 'Registra' : 'Invia'}
        onPress={() => {
          // Reported before the state changes, so it names what the button said when it was
          // pressed.
          onPress(isSent ? 'record' : 'send');
          setSent(true);
        }}
      />
      <SwitchRow
        disabled={false}
        label="Storie"
        on={isOn}
        onPress={() => {
          onPress(isOn ? 'off' : 'on');
          setOn(!isOn);
        }}
        spoken="Storie"
      />
      {isSent ? <Button message="Conferma" onPress={() => onPress('confirm')} /> : null}
    </>
  );
}

/** What was heard of some presses, with the time before each, a while after the screen came up. */
async function heard(...presses: [name: string, ms: number, pageY?: number][]) {
  const onPress = jest.fn();
  render(<Steps onPress={onPress} />);
  // Long enough for the first press not to be judged as one on something that has just appeared.
  await pass(2_000);
  for (const [name, ms, pageY] of presses) {
    // The wait comes before its own press: ['Registra', 150] is a tap 150 ms after the one before
    // it.
    await pass(ms);
    tap(name, pageY);
  }
  return onPress.mock.calls.flat();
}

// Each name completes 'a second tap on'. The same button counts again after 90 ms, while a changed
// label is dropped after 150 and 600 ms and counts after 750. A switch that has turned is dropped
// after 150 ms but counts after 400. Another button is dropped after 150 ms at the same height,
// yet counts after 90 ms when it is 50 points lower.
test.each<[string, Parameters<typeof heard>, string[]]>([
  [
    'the same button',
    [
      ['Aggiungi', 0],
      ['Aggiungi', 90],
      ['Aggiungi', 90],
    ],
    ['more', 'more', 'more'],
  ],
  [
    'one that says something else by now',
    [
      ['Invia', 0],
      ['Registra', 150],
    ],
    ['send'],
  ],
  [
    'one that has come there',
    [
      ['Invia', 0],
      ['Conferma', 150],
    ],
    ['send'],
  ],
  [
    'one that has moved there',
    [
      ['Aggiungi', 0],
      ['Invia', 150],
    ],
    ['more'],
  ],
  [
    'a switch that is on by now',
    [
      ['Storie', 0],
      ['Storie', 150],
    ],
    ['on'],
  ],
  [
    'another one elsewhere',
    [
      ['Aggiungi', 0],
      ['Invia', 90, 450],
    ],
    ['more', 'send'],
  ],
  [
    'a switch that was seen to be on',
    [
      ['Storie', 0],
      ['Storie', 400],
    ],
    ['on', 'off'],
  ],
  [
    'another one, slowly',
    [
      ['Invia', 0],
      ['Registra', 600],
    ],
    ['send'],
  ],
  [
    'another one that was seen',
    [
      ['Invia', 0],
      ['Registra', 750],
    ],
    ['send', 'record'],
  ],
])('a second tap on %s', async (_, presses, expected) => {
  expect(await heard(...presses)).toEqual(expected);
});

test('nobody can have meant what came there a moment ago, however long they waited for it', async () => {
  const onPress = jest.fn();
  const { rerender } = render(<Button message="Approva Luca" onPress={onPress} />);
  await pass(2_000);
  tap('Approva Luca');
  await pass(2_000);
  // The new name arrives 2 seconds after the first tap, so that tap alone would no longer hold
  // anything back. At 200 ms after the change the press is dropped, at 400 ms it counts.
  rerender(<Button message="Approva Emma" onPress={onPress} />);
  await pass(200);
  tap('Approva Emma');
  expect(onPress).toHaveBeenCalledTimes(1);
  await pass(200);
  tap('Approva Emma');
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('what a button does next was read while it rested, and is pressed as soon as it lights up', async () => {
  const onPress = jest.fn();
  const order = (message: string, disabled: boolean) => (
    <Button disabled={disabled} message={message} onPress={onPress} />
  );
  const { rerender } = render(order('Conferma', false));
  await pass(2_000);
  tap('Conferma');
  rerender(order('Conferma', true));
  await pass(200);
  // The new label appears while the button is disabled and can be read for 1000 ms. It is pressed
  // 160 ms after lighting up, 1160 ms after the label came, and that counts.
  rerender(order('In Preparazione', true));
  await pass(1_000);
  rerender(order('In Preparazione', false));
  await pass(160);
  tap('In Preparazione');
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('whoever waited long for an answer doesn’t press the row that it brings under the finger', async () => {
  const onPress = jest.fn();
  const rows = (names: string[], disabled: boolean) => (
    <View>
      {names.map((name) => (
        <Button disabled={disabled} key={name} message={name} onPress={onPress} />
      ))}
    </View>
  );
  const { rerender } = render(rows(['Approva Luca', 'Approva Emma'], false));
  await pass(2_000);
  tap('Approva Luca');
  rerender(rows(['Approva Luca', 'Approva Emma'], true));
  await pass(2_000);
  // With Luca's row gone, Emma's moves into first place, and both taps use the same height. Its
  // label is old, but it has come under the finger and lit up just 200 ms before, so the tap is
  // dropped.
  rerender(rows(['Approva Emma'], false));
  await pass(200);
  tap('Approva Emma');
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('a clock that is put back makes no press a second tap', async () => {
  const onPress = jest.fn();
  render(<Button message="Aggiungi" onPress={onPress} />);
  await pass(2_000);
  // The wall clock goes back one hour, to before the button was shown and before anything was
  // pressed. Both presses must still count, which they would not if a negative gap were taken for
  // a short one.
  jest.setSystemTime(Date.now() - 3_600_000);
  for (let presses = 1; presses <= 2; presses++) {
    tap('Aggiungi');
    expect(onPress).toHaveBeenCalledTimes(presses);
    await pass(2_000);
  }
});

test('who knows the way presses the same step of the next page at once', async () => {
  const onPress = jest.fn();
  const page = (number: number) => (
    <View>
      <Button key={number} message="Avanti" onPress={onPress} />
    </View>
  );
  const { rerender } = render(page(1));
  await pass(2_000);
  tap('Avanti');
  rerender(page(2));
  await pass(150);
  tap('Avanti');
  expect(onPress).toHaveBeenCalledTimes(1);
  await pass(150);
  tap('Avanti');
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('what was sent is not sent again by whoever was waiting for the answer', async () => {
  const onPress = jest.fn();
  const form = (busy: boolean) => <Button busy={busy} message="Richiedi" onPress={onPress} />;
  const { rerender } = render(form(false));
  await pass(2_000);
  tap('Richiedi');
  rerender(form(true));
  // The answer takes 700 ms and the button has been ready for 100 when it is tapped, 800 ms after
  // the first press: that is dropped. A tap 1100 ms after it became ready counts.
  await pass(700);
  rerender(form(false));
  await pass(100);
  tap('Richiedi');
  expect(onPress).toHaveBeenCalledTimes(1);
  await pass(1_000);
  tap('Richiedi');
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('whoever has typed a code presses the button that waited for it as soon as they like', async () => {
  const onPress = jest.fn();
  const form = (message: string, code: string) => (
    <>
      <TextInput accessibilityLabel="Codice" value={code} />
      <Button disabled={message === 'Verifica' && code === ''} message={message} onPress={onPress} />
    </>
  );
  const { rerender } = render(form('Invia codice', ''));
  await pass(2_000);
  tap('Invia codice');
  rerender(form('Verifica', ''));
  await pass(5_000);
  // Typing lies between the two presses, so the finger has been elsewhere. The button may then be
  // pressed 100 ms after it lights up, at the same height as the one before.
  fireEvent.changeText(screen.getByLabelText('Codice'), '123456');
  rerender(form('Verifica', '123456'));
  await pass(100);
  tap('Verifica');
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('a key or a screen reader presses no point of the screen', () => {
  const onPress = jest.fn();
  render(
    <>
      <Pressable accessibilityLabel="one" onPress={onPress} />
      <Pressable accessibilityLabel="two" onPress={onPress} />
    </>,
  );
  // A key press reports the point 0, 0 for whatever it activates, and the second event carries no
  // point at all. Neither may be compared by place, or 'two' would be dropped as a second tap on
  // 'one'.
  const key = { pageX: 0, pageY: 0, detail: 0, timeStamp: 1 };
  for (const nativeEvent of [key, {}]) {
    for (const name of ['one', 'two']) fireEvent.press(screen.getByLabelText(name), { nativeEvent });
  }
  // Two kinds of event on two controls make four presses, with no time passing between them.
  expect(onPress).toHaveBeenCalledTimes(4);
});
