import { useEffect, useEffectEvent } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import type { EnabledContext } from '#/member/chatClient';

/** What the conversation's screen learns from its composer. */
export type ComposerState = {
  group: boolean;
  foundations: boolean;
  canBlock: boolean;
  blockedByMe: boolean;
  presenceHidden: boolean;
  /** By either side. */
  blocked: boolean;
  mutedUntil: string | null;
  /** Something is on its way, waits to be sent again, or is being recorded. */
  busy: boolean;
  toggleBlock(): void;
  /** Reads again what the member may do here. */
  refresh(): Promise<unknown>;
};

type Options = Pick<ComposerState, 'busy' | 'toggleBlock' | 'refresh'> & {
  context: EnabledContext;
  onState(state: ComposerState | null): void;
};

export const isBlocked = ({ blockedByMe, blockedByOther }: EnabledContext): boolean =>
  Boolean(blockedByMe || blockedByOther);

/** Tells the conversation's screen how things stand, until the composer closes. */
export function useComposerState({ context, busy, toggleBlock, refresh, onState }: Options): void {
  const latest = useLatest({ toggleBlock, refresh });
  const tell = useEffectEvent((state: ComposerState | null) => onState(state));
  useEffect(() => {
    const { group, foundations, canBlock, blockedByMe, presenceHidden, mutedUntil } = context;
    tell({
      group: Boolean(group),
      foundations: Boolean(foundations),
      canBlock: Boolean(canBlock),
      blockedByMe: Boolean(blockedByMe),
      presenceHidden: Boolean(presenceHidden),
      blocked: isBlocked(context),
      mutedUntil: mutedUntil ?? null,
      busy,
      toggleBlock: () => latest.current.toggleBlock(),
      refresh: () => latest.current.refresh(),
    });
  }, [context, busy, latest]);
  useEffect(() => () => tell(null), []);
}
