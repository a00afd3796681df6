import { colours } from '#/ui/theme';

/** The colours of what a member earns, alike in every figure. */
export const earningTones = { cashback: colours.brand, commission: '#23c483', bonus: '#e0b45a' };
