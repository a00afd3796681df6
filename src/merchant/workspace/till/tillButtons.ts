import type { ButtonLook } from '#/ui/Button';
import { colours, font, quietGround, radius, space } from '#/ui/theme';

/** Buttons for a thumb that doesn't look: in a crowd, with the customer's money in the other hand. */
export const tillButtons: ButtonLook<'main' | 'cash' | 'quiet'> = {
  button: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 64,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  text: { color: '#fff', flexShrink: 1, fontSize: font.strong, fontWeight: '800', textAlign: 'center' },
  kinds: {
    main: {},
    cash: { button: { backgroundColor: '#15803d' } },
    quiet: {
      button: { ...quietGround, minHeight: 52 },
      text: { color: colours.text, fontSize: font.body, fontWeight: '700' },
    },
  },
  pressed: 0.8,
  off: 0.45,
};
