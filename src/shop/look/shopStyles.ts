import { StyleSheet } from '#/ui/kit';
import { shopColors } from './shopColors';

/** Figures of one width, so that prices in a column stand under each other. */
export const tabular = { fontVariant: ['tabular-nums' as const] };

/** The ground of what stands by itself. */
export const shopCard = { backgroundColor: shopColors.card, borderColor: shopColors.border, borderWidth: 1 };

/** What the shop's screens share. */
export const shopStyles = StyleSheet.create({
  description: { color: shopColors.muted, fontSize: 14, lineHeight: 20 },
  muted: { color: shopColors.muted, fontSize: 13, lineHeight: 19 },
  linePrice: { ...tabular, color: shopColors.text, fontSize: 15, fontWeight: '800' },
});
