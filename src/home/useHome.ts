import { useEffect, useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { onProfileSaved } from '#/onboarding/profileSaved';
import { type HomeContent, type HomeScreen, readHomeContent, readHomeScreen } from './homeContent';

type Home = {
  content?: HomeContent;
  screen?: HomeScreen;
  /** The code of the last reading's failure. */
  failure?: string;
};

/**
 * What the home shows. Where the whole can't be had, its blocks alone; and what can't be had at all leaves what was
 * read before.
 */
export function useHome(origin: string, getToken: GetToken, identity: string) {
  return useReading<Home>({
    about: [origin, getToken, identity],
    read: async (signal, held) => {
      try {
        const screen = await readHomeScreen(origin, getToken, signal);
        return { content: screen.content, screen };
      } catch {
        const content = readHomeContent(origin, getToken, signal);
        return content.then(
          (content) => ({ content, screen: held?.screen }),
          (failure) => ({ ...held, failure: shownCode(failure) }),
        );
      }
    },
    // Whoever has just completed their profile may invite.
    on: onProfileSaved,
    onReturn: 0,
  });
}

/** For whoever helps the member. */
function shownCode(failure: unknown): string {
  const code = codeOf(failure);
  return /^[\w ]{2,40}$/.test(code) ? code : 'RETE';
}

const patience = 2_000;

/**
 * Whether what stands above has found its size, so that a block may come below it and stay where it is. It waits a
 * moment for that and no longer: a slow server must not keep everything else away.
 */
export function useInTurn(isAboveThere: boolean): boolean {
  const [late, setLate] = useState(false);
  useEffect(() => {
    if (isAboveThere) return;
    const timer = setTimeout(() => setLate(true), patience);
    return () => clearTimeout(timer);
  }, [isAboveThere]);
  return isAboveThere || late;
}
