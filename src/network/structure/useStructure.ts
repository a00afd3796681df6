import { useRef, useState } from 'react';
import { toggleChoice } from '#/core/toggleChoice';
import type { ReadyNetwork } from '#/member/networkFormat';
import { type NetworkTreeNode, networkTree, qualificationTree } from '#/wallet/networkTree';
import type { Qualification } from './qualifications';
import type { DrawingHandle } from './WideDrawing';
import type { Point } from './window';
import { zooming } from './zooming';

type Shown = {
  memberId: string;
  /** Whose people show. */
  expanded: ReadonlySet<string>;
  /** Shows only people of this qualification. */
  filter: Qualification | null;
  scale: number;
  /** Where the drawing begins, unless at the member. */
  start?: Point;
};

/** Whom the drawings show. */
export type People = Pick<Shown, 'memberId' | 'expanded' | 'filter'> & {
  /** Whoever the filter lets through. */
  tree: ReadonlyMap<string, NetworkTreeNode>;
  /** Shows or hides whoever stands below somebody. */
  toggle(id: string): void;
};

const atFirst = (memberId: string): Shown => ({
  memberId,
  expanded: new Set([memberId]),
  filter: null,
  scale: 1,
});

export type Structure = ReturnType<typeof useStructure>;

/** What shows of the network, and how. */
export function useStructure(network: ReadyNetwork) {
  const { memberId } = network;
  const [view, setView] = useState<'tree' | 'graph' | 'map'>('tree');
  const [isFull, setFull] = useState(false);
  const drawing = useRef<DrawingHandle>(null);
  const [shown, setShown] = useState(() => atFirst(memberId));
  if (shown.memberId !== memberId) setShown(atFirst(memberId));

  const { expanded, filter, scale, start } = shown;
  const tree = qualificationTree(networkTree(network), memberId, filter ?? 'all');
  const change = (changes: Partial<Shown>) => setShown((now) => ({ ...now, ...changes }));
  const toggle = (id: string) => setShown((now) => ({ ...now, expanded: toggled(now.expanded, id) }));
  const people: People = { memberId, expanded, filter, tree, toggle };

  return {
    people,
    view,
    isFull,
    drawing,
    scale,
    start,
    ...zooming(scale, (next) => change({ scale: next })),
    choose: (qualification: Shown['filter']) => change({ filter: qualification, start: undefined }),
    show(next: typeof view) {
      change({ start: undefined });
      setView(next);
    },
    /** Fills the screen with the drawing, or takes it back; it stays where it stands. */
    resize() {
      change({ start: drawing.current?.held() });
      setFull(!isFull);
    },
  };
}

export function toggled(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return new Set(toggleChoice([...ids], id));
}
