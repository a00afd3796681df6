import { type ComponentProps, type ComponentRef, useEffect, useRef } from 'react';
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: other words have another width
  useEffect(() => {
    const words = text.current as unknown as HTMLElement;
    const line = words.parentElement as HTMLElement;
    texts.set(line, { line, words, least });
    lines.observe(line);
    return () => lines.unobserve(line);
  }, [children, least]);
  return <PlainText ref={text}>{children}</PlainText>;
}

type FittedText = { line: HTMLElement; words: HTMLElement; least: number };

const texts = new WeakMap<Element, FittedText>();

/** Hears of each new line, and of each that becomes wider or narrower, after the browser has laid out the page. */
const lines = new ResizeObserver((changed) => {
  const shown = changed.filter(({ contentRect }) => contentRect.width > 0);
  requestAnimationFrame(() => shrink(shown.flatMap(({ target }) => texts.get(target) ?? [])));
});

/** Measures all before it changes any: after a change, the next width would cost a layout of the whole page. */
function shrink(changed: FittedText[]) {
  for (const { words } of changed) words.style.fontSize = '';
  // Both widths are rounded, and the least that is too much would cut the words.
  const scales = changed.map(({ line, words }) => (line.clientWidth - 1) / words.offsetWidth);
  for (const [place, { words, least }] of changed.entries()) {
    const scale = Math.max(least, scales[place] ?? 1);
    if (scale < 1) words.style.fontSize = `${scale * 100}%`;
  }
}
