import { useEffect, useRef, useState } from 'react';
import { copyText } from '#/platform/clipboard';

const markedForMs = 2_000;

/** Puts texts on the clipboard, and says for two seconds which of them was the last. */
export function useCopied() {
  const [copied, setCopied] = useState<string | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  /** Fails as the clipboard does. `mark` is what `copied` says of it. */
  async function copy(text: string, mark: string) {
    await copyText(text);
    clearTimeout(timer.current);
    setCopied(mark);
    timer.current = setTimeout(() => setCopied(null), markedForMs);
  }

  return { copied, copy };
}
