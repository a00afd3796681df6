import { useEffect, useState } from 'react';

const shownMs = 3500;

/** A word about what was done, which goes by itself. */
export function usePassingWord() {
  const [word, setWord] = useState({ text: '' });
  useEffect(() => {
    if (!word.text) return;
    const timer = setTimeout(() => setWord({ text: '' }), shownMs);
    return () => clearTimeout(timer);
  }, [word]);
  return { word: word.text, say: (text: string) => setWord({ text }) };
}
