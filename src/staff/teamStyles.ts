import type { ButtonLook } from '#/ui/Button';
import type { ChipLook } from '#/ui/Chip';
import { StyleSheet } from '#/ui/kit';
import { colours, font, prose, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';

const row = { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s } as const;

/** The shared look of the screens about a store's team. */
export const teamStyles = StyleSheet.create({
  screen: { backgroundColor: colours.ground, flex: 1 },
  head: {
    alignItems: 'center',
    borderBottomColor: colours.line,
    borderBottomWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  title: { color: colours.text, flexShrink: 1, fontSize: 22, fontWeight: '800' },
  close: { justifyContent: 'center', minHeight: 44 },
  content: { gap: space.m, padding: space.l },
  row,
  grow: { flexBasis: 150, flexGrow: 1, flexShrink: 1, gap: 2 },
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.s,
    padding: space.l,
  },
  recovery: {
    backgroundColor: colours.card,
    borderColor: colours.warning,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.m,
    padding: space.l,
  },
  name: { color: colours.text, fontSize: 16, fontWeight: '700' },
  text: { color: colours.text, fontSize: 14, lineHeight: 20 },
  detail: { color: colours.muted, fontSize: 12, lineHeight: 17 },
  small: { ...smallPrint, fontSize: font.tiny, lineHeight: 16 },
  label: { color: colours.text, fontSize: 14, fontWeight: '700' },
  sectionTitle: { ...prose, fontSize: 12, fontWeight: '700', lineHeight: 17 },
  brand: { color: colours.accentText, fontSize: 14, fontWeight: '700' },
  success: { color: colours.good, fontSize: 14, lineHeight: 20 },
  warning: { color: colours.gold, fontSize: 14, lineHeight: 20 },
  error: { color: colours.danger, fontSize: 14, lineHeight: 20 },
  button: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 46,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  buttonText: { color: '#ffffff', flexShrink: 1, fontSize: 14, fontWeight: '700', textAlign: 'center' },
  secondary: quietGround,
  approve: { backgroundColor: '#047857' },
  reject: { backgroundColor: colours.accentGround, borderColor: colours.accent, borderWidth: 1 },
  disabled: { opacity: 0.45 },
  input: {
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.body,
    minHeight: 46,
    paddingHorizontal: space.m,
    paddingVertical: space.m,
  },
  tabs: row,
  tab: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  tabOn: solid(colours.accent),
  person: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  avatar: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: 22,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  presentAvatar: { backgroundColor: '#047857' },
  badge: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  former: { opacity: 0.65 },
  qr: { alignSelf: 'center', backgroundColor: '#ffffff', borderRadius: radius.medium, padding: space.l },
  footer: {
    backgroundColor: colours.card,
    borderTopColor: colours.line,
    borderTopWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  checkbox: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 44 },
});

/** The same buttons, for `Button`. */
export const teamButtons = {
  button: teamStyles.button,
  text: teamStyles.buttonText,
  kinds: {
    main: {},
    secondary: { button: teamStyles.secondary, text: { color: colours.text } },
    approve: { button: teamStyles.approve },
    reject: { button: teamStyles.reject, text: { color: colours.text } },
  },
  pressed: 0.8,
  off: teamStyles.disabled.opacity,
} satisfies ButtonLook<'main' | 'secondary' | 'approve' | 'reject'>;

/** The tabs, for `Chip`. */
export const teamTabs: ChipLook = {
  chip: teamStyles.tab,
  text: teamStyles.label,
  chosen: { chip: teamStyles.tabOn, text: { color: '#ffffff' } },
  pressed: 0.8,
  off: teamStyles.disabled.opacity,
};
