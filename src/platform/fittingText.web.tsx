import { type ComponentProps, type ComponentRef, useEffect, useRef } from 'react';
import { Text as PlainText, type TextStyle } from 'react-native';

type Props = ComponentProps<typeof PlainText>;

/** The browser cuts off what doesn't fit on a line, where the phone makes the letters smaller until it does. */
export function FittingText({ adjustsFontSizeToFit, minimumFontScale, children, style, ...props }: Props) {
  const text = useRef<ComponentRef<typeof PlainText>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other words are measured anew
  useEffect(() => {
    const line = (text.current as unknown as HTMLElement).parentElement as HTMLElement;
    lines.observe(line);
    return () => lines.unobserve(line);
  }, [children]);
  return (
    <PlainText {...props} style={[style, lineStyle]}>
      <PlainText ref={text} style={wordsStyle}>
        {children}
      </PlainText>
    </PlainText>
  );
}

/**
 * Hears of each new line, and of each that becomes wider or narrower, when the browser has laid out the page: to ask it
 * earlier would cost a layout of its own. Scaling changes no layout.
 */
const lines = new ResizeObserver((changed) => {
  for (const { target: line } of changed) {
    const words = line.firstElementChild as HTMLElement;
    words.style.transform = '';
    const scale = widthOf(line) / widthOf(words);
    if (scale < 1) words.style.transform = `scale(${scale})`;
  }
});

/** To the fraction: a line cuts off what is too long by less than a point too. */
const widthOf = (element: Element) => element.getBoundingClientRect().width;

const lineStyle = { textOverflow: 'clip' } as TextStyle;
const wordsStyle = { display: 'inline-block', transformOrigin: 'left' } as unknown as TextStyle;
