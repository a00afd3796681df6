import { useEffect, useEffectEvent, useReducer, useState } from 'react';
import { localParts } from '#/core/formats/storeTime';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { requestAsActor } from '../service/shopActor';
import { shopMessage } from '../service/shopMessage';
import { pickupDays } from '../service/shopTime';
import { isStillOffered, type PickupSlots, validPickupSlots } from './pickupTimes';

export type PickupChoice = {
  origin: string;
  getToken: GetToken;
  storeId: string;
  /** The chosen slot; nothing for as soon as the order is ready. */
  value?: string | null;
  onChange(at: string | null): void;
  /** The order is being sent: what was chosen stays. */
  locked: boolean;
  /** Whether the store wants a slot to be chosen; null while that is being asked. */
  onAvailability?(storeId: string, enabled: boolean | null): void;
};

const dayOf = (at: string | null | undefined) => localParts(new Date(at ?? Number.NaN)).day || undefined;

/** The slots that a store offers on one day, read anew whenever something about the question changes. */
export function usePickupSlots(choice: PickupChoice) {
  const { origin, getToken, storeId, locked } = choice;
  const [days, setDays] = useState(() => pickupDays());
  // Without one the shop takes the first.
  const [day, setDay] = useState(() => dayOf(choice.value));
  const [answer, setAnswer] = useState<PickupSlots & { storeId: string }>();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const [round, reload] = useReducer((count: number) => count + 1, 0);

  const begin = useEffectEvent((about: string) => {
    setBusy(true);
    setError('');
    setAnswer(undefined);
    choice.onAvailability?.(about, null);
  });

  const take = useEffectEvent((about: string, reply: unknown) => {
    if (!validPickupSlots(reply)) throw new Error('SERVICE_UNAVAILABLE');
    if (reply.days) setDays(reply.days);
    setAnswer({ ...reply, storeId: about });
    choice.onAvailability?.(about, reply.enabled);
    if (choice.value && !isStillOffered(reply, choice.value)) choice.onChange(null);
  });

  const fail = useEffectEvent((failure: unknown) => {
    const isPastDay = day !== undefined && codeOf(failure) === 'INVALID_SLOT';
    if (!isPastDay) return setError(shopMessage(failure));
    choice.onChange(null);
    setDay(undefined);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each round asks once more
  useEffect(() => {
    if (locked) return;
    let isLatest = true;
    async function load() {
      begin(storeId);
      try {
        const reply = await requestAsActor(origin, getToken, { action: 'slots', storeId, day });
        if (isLatest) take(storeId, reply);
      } catch (failure) {
        if (isLatest) fail(failure);
      }
      if (isLatest) setBusy(false);
    }
    void load();
    return () => {
      isLatest = false;
    };
  }, [origin, getToken, storeId, day, locked, round]);

  return {
    days,
    /** Its place in `days`. */
    chosenDay: Math.max(0, days.indexOf(day ?? '')),
    answer: answer?.storeId === storeId ? answer : undefined,
    busy,
    error,
    reload,
    chooseDay(place: number): void {
      setDay(place === 0 ? undefined : days[place]);
      choice.onChange(null);
    },
  };
}
