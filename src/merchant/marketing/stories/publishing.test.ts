import { publishStory, storyDraftError, storyPublishMessage } from './publishing';

test.each([
  ['', 'Pane', 'Seleziona un file'],
  ['x'.repeat(682_669), 'Pane', 'File troppo grande'],
  ['x'.repeat(682_668), ` ${'a'.repeat(150)}\n`, null],
  ['x', 'a'.repeat(151), 'Descrizione troppo lunga (max {max})'],
  ['x', 'Pane\te olio', 'Descrizione troppo lunga (max {max})'],
  ['x', 'Pane\ne olio', null],
])('a draft %#', async (base64, description, error) => {
  const draft = { base64, description, requestKey: 'key' };
  expect(storyDraftError(draft)).toBe(error);
  const publishing = publishStory('nowhere', async () => 'token', 'me', 'vesuvio', draft);
  const failure = await publishing.catch((reason: Error) => reason);
  expect((failure as Error).message).toBe(error ? 'INVALID_STORY' : 'INVALID_ORIGIN');
  expect(storyPublishMessage(failure)).toMatch(error ? /^Storia non valida/ : /^Errore durante/);
});
