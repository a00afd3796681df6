import { Button, type ButtonLook } from '#/ui/Button';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';

type Props = {
  label: string;
  /** What a screen reader says: of which product it is. */
  spoken?: string;
  onPress(): void;
  disabled?: boolean;
  /** The one that sends what was filled in, or one of many beside a product. */
  kind?: keyof typeof look.kinds;
  /** Whether what it opens and closes is open. */
  expanded?: boolean;
};

export function CatalogButton({ label, spoken, onPress, disabled = false, kind, expanded }: Props) {
  return (
    <Button
      accessibilityLabel={spoken}
      disabled={disabled}
      expanded={expanded}
      kind={kind}
      look={look}
      message={label}
      onPress={onPress}
    />
  );
}

const look = {
  button: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  text: { color: colours.text, fontSize: font.body, fontWeight: '700', textAlign: 'center' },
  kinds: {
    main: { button: solid(colours.accent), text: { color: '#fff' } },
    low: {
      button: { borderRadius: radius.small, minHeight: 38, paddingHorizontal: 10 },
      text: { fontSize: font.small },
    },
  },
  pressed: 0.8,
  off: 0.5,
} satisfies ButtonLook<'main' | 'low'>;
