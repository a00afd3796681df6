import { type ComponentProps, type ComponentRef, useLayoutEffect, useRef } from 'react';
import { Text as PlainText } from 'react-native';

type Props = ComponentProps<typeof PlainText>;

/** The browser cuts off what doesn't fit on a line, where the phone makes the letters smaller. */
export function FittingText({ adjustsFontSizeToFit: _, minimumFontScale = 0.5, children, ...props }: Props) {
  return (
    <PlainText {...props}>
      <Fitting least={minimumFontScale}>{children}</Fitting>
    </PlainText>
  );
}

function Fitting({ least, children }: { least: number } & Pick<Props, 'children'>) {
  const text = useRef<ComponentRef<typeof PlainText>>(null);
  // Only new words are measured: it makes the browser lay out the whole page at once.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the words decide how wide it is
  useLayoutEffect(() => {
    const words = text.current as unknown as HTMLElement;
    // Both widths are rounded, and the least that is too much would cut the words.
    const room = (words.parentElement?.clientWidth ?? 0) - 1;
    words.style.fontSize = '';
    if (room > 0 && words.offsetWidth > room) {
      words.style.fontSize = `${Math.max(least, room / words.offsetWidth) * 100}%`;
    }
  }, [children, least]);
  return <PlainText ref={text}>{children}</PlainText>;
}
