import type { TextStyle } from 'react-native';

/** A browser's field keeps the height of two lines unless told otherwise. */
export const growingInput = { fieldSizing: 'content' } as unknown as TextStyle;
