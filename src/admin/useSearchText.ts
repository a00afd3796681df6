import { useEffect, useState } from 'react';

/** What is typed into a search, and what to look for: the latter follows once nobody has typed for a moment. */
export function useSearchText(first = '') {
  const [text, setText] = useState(first);
  const [query, setQuery] = useState(first.trim());
  useEffect(() => {
    const timer = setTimeout(() => setQuery(text.trim()), 350);
    return () => clearTimeout(timer);
  }, [text]);
  return { text, setText, query };
}
