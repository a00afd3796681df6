import { act, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Dimensions, StyleSheet } from 'react-native';
import { keystore } from '#dev/testing/keystore';
import { AppPreferencesProvider } from './AppPreferences';
import { Image, Pressable, Text, TextInput, translateFixedPhrase, View } from './kit';
import { preferencesKey } from './preferences';

/** Shows the content under a stored theme and language. */
async function show(theme: 'light' | 'dark', language: string, content: ReactNode) {
  keystore.set(preferencesKey, JSON.stringify({ version: 1, theme, language }));
  render(<AppPreferencesProvider>{content}</AppPreferencesProvider>);
  await act(async () => {});
}

const styleOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

test('dark styles reach the platform as they were written', async () => {
  const style = { backgroundColor: '#111', color: '#fff' };
  await show('dark', 'it', <Text style={style}>ready</Text>);
  expect(screen.getByText('ready').props.style).toBe(style);
});

test('under the light theme text is dark, but stays white on a coloured surface', async () => {
  await show(
    'light',
    'it',
    <View style={{ backgroundColor: '#0b0f17' }} testID="ground">
      <Text style={{ color: '#fff' }}>ready</Text>
      <Pressable style={({ pressed }) => ({ backgroundColor: pressed ? '#111' : '#e11d48' })}>
        <Text>plain</Text>
        <Text style={{ color: '#fecaca' }}>own colour</Text>
      </Pressable>
      <View style={{ backgroundColor: 'rgba(0,0,0,0.5)' }}>
        <View>
          <Text>on shade</Text>
        </View>
      </View>
    </View>,
  );
  expect(StyleSheet.flatten(screen.getByTestId('ground').props.style).backgroundColor).toBe(
    'hsl(220, 18%, 97%)',
  );
  expect(styleOf('ready').color).toBe('#19202c');
  expect(styleOf('plain').color).toBe('#fff');
  expect(styleOf('own colour').color).toBe('#fecaca');
  expect(styleOf('on shade').color).toBe('#fff');
});

test('whatever does something shows a press, unless it draws its own answer', async () => {
  const style = { backgroundColor: '#111' };
  const pressed = { accessibilityRole: 'button', testOnly_pressed: true } as const;
  await show(
    'dark',
    'it',
    <>
      <Pressable {...pressed} onPress={() => {}} style={style} />
      <Pressable {...pressed} onPress={() => {}} style={() => style} />
      <Pressable {...pressed} style={style} />
    </>,
  );
  const shown = screen.getAllByRole('button').map(({ props }) => StyleSheet.flatten(props.style));
  expect(shown).toEqual([{ ...style, opacity: 0.75 }, style, style]);
});

test('texts, labels and placeholders are shown in the language in force', async () => {
  await show(
    'dark',
    'en',
    <>
      <Text>ready</Text>
      <Text message="Annulla">never shown</Text>
      <Text>
        {' Annulla '}
        {7}
      </Text>
      <TextInput accessibilityMessage="Annulla" placeholder="Annulla" />
      <TextInput accessibilityLabel="Annulla" placeholderMessage="Annulla" />
    </>,
  );
  expect(screen.getByText('Cancel')).toBeTruthy();
  expect(screen.getByText(' Cancel 7', { normalizer: (text) => text })).toBeTruthy();
  expect(screen.getByLabelText('Cancel').props.placeholder).toBe('Annulla');
  expect(screen.getByLabelText('Annulla').props.placeholder).toBe('Cancel');
});

test.each([
  [undefined, 1.1],
  [1.25, 1.1],
  [1, 1],
  [0, 1.1],
])('a font cap of %s becomes %d', async (asked, given) => {
  await show('dark', 'it', <Text maxFontSizeMultiplier={asked}>ready</Text>);
  expect(screen.getByText('ready').props.maxFontSizeMultiplier).toBe(given);
});

test('an alert is spoken as it comes, and no value is spoken that has gone', async () => {
  await show(
    'dark',
    'it',
    <>
      <Text accessibilityRole="alert">Non salvato</Text>
      <View accessibilityLabel="Chat" accessibilityValue={{ text: '3' }} />
      <View accessibilityLabel="Rete" accessibilityValue={undefined} />
    </>,
  );
  expect(screen.getByText('Non salvato').props.accessibilityLiveRegion).toBe('polite');
  // The phone leaves out a view that only says something, and goes on saying a value that is taken away.
  expect(screen.getByLabelText('Chat').props).toMatchObject({
    accessibilityValue: { text: '3' },
    collapsable: false,
  });
  expect(screen.getByLabelText('Rete').props.accessibilityValue).toEqual({ text: '' });
});

