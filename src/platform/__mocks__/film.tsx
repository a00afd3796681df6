import type { FilmProps } from '../film';

/** No film plays in tests: whoever needs its end calls `onEnd`. */
export const Film = jest.fn((_props: FilmProps) => null);
