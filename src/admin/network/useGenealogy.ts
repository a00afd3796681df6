import { useState } from 'react';
import { createStore, useStore } from '#/core/screen/store';
import { useReading } from '#/core/screen/useReading';
import { toggleChoice } from '#/core/toggleChoice';
import { useSearchText } from '../useSearchText';
import type { Account } from '../useToolReading';
import { type GenealogyNode, readChildren, readPath, readRoots, searchMembers } from './genealogy';
import { useMembersApi } from './membersApi';

type Tree = {
  /** Members whose people show, and members whose people are on their way. */
  open: readonly string[];
  loading: readonly string[];
  /** Who stands below a member; asked for once. */
  below: ReadonlyMap<string, GenealogyNode[]>;
  /** From a member to the root. */
  path?: GenealogyNode[];
  isTracing: boolean;
  /** Counts the ways found. */
  traced: number;
  /** Of whatever was read last. */
  failure?: unknown;
};

export type Genealogy = ReturnType<typeof useGenealogy>;

/** The matrix as it is unfolded member by member, and the way from a member up to its root. */
export function useGenealogy(account: Account) {
  const { origin, getToken } = account;
  const api = useMembersApi(account);
  const [tree] = useState(() =>
    createStore<Tree>({ open: [], loading: [], below: new Map(), isTracing: false, traced: 0 }),
  );
  const { text, setText, query } = useSearchText();

  /** Reads for the screen: a failure shows unless the reply is no longer wanted. */
  async function telling<T>(signal: AbortSignal, reading: Promise<T>): Promise<T> {
    return reading.catch((failure) => {
      if (!signal.aborted) tree.change({ failure });
      throw failure;
    });
  }

  const roots = useReading({
    about: [origin, getToken],
    read: async (signal) => {
      tree.change({ failure: undefined });
      const answer = await telling(signal, readRoots(api()));
      const [first] = answer.roots;
      if (first && !signal.aborted) void unfold(first.memberId);
      return answer;
    },
  });

  const found = useReading({
    about: [origin, getToken, query],
    read: query.length < 2 ? undefined : (signal) => telling(signal, searchMembers(api(), query)),
  });

  async function unfold(memberId: string) {
    const { below, loading } = tree.now;
    if (loading.includes(memberId)) return;
    if (!below.has(memberId)) {
      tree.change({ failure: undefined, loading: [...loading, memberId] });
      const isRead = await readBelow(memberId);
      tree.change({ loading: tree.now.loading.filter((id) => id !== memberId) });
      if (!isRead) return;
    }
    const { open } = tree.now;
    if (!open.includes(memberId)) tree.change({ open: [...open, memberId] });
  }

  async function readBelow(memberId: string): Promise<boolean> {
    try {
      const children = await readChildren(api(), memberId);
      tree.change({ below: new Map(tree.now.below).set(memberId, children) });
      return true;
    } catch (failure) {
      tree.change({ failure });
      return false;
    }
  }

  function toggle(memberId: string) {
    const { open, loading } = tree.now;
    if (loading.includes(memberId)) return;
    if (open.includes(memberId)) tree.change({ open: toggleChoice(open, memberId) });
    else void unfold(memberId);
  }

  async function trace(memberId: string) {
    if (tree.now.isTracing) return;
    tree.change({ failure: undefined, isTracing: true });
    try {
      const path = await readPath(api(), memberId);
      tree.change({ path, traced: tree.now.traced + 1 });
      setText('');
    } catch (failure) {
      tree.change({ failure });
    }
    tree.change({ isTracing: false });
  }

  return {
    ...useStore(tree, (now) => now),
    roots,
    text,
    setText,
    /** Nothing while there is too little to look for. */
    found: text.trim().length < 2 ? undefined : found.value,
    isSearching: found.loading,
    toggle,
    trace,
    closePath: () => tree.change({ path: undefined }),
  };
}
