/*
 * Presses through the guide as a reader would, and checks that the figures of the network slide
 * agree with each other.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { GuidePanel } from './GuidePanel';
import { guideSlides } from './guideSlides';

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('chapters, steps and the end of the guide', () => {
  const onClose = jest.fn();
  render(<GuidePanel onClose={onClose} />);
  expect(screen.getByRole('button', { name: 'Precedente' })).toBeDisabled();
  // Stepping back from chapter 7 has to land on 6, which shows that chapters and steps move the
  // same counter.
  press(/^Capitolo 7: /);
  press('Precedente');
  expect(screen.getByText(/ · 6\/13$/)).toBeTruthy();
  press(/^Capitolo 13: /);
  press('Fine');
  expect(onClose).toHaveBeenCalledTimes(1);
});

/** Whoever changes a slide keeps its figures in step with the others. */
test('the network of the guide adds up', () => {
  // The first paragraph is an introduction. Each other row loses all up to " · " and then its
  // non-digits, so "Livello 5 · 3.125 persone" gives 3125.
  const people = guideSlides[8]?.paragraphs.slice(1).map((row) => Number(row.replace(/^.* · |\D/g, '')));
  // Takes the total off the end, leaving the five levels to be summed.
  const total = people?.pop();
  expect(people).toEqual([5, 25, 125, 625, 3125]);
  expect(people?.reduce((sum, level) => sum + level, 0)).toBe(total);
});
