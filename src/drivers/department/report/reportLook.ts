import type { ChipLook } from '#/ui/Chip';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';

/** What is chosen less often than the period. */
export const smallChips: ChipLook = {
  chip: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 36,
    paddingHorizontal: space.m,
  },
  text: { color: colours.text, fontSize: font.small, fontWeight: '600' },
  chosen: { chip: solid(colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
};

export const greenChips: ChipLook = {
  ...smallChips,
  chosen: { chip: solid('#15803d'), text: { color: '#fff' } },
};
