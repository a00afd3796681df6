import { font, radius, space } from '#/ui/theme';
import { shopColors } from '../look/shopColors';

/** How the panel's text fields look. */
export const fieldStyle = {
  backgroundColor: shopColors.card,
  borderColor: shopColors.border,
  borderRadius: radius.medium,
  borderWidth: 1,
  color: shopColors.text,
  fontSize: font.body,
  minHeight: 48,
  paddingHorizontal: space.m,
} as const;

export const notesStyle = {
  ...fieldStyle,
  minHeight: 88,
  paddingVertical: space.m,
  textAlignVertical: 'top',
} as const;
