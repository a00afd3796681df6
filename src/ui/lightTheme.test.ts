import { coloredSurface, lightForeground, lightStyle, lightSurface } from './lightTheme';

test.each([
  ['#000', '#000', true],
  ['#111', '#f6f7fa', false],
  ['#212329', '#ffffff', false],
  ['#0b0f17', 'hsl(220, 18%, 97%)', false],
  ['#171c26', 'hsl(220, 12%, 97%)', false],
  ['#374151', 'hsl(217, 10%, 95%)', false],
  ['#7f1d1d', 'hsl(0, 31%, 95%)', false],
  ['#15803d', '#15803d', true],
  ['#e11d48', '#e11d48', true],
  ['#ffffff', '#ffffff', false],
  ['rgba(0,0,0,0.5)', 'rgba(0,0,0,0.5)', true],
  ['rgb( 0, 0 ,0 )', 'rgb( 0, 0 ,0 )', true],
  ['rgba(0,0,0,0.35)', 'rgba(0,0,0,0.35)', false],
  ['rgba(0,0,0,.6)', 'rgba(0,0,0,.6)', false],
  ['rgba(255,255,255,0.1)', 'rgba(255,255,255,0.1)', false],
])('a ground of %s becomes %s', (ground, light, coloured) => {
  expect(lightSurface(ground)).toBe(light);
  expect(coloredSurface(ground, !coloured)).toBe(coloured);
});

test.each([
  ['#fff', '#19202c'],
  ['#ddd', '#19202c'],
  ['#c8cbd6', '#536073'],
  ['#6b7280', '#536073'],
  ['#666', '#666'],
  ['#ff5478', 'hsl(347, 100%, 32%)'],
  ['#fecaca', 'hsl(0, 96%, 32%)'],
])('text of %s becomes %s', (colour, light) => {
  expect(lightForeground(colour)).toBe(light);
  expect(lightForeground(colour, true)).toBe(colour);
});

test('a style changes its grounds, texts and dark borders, and nothing else', () => {
  const style = {
    backgroundColor: '#111',
    color: '#fff',
    borderTopColor: '#4b3a44',
    borderColor: '#e11d48',
    shadowColor: '#111',
    padding: 4,
  };
  expect(lightStyle(style)).toEqual({
    backgroundColor: '#f6f7fa',
    color: '#19202c',
    borderTopColor: '#ccd2dc',
    borderColor: '#e11d48',
    shadowColor: '#111',
    padding: 4,
  });
  expect(style.color).toBe('#fff');
});
