import { wholeJpegBase64 } from './jpeg';

const isPhoto = wholeJpegBase64(64_000);

function file(size: number, end = [0xff, 0xd9]): string {
  return Buffer.from([0xff, 0xd8, 0xff, ...Array(size - 5).fill(7), ...end]).toString('base64');
}

test.each([
  ['of the most bytes that it may have', file(64_000), true],
  ['with one byte more', file(64_001), false],
  ['padded with one character', file(8), true],
  ['padded with two', file(7), true],
  ['not padded', file(9), true],
  ['cut off', file(9, [0xff, 0xd8]), false],
  ['cut off where its text is padded', file(7, [7, 0xd9]), false],
  ['that begins as a picture of another kind', file(9).replace('/9j/', 'iVBO'), false],
  ['with bits beyond its last byte', file(8).replace(/.=$/, 'l='), false],
  ['with a line break', `${file(9).slice(0, 8)}\n${file(9).slice(9)}`, false],
  ['that is not text', 9, false],
])('a file %s', (_, text, accepted) => {
  expect(isPhoto(text)).toBe(accepted);
});
