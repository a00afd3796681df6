import { useEffect, useEffectEvent, useState } from 'react';
import { localParts } from '#/core/formats/storeTime';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { isStillOffered, type PickupSlots, validPickupSlots } from '../service/pickupTimes';
import { requestAsActor } from '../service/shopActor';
import { shopMessage } from '../service/shopMessage';
import { pickupDays } from '../service/shopTime';

export type PickupChoice = {
  origin: string;
  getToken: GetToken;
  storeId: string;
  /** The chosen slot; nothing for as soon as the order is ready. */
  value?: string | null;
  /** Null lets go of a slot that can't be had any more, or is of another day. */
  onChange(at: string | null): void;
  /** The day whose slots show while none is chosen; nothing for the first. */
  day?: string;
  /** Somebody has pressed a day. */
  onDay?(day: string | undefined): void;
  /** The order is being sent: what was chosen stays. */
  locked: boolean;
  /** Whether the store wants a slot to be chosen; null while that is being asked. */
  onAvailability?(storeId: string, enabled: boolean | null): void;
};

const dayOf = (at: string | null | undefined) => localParts(new Date(at ?? Number.NaN)).day || undefined;

/** Slots run out and pass while a customer makes up their mind. */
const offerLife = 60_000;

async function askForSlots({ origin, getToken, storeId }: PickupChoice, day?: string): Promise<PickupSlots> {
  const reply = await requestAsActor(origin, getToken, { action: 'slots', storeId, day });
  if (!validPickupSlots(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

/** The slots that a store offers on one day. */
export function usePickupSlots(choice: PickupChoice) {
  const { origin, getToken, storeId, value, locked } = choice;
  // Without one the shop takes the first.
  const [day, setDay] = useState(() => dayOf(value) ?? pickupDays().find((one) => one === choice.day));

  function showDay(chosen: string | undefined) {
    setDay(chosen);
    if (value) choice.onChange(null);
  }

  async function readSlots(signal: AbortSignal): Promise<PickupSlots> {
    try {
      return await askForSlots(choice, day);
    } catch (failure) {
      const isPastDay = day !== undefined && codeOf(failure) === 'INVALID_SLOT';
      if (isPastDay && !signal.aborted) showDay(undefined);
      throw failure;
    }
  }

  const reading = useReading({
    about: [origin, getToken, storeId],
    again: [day, locked],
    read: locked ? undefined : readSlots,
    every: offerLife,
    afterFailure: 'drop',
  });
  const answer = reading.loading ? undefined : reading.value;
  useSlotReport(choice, answer);

  const days = reading.value?.days ?? pickupDays();
  return {
    days,
    /** Its place in `days`. */
    chosenDay: Math.max(0, days.indexOf(day ?? '')),
    answer,
    busy: reading.loading,
    error: reading.failure === undefined ? '' : shopMessage(reading.failure),
    reload: reading.read,
    chooseDay(place: number) {
      const chosen = place === 0 ? undefined : days[place];
      showDay(chosen);
      choice.onDay?.(chosen);
    },
  };
}

/** Tells the cart whether its store wants a slot, and lets go of one that can't be had any more. */
function useSlotReport(choice: PickupChoice, answer: PickupSlots | undefined): void {
  const { storeId, locked } = choice;
  const enabled = answer?.enabled ?? null;
  const report = useEffectEvent(() => choice.onAvailability?.(storeId, enabled));
  // biome-ignore lint/correctness/useExhaustiveDependencies: told again for another store
  useEffect(() => {
    if (!locked) report();
  }, [storeId, locked, enabled]);

  const check = useEffectEvent((offer: PickupSlots) => {
    if (choice.value && !isStillOffered(offer, choice.value)) choice.onChange(null);
  });
  useEffect(() => {
    if (answer && !locked) check(answer);
  }, [answer, locked]);
}
