import { StyleSheet } from '#/ui/kit';
import { shopColors, shopTones } from './shopColors';

/** Figures of one width, so that prices in a column stand under each other. */
export const tabular = { fontVariant: ['tabular-nums' as const] };

/** The ground of what stands by itself. */
export const shopCard = { backgroundColor: shopColors.card, borderColor: shopColors.border, borderWidth: 1 };

/** What the shop's screens share. */
export const shopStyles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: 8 },
  description: { color: shopColors.muted, fontSize: 14, lineHeight: 20 },
  muted: { color: shopColors.muted, fontSize: 13, lineHeight: 19 },

  button: {
    alignItems: 'center',
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 8,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: 18,
  },
  small: { gap: 4, minHeight: 38, paddingHorizontal: 10 },
  buttonText: { color: shopColors.text, flexShrink: 1, fontSize: 15, fontWeight: '700' },

  product: { ...shopCard, borderRadius: 20, gap: 8, padding: 12 },
  productImage: { backgroundColor: shopTones.inner, borderRadius: 14, height: 84, width: 84 },
  productCopy: { flex: 1, gap: 6 },
  productName: { color: shopColors.text, flex: 1, fontSize: 16, fontWeight: '800', lineHeight: 21 },
  productPrice: { ...tabular, color: shopColors.text, fontSize: 15, fontWeight: '800', lineHeight: 21 },
  custom: {
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    paddingHorizontal: 9,
    paddingVertical: 5,
  },
  customText: { color: shopColors.muted, fontSize: 12, fontWeight: '700' },

  orderLine: {
    alignItems: 'center',
    backgroundColor: shopTones.row,
    borderRadius: 18,
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 12,
  },
  lineName: { color: shopColors.text, fontSize: 15, fontWeight: '700', lineHeight: 20 },
  linePrice: { ...tabular, color: shopColors.text, fontSize: 15, fontWeight: '800' },

  dock: {
    ...shopCard,
    borderRadius: 20,
    elevation: 8,
    marginBottom: 8,
    marginHorizontal: 12,
    overflow: 'hidden',
    shadowColor: '#000',
    shadowOffset: { height: 4, width: 0 },
    shadowOpacity: 0.3,
    shadowRadius: 8,
  },
  cartBar: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: 14,
    minHeight: 68,
    paddingHorizontal: 18,
    paddingVertical: 10,
  },
  cartTitle: { color: '#fff', fontSize: 17, fontWeight: '600' },
  cartTotal: { ...tabular, color: '#fff', flexShrink: 0, fontSize: 20, fontWeight: '800' },
  count: {
    alignItems: 'center',
    backgroundColor: '#171a20',
    borderRadius: 10,
    justifyContent: 'center',
    minHeight: 20,
    minWidth: 20,
    paddingHorizontal: 5,
    position: 'absolute',
    right: -8,
    top: -7,
  },

  shade: { backgroundColor: '#000a', flex: 1, justifyContent: 'flex-end' },
  sheet: {
    backgroundColor: shopColors.background,
    borderColor: shopColors.border,
    borderTopLeftRadius: 32,
    borderTopRightRadius: 32,
    borderTopWidth: 1,
    overflow: 'hidden',
  },
  sheetHead: {
    alignItems: 'center',
    borderBottomColor: shopColors.border,
    borderBottomWidth: 1,
    flexDirection: 'row',
    gap: 12,
    minHeight: 68,
    paddingHorizontal: 18,
    paddingVertical: 12,
  },
  sheetTitle: { color: shopColors.text, fontSize: 20, fontWeight: '700' },
  sheetContent: { gap: 14, padding: 16 },
  footer: {
    borderTopColor: shopColors.border,
    borderTopWidth: 1,
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
  },

  success: {
    ...shopCard,
    alignItems: 'stretch',
    alignSelf: 'center',
    borderRadius: 28,
    gap: 14,
    maxWidth: 420,
    padding: 24,
    width: '100%',
  },
  successIcon: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: shopTones.inner,
    borderRadius: 38,
    height: 76,
    justifyContent: 'center',
    width: 76,
  },
  successTitle: { color: shopColors.text, fontSize: 24, fontWeight: '800', textAlign: 'center' },
  successCode: { ...tabular, color: shopColors.muted, fontSize: 18, textAlign: 'center' },
  successTime: {
    alignItems: 'center',
    backgroundColor: shopTones.inner,
    borderColor: shopColors.border,
    borderRadius: 16,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    justifyContent: 'center',
    padding: 14,
  },
  successPoints: { color: shopColors.red, fontSize: 18, fontWeight: '700', textAlign: 'center' },
});
