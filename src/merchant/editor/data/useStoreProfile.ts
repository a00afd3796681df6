import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { codeOf } from '#/core/requests/errorText';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import type { StoreAccess } from '../../storeRequest';
import {
  dataPatch,
  hasSameFields,
  hoursOf,
  needsReload,
  overtaken,
  type ProfileField,
  profileAfter,
  profileMessage,
  readingMessage,
  readProfile,
  type StoreHours,
  type StoreProfile,
  type StoreProfilePatch,
  type SwitchPatch,
  showsPatch,
  type TypedFields,
  updateProfile,
} from './storeProfile';

/** Where a message stands: beside what it is about. */
export type MessagePlace = 'top' | 'delivery' | 'slots';
type Message = { place: MessagePlace; text: string };

/** A store's profile, changed by one write at a time, each built on the newest revision. */
export function useStoreProfile(store: StoreAccess) {
  const { origin, getToken, actorId, storeId } = store;
  const { t } = useAppPreferences();
  const [typed, setTyped] = useState<TypedFields>({});
  /** As they are being changed; without a change those of the store show. */
  const [hours, setHours] = useState<StoreHours>();
  const unsaved = useLatest({ typed, hours });
  const [refusal, setRefusal] = useState<Message>();
  const { busy, run } = useOneAction();
  const {
    value: profile,
    failure,
    loading,
    read,
    change,
    replace,
  } = useReading<StoreProfile>({
    about: [origin, getToken, actorId, storeId],
    async read(signal, held) {
      const profile = await readProfile(store, signal);
      if (!signal.aborted && held) dropOutdated(held, profile);
      return profile;
    },
    onReturn: 60_000,
  });
  const isTyped = profile && !showsPatch(profile, dataPatch(profile, typed));
  useUnsaved([isTyped ? typed : null, hours], backLevel.page, !busy);

  /** What a colleague has changed meanwhile is not written over with what was typed before, unless that was saved. */
  function dropOutdated(before: StoreProfile, now: StoreProfile, saved: object = {}) {
    const { typed, hours } = unsaved.current;
    const drops = {
      fields: !('address' in saved) && Object.keys(typed).length > 0 && !hasSameFields(before, now),
      hours: !('openingHours' in saved) && hours !== undefined && !isSame(hoursOf(before), hoursOf(now)),
    };
    if (drops.fields) setTyped({});
    if (drops.hours) setHours(undefined);
    if (drops.fields || drops.hours) setRefusal({ place: 'top', text: overtaken });
  }

  function showSaved(now: StoreProfile, patch: StoreProfilePatch) {
    replace(now);
    if ('address' in patch) setTyped({});
    if ('openingHours' in patch) setHours(undefined);
    const text = savedText(patch);
    if (text && !getToken.hasLeft?.()) showToast(t(text));
  }

  async function write(patch: StoreProfilePatch, place: MessagePlace) {
    if (!profile?.native || loading) return;
    await run(async (leaving) => {
      setRefusal(undefined);
      try {
        showSaved(await updateProfile(store, profile.revision, patch), patch);
      } catch (error) {
        const now = await profileAfter(error, store);
        // Only an answer got lost, maybe the last one's. Told as not done, a switch would be turned back by the next press.
        if (now && showsPatch(now, patch)) {
          dropOutdated(profile, now, patch);
          return showSaved(now, patch);
        }
        const text = profileMessage(error, now !== undefined);
        setRefusal({ place, text });
        if (leaving.aborted) return tellElsewhere(getToken, t, 'Dati PV', text);
        if (needsReload(codeOf(error)) && (await read()).failure) setRefusal(undefined);
      }
    });
  }

  /** Lays what one of the cards has changed over the profile. */
  function fold(changed: Partial<StoreProfile>) {
    if (!profile) return;
    dropOutdated(profile, { ...profile, ...changed });
    change((now) => ({ ...now, ...changed }));
  }

  return {
    profile,
    typed,
    hours: hours ?? (profile && hoursOf(profile)),
    busy: busy || loading,
    /** For the cards' own writes: two at once would be built on the same revision, and the later one refused. */
    run,
    /** Once nothing could be read, that is all there is to do. */
    readAgain: profile || loading ? undefined : () => void read(),
    message: refusal ?? (failure ? { place: 'top' as const, text: readingMessage(failure) } : undefined),
    type: (field: ProfileField, text: string) => setTyped((now) => ({ ...now, [field]: text })),
    save: async () => profile && write(dataPatch(profile, typed), 'top'),
    turn: (patch: SwitchPatch, place: MessagePlace) => write(patch, place),
    changeHours: (next: StoreHours) => setHours(profile && isSame(next, hoursOf(profile)) ? undefined : next),
    saveHours: (patch: StoreProfilePatch) => write(patch, 'top'),
    fold,
  };
}

/** Names what was saved: other parts of the page may hold changes that were not. A switch that moves says enough. */
function savedText(patch: StoreProfilePatch): string {
  if ('openingHours' in patch) return 'Orari salvati.';
  return 'address' in patch ? 'Configurazione salvata.' : '';
}

export type StoreProfileState = ReturnType<typeof useStoreProfile>;