test('a screen reader stops neither at the name of a block nor at a picture in a button', async () => {
  await show(
    'dark',
    'it',
    <>
      <View accessibilityLabel="Adesso per te" />
      <View accessibilityLabel="Reazione" accessibilityRole="radiogroup" />
      <Pressable accessibilityLabel="Apri chat" accessible>
        <Image accessibilityLabel="Foto di Marta" accessible />
        <View accessibilityLabel="Silenziata" accessible />
      </Pressable>
      <Image accessibilityLabel="Foto di Luca" accessible />
    </>,
  );
  const of = (name: string) => screen.getByLabelText(name).props;
  expect(of('Adesso per te').importantForAccessibility).toBe('no');
  expect(of('Reazione').importantForAccessibility).toBeUndefined();
  expect(
    ['Apri chat', 'Foto di Marta', 'Silenziata', 'Foto di Luca'].map((name) => of(name).accessible),
  ).toEqual([true, false, false, true]);
});

/** Changes the size of letters in the phone's settings. */
function setLetters(fontScale: number) {
  const window = { ...Dimensions.get('window'), fontScale };
  act(() => Dimensions.set({ window, screen: window }));
}

/** What the phone draws: it holds back the size of a letter, but neither its line's height nor its spacing. */
function drawn({ props }: ReturnType<typeof screen.getByText>) {
  const { fontSize = 14, lineHeight = 0, letterSpacing = 0 } = StyleSheet.flatten(props.style) ?? {};
  const { fontScale } = Dimensions.get('window');
  const scale = props.allowFontScaling === false ? 1 : fontScale;
  const letters = fontSize * Math.min(scale, props.maxFontSizeMultiplier);
  return [letters, lineHeight * scale, letterSpacing * scale].map((size) => Math.round(size * 100) / 100);
}

describe('on a phone with letters of another size', () => {
  afterEach(() => setLetters(1));

  const look = { fontSize: 20, lineHeight: 30, letterSpacing: 1 };
  test.each([
    [1, [20, 30, 1], [20, 30, 1], [14, 0, 0]],
    [2, [22, 33, 1.1], [20, 30, 1], [15.4, 0, 0]],
    [0.85, [17, 25.5, 0.85], [17, 25.5, 0.85], [11.9, 0, 0]],
  ])('lines and spacing follow the letters (%d)', async (scale, usual, capped, plain) => {
    await show(
      'dark',
      'it',
      <>
        <Text style={look}>usual</Text>
        <TextInput accessibilityLabel="field" style={look} />
        <Text maxFontSizeMultiplier={1} style={look}>
          capped
        </Text>
        <Text allowFontScaling={false} style={look}>
          fixed
        </Text>
        <Text>plain</Text>
        <Text style={look}>
          outer<Text style={{ color: '#fff' }}>inner</Text>
        </Text>
      </>,
    );
    setLetters(scale);
    expect(drawn(screen.getByText('usual'))).toEqual(usual);
    expect(drawn(screen.getByLabelText('field'))).toEqual(usual);
    expect(drawn(screen.getByText('capped'))).toEqual(capped);
    expect(drawn(screen.getByText('fixed'))).toEqual([20, 30, 1]);
    expect(drawn(screen.getByText('plain'))).toEqual(plain);
    // Within another text it takes that one's size.
    expect(StyleSheet.flatten(screen.getByText('inner').props.style)).toEqual({ color: '#fff' });
  });
});

test.each([
  [3, '3 fonctions sélectionnées'],
  [1, '1 fonction sélectionnée'],
])('a text is translated around its values, for one and for many: %d', async (count, shown) => {
  await show('dark', 'fr', <Text message="{count} funzioni selezionate" values={{ count }} />);
  screen.getByText(shown);
});

test('a phrase keeps the blanks around it', () => {
  const t = (key: string) => (key === 'Annulla' ? 'Cancel $&' : key);
  expect(translateFixedPhrase(' \nAnnulla ', t)).toBe(' \nCancel $& ');
  expect(translateFixedPhrase('  ', t)).toBe('  ');
});
