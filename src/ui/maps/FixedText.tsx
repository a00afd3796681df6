import { Text as KitText, TextInput as KitTextInput, type TextInputProps, type TextProps } from '../kit';

/** Texts that keep their size whatever the system's font scale, for maps and dense position screens. */
export const Text = (props: TextProps) => <KitText maxFontSizeMultiplier={1} {...props} />;

export const TextInput = (props: TextInputProps) => <KitTextInput maxFontSizeMultiplier={1} {...props} />;
