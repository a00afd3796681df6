import { type ReactNode, useEffect, useState } from 'react';

/** What fills a screen, and a little more. */
const pieceLength = 12;

type Props<T> = { items: T[]; children(item: T): ReactNode };

/**
 * A long list on a screen that scrolls as a whole: its beginning is drawn at once, the rest piece by piece
 * while the person already reads.
 */
export function GradualList<T>({ items, children }: Props<T>) {
  const [goesOn, setGoesOn] = useState(false);
  useEffect(() => {
    const next = setTimeout(() => setGoesOn(true));
    return () => clearTimeout(next);
  }, []);
  const rest = items.slice(pieceLength);
  return (
    <>
      {items.slice(0, pieceLength).map(children)}
      {goesOn && rest.length > 0 ? <GradualList items={rest}>{children}</GradualList> : null}
    </>
  );
}
