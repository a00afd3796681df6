import type { RecoveryLook } from '#/ui/RecoveryCard';
import { colours } from '#/ui/theme';
import { supervisionStyle } from './SupervisionLook';

/** The kept commands of the clock and of the missions, in the look that both share. */
export const recoveryLook: RecoveryLook = {
  card: supervisionStyle.card,
  title: supervisionStyle.heading,
  text: supervisionStyle.copy,
  warning: supervisionStyle.warning,
  success: { ...supervisionStyle.text, color: colours.good },
  button: {
    button: supervisionStyle.button,
    text: supervisionStyle.link,
    kinds: {},
    pressed: 0.7,
    off: supervisionStyle.disabled.opacity,
  },
};
