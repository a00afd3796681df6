/*
 * Renders the document reader and feeds it layout, content size and scroll events by hand, since
 * nothing is measured in a test renderer. The heights sent in are therefore the whole geometry
 * that the reader knows. The later tests turn to the documents: the draft notice, the exact match
 * on a version and the placeholders for company details. Both mocks are shared and no test here
 * resets them, so their counts fit the present order of the tests.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { bundledLegalDocument, DRAFT_NOTICE, legalDocument } from './documents';
import { LegalDocumentView } from './LegalDocumentView';

const onRead = jest.fn();
const onClose = jest.fn();

/**
 * Finds the scroll area by climbing three parents from the title of the first section, so it
 * depends on how deeply titles are nested in the reader. The pattern wants a space after "1.",
 * which keeps out "10. ..." as well as clauses such as "1.1.".
 */
function open(kind: 'privacy' | 'terms') {
  render(<LegalDocumentView document={legalDocument(kind)} onClose={onClose} onRead={onRead} />);
  const area = screen.getByText(/^1\. /).parent?.parent?.parent;
  if (!area) throw new Error('no text to scroll');
  return {
    lays: (height: number) => fireEvent(area, 'layout', { nativeEvent: { layout: { height } } }),
    holds: (height: number) => fireEvent(area, 'contentSizeChange', 350, height),
    scrolls: (y: number) => fireEvent.scroll(area, { nativeEvent: { contentOffset: { y } } }),
  };
}

const confirmation = () => screen.getByRole('button', { name: 'Ho letto e compreso' });

test('a document is confirmed only while its end is in sight', () => {
  const text = open('privacy');
  text.lays(460);
  expect(confirmation()).toBeDisabled();
  // The end counts as reached from 2000 - 24 = 1976 on. An offset of 1515 shows the text down to
  // 1515 + 460 = 1975, one short, and 1516 reaches it exactly.
  text.holds(2000);
  text.scrolls(1515);
  expect(confirmation()).toBeDisabled();
  text.scrolls(1516);
  expect(confirmation()).toBeEnabled();
  // Scrolling back up locks the button again: 900 + 460 = 1360 is below 1976.
  text.scrolls(900);
  expect(confirmation()).toBeDisabled();
  fireEvent.press(screen.getByText('Chiudi senza confermare'));
  expect(onRead).not.toHaveBeenCalled();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('one that fits is read as soon as it is laid out', () => {
  const text = open('terms');
  // 484 is the tallest text that a 460 area takes as read without scrolling, because 484 - 24 =
  // 460. Until the area has a height the button stays locked, whatever the text measures.
  text.holds(484);
  expect(confirmation()).toBeDisabled();
  text.lays(460);
  fireEvent.press(confirmation());
  expect(onRead).toHaveBeenCalledTimes(1);
});

test('only the terms are a draft', () => {
  open('terms');
  expect(screen.getByText(DRAFT_NOTICE)).toBeTruthy();
  screen.unmount();
  open('privacy');
  expect(screen.queryByText(DRAFT_NOTICE)).toBeNull();
});

// The match is exact: a trailing space, other capitals or the version of the other document all
// give null. %j prints the version in quotes, so the trailing space shows in the test's name.
test.each([
  ['privacy', '2.2', 'Informativa Privacy'],
  ['privacy', '2.2 ', undefined],
  ['terms', '1.3-buono-sconto', 'Termini di Servizio'],
  ['terms', '1.3-Buono-Sconto', undefined],
  ['terms', '2.2', undefined],
])('the app carries the %s in version %j: %s', (kind, version, title) => {
  expect(bundledLegalDocument(kind, version)?.title).toBe(title);
});

// Holds while the settings used in tests name no company, since the text takes its details from
// there when the module loads.
test('what the build doesn’t tell about the company shows as a place to fill', () => {
  expect(legalDocument('privacy').sections[0]?.content).toContain('[ragione sociale da indicare]');
});
