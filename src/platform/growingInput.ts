import type { TextStyle } from 'react-native';

/** The style of a text field that is as high as its text: a phone's needs none. */
export const growingInput: TextStyle | undefined = undefined;
