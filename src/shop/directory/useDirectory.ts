import { useRef, useState } from 'react';
import { positionNow } from '#/core/position';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { useReading } from '#/core/screen/useReading';
import { askForLocation } from '#/platform/location';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { Place } from '#/ui/maps/projection';
import { catalogSnapshot } from '../service/referenceCatalogue';
import type { ShopStore } from '../service/shopContext';
import { type StoreOpenState, storeOpenState } from '../service/shopTime';
import { type Follows, readFollows, setFollow } from './follows';
import { directoryResults, distanceKm, sortDirectory } from './search';

/** So many cards show at first, and so many more each time. */
export const DIRECTORY_PAGE_SIZE = 24;

export type DirectoryProps = {
  stores: readonly ShopStore[];
  onSelect(storeId: string): void;
  origin: string;
  getToken: GetToken;
  /** Without one there is nobody who could follow stores. */
  actorId?: string;
  initialCategory?: string;
  /** The moment for what begins and ends by itself. */
  time: number;
};

/** "all" stands for no filter. */
export type Filters = { query: string; category: string; city: string; openNow: boolean };

export const noFilters: Filters = { query: '', category: 'all', city: 'all', openNow: false };

/** A store with what depends on the moment and on the person. */
export type Found = {
  name: string;
  store: ShopStore;
  opening: StoreOpenState;
  distance: number | null;
  followed: boolean;
};

/** What the directory shows, and what changes it. */
export function useDirectory({ stores, initialCategory = 'all', ...who }: Omit<DirectoryProps, 'time'>) {
  const [view, setView] = useState({
    filters: { ...noFilters, category: initialCategory },
    shown: DIRECTORY_PAGE_SIZE,
    // One moment for the filter, the order and the badges, so that they never disagree.
    now: new Date(),
    stores,
  });
  const [error, setError] = useState('');
  const follows = useFollows(who);
  // Coming late they would push the cards away under the finger. Nobody waits for them for long.
  const isSorting = useJustAppeared(1_000) && follows.loading;
  const position = usePosition(setError);
  if (view.stores !== stores) setView({ ...view, now: new Date(), stores });

  const { filters, now, shown } = view;
  const results = found(stores, filters, now, position.held, follows.followed);
  return {
    filters,
    results,
    isSorting,
    shown: isSorting ? [] : results.slice(0, shown),
    error,
    follows,
    position,
    filter(changes: Partial<Filters>): void {
      const now = new Date();
      setView((before) => ({
        ...before,
        filters: { ...before.filters, ...changes },
        shown: DIRECTORY_PAGE_SIZE,
        now,
      }));
    },
    showMore: () => setView((before) => ({ ...before, shown: before.shown + DIRECTORY_PAGE_SIZE })),
  };
}

export type Directory = ReturnType<typeof useDirectory>;

function found(
  stores: readonly ShopStore[],
  { query, category, city, openNow }: Filters,
  now: Date,
  position: Place | null,
  followed: Follows,
): Found[] {
  const matching = directoryResults(stores, catalogSnapshot.items, query, category, city)
    .map((store) => ({
      name: store.name,
      store,
      opening: storeOpenState(store.openingHours, store.specialHours, now),
      distance: position && distanceKm(position, store),
      followed: followed?.has(store.id) ?? false,
    }))
    .filter(({ opening }) => !openNow || opening.open);
  return sortDirectory(
    matching,
    ({ opening }) => opening.open,
    ({ distance }) => distance,
    (one) => one.followed,
  );
}

type Who = Pick<DirectoryProps, 'origin' | 'getToken' | 'actorId'>;

function useFollows({ origin, getToken, actorId }: Who) {
  const { t } = useAppPreferences();
  const {
    value: followed = null,
    loading,
    change,
  } = useReading<Follows>({
    about: [origin, actorId],
    again: [getToken],
    read: actorId ? (signal) => readFollows(origin, getToken, actorId, signal) : undefined,
    afterFailure: 'drop',
  });
  const [saving, setSaving] = useState('');
  const isSaving = useRef(false);

  async function toggle(storeId: string) {
    if (!actorId || !followed || isSaving.current) return;
    isSaving.current = true;
    setSaving(storeId);
    try {
      const now = await setFollow(origin, getToken, actorId, storeId, !followed.has(storeId));
      change(() => now);
    } catch (error) {
      const isFull = codeOf(error) === 'FOLLOW_LIMIT';
      const text = isFull
        ? 'Hai raggiunto il massimo di 200 negozi preferiti.'
        : 'Non sono riuscito a salvare il preferito. Riprova.';
      // The star may stand far down the list.
      showToast(t(text), 'long');
    }
    isSaving.current = false;
    setSaving('');
  }

  return { followed, loading, saving, toggle };
}

function usePosition(tell: (error: string) => void) {
  const [held, setHeld] = useState<Place | null>(null);
  const [locating, setLocating] = useState(false);

  async function locate() {
    if (locating) return;
    setLocating(true);
    tell('');
    try {
      const { granted } = await askForLocation();
      if (granted) setHeld(await positionNow());
      else tell('Posizione non concessa: l’ordinamento per distanza non è disponibile.');
    } catch {
      tell('Posizione non disponibile. Riprova all’aperto.');
    }
    setLocating(false);
  }

  return { held, locating, locate };
}
