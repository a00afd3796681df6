/*
 * Checks the short texts and the parsers of the chat: how times, presence, mutes, invites and
 * typing are worded, and how links, mentions and invite codes are found in what was written. The
 * tables give the input first and what is expected after it. Dates are built in local time and
 * compared with one fixed `now`, so the clock of the machine plays no part.
 */
import { typingLabel } from './arrivals';
import { chatListTime, dayLabel, muteLabel, presenceLabel } from './chatDates';
import { inviteCode, inviteExpiry } from './groupRules';
import { linkParts } from './linkParts';
import { insertMention, mentionedIds, mentionQuery } from './mentions';

// A Tuesday.
const now = new Date(2026, 4, 12, 15, 30);
const on = (day: number, hour = 9, minute = 5) => new Date(2026, 4, day, hour, minute).toISOString();

// 9 May, three days back, goes by its weekday; 5 May was a Tuesday like today, so it gets its
// date. What is no date gives empty texts instead of an error.
test.each([
  [on(12, 0, 1), 'Oggi', '00:01'],
  [on(11, 23, 59), 'Ieri', 'Ieri'],
  [on(9), 'sabato', 'sab'],
  [on(5), '5 mag', '05/05'],
  [on(13), '13 mag', '09:05'],
  [new Date(2025, 11, 31).toISOString(), '31 dic 2025', '31/12'],
  ['ieri', '', ''],
])('when something was said: %s', (at, day, time) => {
  expect([dayLabel(at, now), chatListTime(at, now)]).toEqual([day, time]);
});

// One time is read both as last seen and as the end of a mute. A mute that has ended says nothing;
// null skips the presence for a time still to come.
test.each([
  [on(12), 'ultimo accesso oggi alle 09:05', ''],
  [on(10), 'ultimo accesso domenica alle 09:05', ''],
  [on(1), 'ultimo accesso il 1 mag alle 09:05', ''],
  [on(12, 18), null, 'Silenziata fino a 18:05'],
  [on(19), null, 'Silenziata fino a 19 mag 09:05'],
  ['always', '', 'Silenziata'],
])('who was there, and until when it is quiet: %s', (at, presence, mute) => {
  if (presence !== null) expect(presenceLabel({ online: false, lastSeenAt: at }, now)).toBe(presence);
  expect(muteLabel(at, now)).toBe(mute);
});

// The bracket that closes one inside the address belongs to it, the outer one stays text, and so
// does a full stop at the end.
test.each([
  ['Vedi www.zefo.example.', ['Vedi ', 'www.zefo.example>https://www.zefo.example', '.']],
  ['(https://a.example/x_(1))', ['(', 'https://a.example/x_(1)>https://a.example/x_(1)', ')']],
  ['luca@www.zefo.example http://localhost https://io:pw@a.example', null],
  ['', ['']],
  // Turned round it would read "https://evil.example".
  ['\u202ehttps://elpmaxe.live\u202c!', ['https://elpmaxe.live>https://elpmaxe.live', '!']],
])('the links of %s', (text, parts) => {
  // A link is noted as its text, > and its address; null expects the whole text back in one part.
  const found = linkParts(text).map(({ text: shown, url }) => (url ? `${shown}>${url}` : shown));
  expect(found).toEqual(parts ?? [text]);
});

const anna = { memberId: 'a', name: 'Anna' };
const people = [anna, { memberId: 'b', name: 'Anna Maria' }];

// The longer name wins: Anna Maria is not Anna too. A name must end where the word does, and one
// named twice counts once.
test.each([
  ['@Anna Maria, e poi @Anna', ['a', 'b']],
  ['@Anna Maria', ['b']],
  ['@Annabella', []],
  ['@Anna e @Anna', ['a']],
])('%s mentions', (text, ids) => {
  expect(mentionedIds(text, people)).toEqual(ids);
});

// In io@casa the sign stands inside a word, so nobody is being looked for; insertMention still
// writes from the sign on, and at the end where there is none.
test.each([
  ['Ciao @an', 'an', 'Ciao @Anna '],
  ['@', '', '@Anna '],
  ['io@casa', null, 'io@Anna '],
  ['Ciao', null, 'Ciao @Anna '],
])('a mention written into "%s"', (text, query, completed) => {
  expect([mentionQuery(text), insertMention(text, anna.name)]).toEqual([query, completed]);
});

test('an invite code is read however it was written', () => {
  const written = ['AB2CD3EF', 'ab2c d3ef', 'AB2C-D3EF', ' zefo-gruppo:ab2cd3ef '];
  expect(written.map(inviteCode)).toEqual(written.map(() => 'AB2CD3EF'));
  // One is too short, and neither the letter O nor the digit 1 is accepted.
  expect(['AB2CD3E', 'AB2CD3EO', 'AB2CD3E1'].map(inviteCode)).toEqual([null, null, null]);
});

// Half an hour still reads as 1, while days count only when they are full: 36 hours are one, 49
// are two.
test.each([
  [0, 'Scaduto'],
  [0.5, 'Valido ancora 1 ore'],
  [36, 'Valido ancora 1 giorno'],
  [49, 'Valido ancora 2 giorni'],
])('an invite that ends in %s hours', (hours, label) => {
  expect(inviteExpiry(new Date(now.getTime() + hours * 3_600_000).toISOString(), now)).toBe(label);
});

// A blank name counts as nobody, a longer one is cut to its last word, and three are no longer
// named.
test.each([
  [['  '], ''],
  [['Anna Maria Rossi'], 'Rossi sta scrivendo…'],
  [['Anna', 'Luca Moretti'], 'Anna e Moretti stanno scrivendo…'],
  [['Anna', 'Luca', 'Emma'], 'Più persone stanno scrivendo…'],
])('%j are writing', (names, label) => {
  expect(typingLabel(names)).toBe(label);
});
