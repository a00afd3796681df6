import { useState } from 'react';
import type { NetworkControlQuery } from '#/network/control/controlDocument';
import { useLeaving } from '#/ui/NativeBack';
import { type AdminArea, type AdminTool, adminCatalog } from './catalogue';
import type { ControlKind } from './controlParams';

const start = adminCatalog[0] as AdminTool;

type Place = {
  /** Whose tools are listed; the tool that is open may be another area's. */
  area: AdminArea;
  tool: AdminTool;
  /** What the network's audit shows first. */
  query?: NetworkControlQuery;
  /** What the stores' tools look for first. */
  storeSearch: string;
  /** Counts what is looked for: the panel that shows it begins anew. */
  searches: number;
  /** Counts the tools that were opened: the page goes to each. */
  openings: number;
};

const beginning: Place = { area: start.area, tool: start, storeSearch: '', searches: 0, openings: 0 };

/** Where an administrator is in the console, and the ways from there. */
export function useCentre() {
  const [place, setPlace] = useState(beginning);
  const [kind, setKind] = useState<ControlKind>('walletId');
  const leaving = useLeaving();

  function go(id: string, sought: Pick<Place, 'query'> & { storeSearch?: string } = {}) {
    const tool = adminCatalog.find((row) => row.id === id);
    if (!tool) return;
    setPlace((before) => {
      const { query, storeSearch = '' } = sought;
      const isSought = query || storeSearch || before.query || before.storeSearch;
      const searches = before.searches + (isSought ? 1 : 0);
      return { area: tool.area, tool, query, storeSearch, searches, openings: before.openings + 1 };
    });
  }

  /** Opened again, a tool keeps what is written in it. */
  const open: typeof go = (id, sought) =>
    id === place.tool.id ? go(id, sought) : leaving(() => go(id, sought));

  return {
    place,
    /** Whose identifier was asked for last. */
    kind,
    setKind,
    isAtStart: place.tool === start,
    open: (id: string) => open(id),
    toStart: () => open(start.id),
    chooseArea(area: AdminArea) {
      if (area === start.area) open(start.id);
      else setPlace((before) => ({ ...before, area }));
    },
    searchMembers: (query: string) => open('pl_enterprise', { query: { action: 'directory', query } }),
    searchStores: (storeSearch: string) => open('pv_management', { storeSearch }),
    openEditor: (storeSearch: string) => open('pv_editor', { storeSearch }),
    audit: (query: NetworkControlQuery) => open(place.tool.id, { query }),
  };
}

export type Centre = ReturnType<typeof useCentre>;
