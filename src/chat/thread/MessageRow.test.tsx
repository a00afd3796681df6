import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ThreadMessage } from '../threadRules';
import { MessageRow } from './MessageRow';

const act = { current: { onMenu: jest.fn(), onReact: jest.fn(), onFocus: jest.fn(), photos: () => [] } };
const watch = { current: { measured: () => {}, touched: () => {} } };

function show(message: Partial<ThreadMessage>, canMenu = true) {
  const m = { id: 'm1', content: '', senderName: 'Luca', mine: false, mediaType: null, ...message };
  render(
    <MessageRow
      act={act}
      canMenu={canMenu}
      canReact
      first
      getToken={async () => ''}
      highlighted={false}
      m={{ at: '2027-01-01T10:00:00Z', ...m }}
      origin="https://a.bc"
      peerMemberId={null}
      watch={watch}
    />,
  );
  return m;
}
const hint = 'Tieni premuto per le azioni';

test.each<[string, Partial<ThreadMessage>, boolean, string]>([
  ['a text', { content: 'Ciao' }, true, 'Ciao'],
  ['one that is gone', { content: 'Ciao', deleted: true }, false, 'Messaggio eliminato'],
  ['one on its way', { content: 'Ciao', mine: true, pending: true }, false, 'Ciao'],
  ['a photo without a source', { mediaType: 'image' }, true, 'Allegato non disponibile nell’archivio.'],
  [
    'a quote that is gone',
    { content: 'Sì', replyTo: { id: 'm0', senderName: 'Anna', content: '', mediaType: null } },
    true,
    'Messaggio eliminato',
  ],
])('%s', (_, message, hasMenu, text) => {
  show(message);
  screen.getByText(text);
  expect(screen.queryAllByHintText(hint)).toHaveLength(hasMenu ? 1 : 0);
});

test.each<[string, Partial<ThreadMessage>]>([
  ['Luca, \\d\\d:00', {}],
  ['Tu, \\d\\d:00, inviato', { mine: true }],
  ['Tu, \\d\\d:00, letto', { mine: true, readByOther: true }],
])('who listens hears whose it is and how far it came: %s', (spoken, message) => {
  show({ content: 'Ciao', ...message });
  screen.getByLabelText(new RegExp(`^${spoken}$`));
});

test('a reaction shows its count above one, and a tap on one’s own takes it away', () => {
  const reactions = [
    { key: 'heart', count: 1, mine: true },
    { key: 'party', count: 3, mine: false },
  ];
  show({ content: 'Ciao', reactions });
  screen.getByText('• 3');
  fireEvent.press(screen.getByLabelText('❤️ 1, tua'));
  fireEvent.press(screen.getByLabelText('party 3'));
  expect(act.current.onReact.mock.calls.map(([, reaction]) => reaction)).toEqual([null, 'party']);
});
