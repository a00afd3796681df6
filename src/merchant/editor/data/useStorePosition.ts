/*
 * Holds a store's position as two texts that the map, the address search, the phone's location and
 * the number fields all write to. The place to be sent is derived from these texts on every
 * render, and saving goes through the action runner that the caller hands in. The result leaves
 * through onRead with an outcome, from which the next start of the hook takes its message and a
 * place still unsaved. Address suggestions have a hook of their own, which shares the message.
 */
import { useState } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import { type RunAction, useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { Place } from '#/ui/maps/projection';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import type { StoreAccess } from '../../storeRequest';
import {
  type AddressSuggestion,
  canSuggest,
  enteredPlace,
  positionFailure,
  positionHere,
  searchAddress,
  searchFailure,
  suggestDelayMs,
  type TypedPlace,
  typedPlace,
} from './storePosition';
import { profileAfter, type StoreProfile, updateProfile } from './storeProfile';

export type SavedPosition = Pick<StoreProfile, 'latitude' | 'longitude' | 'revision'>;

/** What a saving leaves for the card that begins anew after it: its words, and a place that is still to be saved. */
export type Outcome = { told: string; unsaved?: Place };

type Position = {
  store: StoreAccess;
  latitude: number | null;
  longitude: number | null;
  revision: StoreProfile['revision'];
  canEdit: boolean;
  run: RunAction;
  last?: Outcome;
  /** Where the store stands by now, whether or not the saving moved it. */
  onRead(now: SavedPosition, outcome: Outcome): void;
};

const saved = 'Posizione salvata.';

/** A store's position as it is being put right: by map, by address, by the phone's own or as numbers. */
export function useStorePosition({ latitude, longitude, canEdit, last, ...position }: Position) {
  const { store, revision, run, onRead } = position;
  const { t } = useAppPreferences();
  // Both coordinates are needed to make a place. The test is against null, so a coordinate of 0
  // still counts.
  const stored = latitude === null || longitude === null ? undefined : { latitude, longitude };
  // A place whose saving was refused comes before the stored one, so it can be sent again without
  // being entered anew. Both serve only as the starting value: later changes of the given
  // coordinates don't touch the typed texts.
  const first = last?.unsaved ?? stored;
  const [typed, setTyped] = useState<TypedPlace>(first ? typedPlace(first) : { latitude: '', longitude: '' });
  const [message, setMessage] = useState(last?.told ?? '');
  /** Each moves the map to the entered position. */
  const [focus, setFocus] = useState(0);
  const [saving, setSaving] = useState(false);
  const locating = useOneAction();
  const address = useAddressSearch(store, canEdit, setMessage);
  const latest = useLatest(typed);
  const entered = enteredPlace(typed);
  useUnsaved(typed, backLevel.page, !saving, last?.unsaved !== undefined);

  // A counter instead of a flag, so going to the same place twice still moves the map. Dragging
  // sets the texts without it, since the map already stands there.
  function goTo(place: Place) {
    setTyped(typedPlace(place));
    setFocus((times) => times + 1);
  }

  function pick({ label, ...place }: AddressSuggestion) {
    goTo(place);
    // Marks the label as picked; put in as an ordinary search text, it would start another search.
    address.settle(label);
    setMessage('Posizione trovata. Controlla il segnaposto e tocca «Salva posizione».');
  }

  function drag(centre: Place) {
    if (!canEdit) return;
    setMessage('');
    setTyped(typedPlace(centre));
  }

  function locate() {
    // Finding the phone takes time. The place is used only if the typed object is still the one
    // from the press; typing or dragging meanwhile makes a new object, and that newer entry stays.
    // A text instead of a place is the reason for failing.
    void locating.run(async () => {
      setMessage('');
      const found = await positionHere();
      if (typeof found === 'string') setMessage(found);
      else if (latest.current === typed) goTo(found);
    });
  }

  function save() {
    if (!entered || !canEdit) return;
    void run(async (leaving) => {
      setSaving(true);
      setMessage('');
      try {
        // Sends the revision this position was read with. The coordinates handed on are those of
        // the reply, not the typed ones, together with the revision for the next change.
        const { latitude, longitude, revision: next } = await updateProfile(store, revision, entered);
        setMessage(saved);
        onRead({ latitude, longitude, revision: next }, { told: saved });
      } catch (error) {
        // Gives a profile only when the change may have been made after all or another change came
        // first, and the store could be read. If 45.46 and 9.19 were sent, the answer got lost and
        // the store now shows both, the saving counts as done. Without a profile the comparison is
        // false and the refusal stands.
        const now = await profileAfter(error, store);
        const refusal = positionFailure(error, now !== undefined);
        const isSaved = now?.latitude === entered.latitude && now.longitude === entered.longitude;
        setMessage(isSaved ? saved : refusal);
        // With the page left, its own message would go unseen, so a refusal is told elsewhere.
        if (!isSaved && leaving.aborted) tellElsewhere(store.getToken, t, 'Posizione sulla Mappa', refusal);
        // The refused place goes along as unsaved, while the newly read revision lets the next
        // attempt build on the current state.
        if (now) onRead(now, isSaved ? { told: saved } : { told: refusal, unsaved: entered });
      }
      setSaving(false);
    });
  }

  return {
    typed,
    entered,
    focus,
    address,
    message,
    saving,
    locating: locating.busy,
    type(field: keyof TypedPlace, text: string) {
      setMessage('');
      setTyped((now) => ({ ...now, [field]: text }));
    },
    pick,
    drag,
    locate,
    save,
  };
}

/** Looks for an address once somebody pauses in typing it. */
function useAddressSearch(store: StoreAccess, canEdit: boolean, tell: (text: string) => void) {
  const [asked, setAsked] = useState({ text: '', isPicked: false });
  const { text, isPicked } = asked;
  // A picked address, a text that canSuggest turns down or a missing right to edit leaves the
  // reading without a read function, and hides earlier suggestions as well.
  const isWanted = canEdit && !isPicked && canSuggest(text);
  const { value, loading, read } = useReading<AddressSuggestion[]>({
    about: [store.storeId, text],
    read: isWanted
      ? (signal) => {
          tell('');
          // The failure is told only while this search is still wanted, then thrown on so that the
          // reading ends as failed and not as an empty result.
          return searchAfterPause(store, text, signal).catch((failure) => {
            if (!signal.aborted) tell(searchFailure(failure));
            throw failure;
          });
        }
      : undefined,
  });
  return {
    text,
    searching: isWanted && loading,
    suggestions: (isWanted && value) || [],
    isUnknown: isWanted && !loading && value?.length === 0,
    search(text: string) {
      tell('');
      setAsked({ text, isPicked: false });
    },
    searchAgain: read,
    /** Shows the address that was found, and looks for no other. */
    settle: (text: string) => setAsked({ text, isPicked: true }),
  };
}

async function searchAfterPause(store: StoreAccess, text: string, signal: AbortSignal) {
  // The wait itself isn't cut short. The signal is looked at afterwards, so a text that was
  // replaced during the pause sends no request.
  await new Promise((resolve) => setTimeout(resolve, suggestDelayMs));
  return signal.aborted ? [] : searchAddress(store, text);
}
