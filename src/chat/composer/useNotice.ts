import { useEffect, useState } from 'react';

type Said = {
  text: string;
  /** Confirms something, and goes by itself. */
  passes: boolean;
  /** The outcome that stood there when it was said: the next one takes its place. */
  over: string;
};

/** The one line in which the composer tells something: the last outcome of sending, or what was said since. */
export function useNotice(outcome: string) {
  const [said, setSaid] = useState<Said | null>(null);
  const holds = said?.over === outcome ? said : null;

  useEffect(() => {
    if (!holds?.passes) return;
    const timer = setTimeout(() => setSaid({ ...holds, text: '', passes: false }), 2500);
    return () => clearTimeout(timer);
  }, [holds]);

  return {
    notice: holds?.text ?? outcome,
    passes: holds?.passes ?? false,
    say: (text: string) => setSaid({ text, passes: false, over: outcome }),
    confirm: (text: string, over = outcome) => setSaid({ text, passes: true, over }),
    forget: () => setSaid(null),
  };
}
