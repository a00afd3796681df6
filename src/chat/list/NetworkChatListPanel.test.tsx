/*
 * Takes the panel through one visit with ten conversations: the short list, the whole one, a
 * search with and without a result, and back.
 */
import { screen } from '@testing-library/react-native';
import type { ChatConversation } from '#/member/sectionRecords';
import { canPress, open, press, write } from '#dev/testing/screen';
import { NetworkChatListPanel } from './NetworkChatListPanel';

/**
 * Place 0 has 12 unread messages for the "9+" badge, and place 7 alone speaks of a coffee, which
 * the search looks for.
 */
const chat = (place: number): ChatConversation => ({
  id: `c${place}`,
  title: `Persona ${place}`,
  kind: 'direct',
  imageUrl: null,
  otherMemberId: null,
  lastMessage: place === 7 ? 'Prendo un caffè' : 'Oggi',
  at: new Date(2026, 0, place + 1).toISOString(),
  unread: place === 0 ? 12 : 0,
});
const items = Array.from({ length: 10 }, (_, place) => chat(place));
const shown = () => screen.queryAllByLabelText(/^Apri chat/).length;
const onOpen = jest.fn();

const show = (list: ChatConversation[]) =>
  open(() => (
    <NetworkChatListPanel
      data={{ state: 'ready', exportedAt: null, items: list }}
      onOpen={onOpen}
      typing={{ c1: ['Anna Maria Rossi'] }}
    />
  ));

test('a few conversations, all of them, or those that hold some words', async () => {
  show(items);
  screen.getByText('9+');
  screen.getByText('Rossi sta scrivendo…');
  expect(shown()).toBe(4);
  // Ten conversations less the four shown leave the 6 in the label.
  await press('Vedi tutte le chat (6)');
  expect(shown()).toBe(10);
  await press('Mostra meno chat');
  await press('Cerca una chat');
  expect(shown()).toBe(4);
  await write('Cerca una chat', 'CAFFE');
  // "CAFFE" has to find "caffè", so neither case nor accents may count. A filtered list offers no
  // button for the rest.
  expect([shown(), canPress('Vedi tutte le chat (6)')]).toEqual([1, false]);
  await press('Apri chat Persona 7');
  expect(onOpen).toHaveBeenCalledWith('c7');
  await write('Cerca una chat', 'tè');
  screen.getByText('Nessuna chat trovata.');
  await press('Chiudi ricerca');
  expect(shown()).toBe(4);
});
