import { useRef, useState } from 'react';
import { createStore, useStore } from '#/core/screen/store';
import { useReading } from '#/core/screen/useReading';
import { xOf } from '#/network/structure/GraphDrawing';
import { toggled } from '#/network/structure/useStructure';
import type { DrawingHandle } from '#/network/structure/WideDrawing';
import type { Account } from '../useToolReading';
import { type GenealogyNode, readChildren, readRoots } from './genealogy';
import { useMembersApi } from './membersApi';
import { type GraphFilter, graphMember, graphOf, type Shown, withChildren } from './networkGraph';

type Graph = Shown & {
  /** Counts how often a root was picked: what was asked for before is of no use any more. */
  picks: number;
  /** Whose people are on their way, and whose are known. */
  loading: ReadonlySet<string>;
  loaded: ReadonlySet<string>;
  failure?: unknown;
  /** Below whom the last reading failed. */
  failedId?: string;
};

const nobody: ReadonlySet<string> = new Set();
const atFirst: Graph = {
  members: new Map(),
  rootId: '',
  filter: 'all',
  open: nobody,
  picks: 0,
  loading: nobody,
  loaded: nobody,
};

export type NetworkGraph = ReturnType<typeof useNetworkGraph>;

/** The matrix below one of its roots, as far as it was opened. */
export function useNetworkGraph(account: Account) {
  const { origin, getToken } = account;
  const api = useMembersApi(account);
  const [graph] = useState(() => createStore(atFirst));
  const drawing = useRef<DrawingHandle>(null);

  const roots = useReading({
    about: [origin, getToken],
    read: async (signal) => {
      const { roots } = await readRoots(api());
      if (roots[0] && !signal.aborted) pick(roots[0]);
      return roots;
    },
  });

  function pick(root: GenealogyNode) {
    const { memberId } = root;
    graph.change({
      members: new Map([[memberId, graphMember(root, 0)]]),
      rootId: memberId,
      isolatedId: undefined,
      open: new Set([memberId]),
      picks: graph.now.picks + 1,
      failedId: undefined,
      loading: nobody,
      loaded: nobody,
    });
    void readBelow(memberId);
  }

  /** Tells whether everybody directly below is known now. */
  async function readBelow(id: string): Promise<boolean> {
    const { picks, loaded, loading } = graph.now;
    if (loaded.has(id)) return true;
    if (loading.has(id)) return false;
    graph.change({ failure: undefined, loading: toggled(loading, id) });
    const answer = await readChildren(api(), id).catch((failure) => ({ failure, failedId: id }));
    if (graph.now.picks !== picks) return false;
    const isRead = Array.isArray(answer);
    const changes = isRead
      ? { loaded: toggled(graph.now.loaded, id), members: withChildren(graph.now.members, id, answer) }
      : answer;
    change({ ...changes, loading: toggled(graph.now.loading, id) }, id);
    return isRead;
  }

  /** Somebody stays where they are on the screen, while others make room. */
  function change(changes: Partial<Graph>, id: string) {
    const before = xOf(graphOf(graph.now), id);
    graph.change(changes);
    drawing.current?.follow({ x: xOf(graphOf(graph.now), id) - before, y: 0 });
  }

  async function toggle(id: string) {
    const { loading, open } = graph.now;
    if (loading.has(id)) return;
    if (open.has(id) || (await readBelow(id))) change({ open: toggled(graph.now.open, id) }, id);
  }

  /** Asks again for what failed: the roots, or whoever stands below somebody. */
  function retry() {
    const { rootId, failedId = rootId, open } = graph.now;
    if (!rootId) void roots.read();
    else void (open.has(failedId) ? readBelow(failedId) : toggle(failedId));
  }

  const { members, rootId, isolatedId, filter, open, ...state } = useStore(graph, (now) => now);
  return {
    ...state,
    roots,
    rootId,
    isolatedId,
    filter,
    open,
    drawing,
    /** What is drawn: another root, branch or qualification begins at its top again. */
    view: [state.picks, isolatedId, filter].join(' '),
    layout: graphOf({ members, rootId, isolatedId, filter, open }),
    pick,
    toggle,
    isolate: (id?: string) => graph.change({ isolatedId: id }),
    choose: (qualification: GraphFilter) => graph.change({ filter: qualification }),
    retry,
  };
}
