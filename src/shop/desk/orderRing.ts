import { createRing, type Ring } from '#/platform/sounds';
import { Vibration } from '#/ui/kit';
import {
  isSoundOff,
  type ObservedOrder,
  type OrderAlertSession,
  type OrderSoundPreferences,
  observePendingOrders,
  orderAlertQuiet,
} from './orderSound';

type Situation = {
  orders: readonly ObservedOrder[];
  /** Nobody is at the desk: what comes now rings when somebody is. */
  paused: boolean;
  enabled: boolean;
  /** None while they are unknown: then nothing rings. */
  preferences?: OrderSoundPreferences;
  /** The last attempt to play failed. */
  failed: boolean;
};

const ringInterval = 4_000;
const pulses = [0, 200, 100, 200, 100, 400];

let player: Ring | undefined;

function hush() {
  try {
    player?.pause();
  } catch {
    // A player that can't pause isn't playing.
  }
}

/** Rings for new orders, again and again until none waits any more. */
export function createOrderRing({ seen }: OrderAlertSession, onFailure: () => void) {
  let now: Situation | undefined;
  /** A new order has asked for the sound. */
  let armed = false;
  let vibrating = false;
  /** Counts the repeat loops: what an earlier one still waits for must change nothing. */
  let loop = 0;
  let timer: ReturnType<typeof setInterval> | undefined;

  function mayRing(): boolean {
    if (!now?.preferences || now.paused || now.failed || !now.enabled || !armed) return false;
    return !isSoundOff(now.preferences) && !orderAlertQuiet(now.preferences);
  }

  function observe({ orders, paused, enabled, preferences }: Situation) {
    if (paused || !preferences) return;
    const { pending, fresh } = observePendingOrders(seen, orders);
    if (pending === 0) {
      armed = false;
      stop();
    } else if (fresh.length > 0 && enabled && !isSoundOff(preferences) && !orderAlertQuiet(preferences)) {
      armed = true;
    }
  }

  async function ring(mine: number) {
    if (!mayRing()) return hush();
    const isWanted = () => mine === loop && mayRing();
    try {
      player ??= createRing(require('../../../assets/sounds/pv-new-order.wav'));
      const { rewind, play } = player;
      await rewind();
      if (isWanted()) await play();
    } catch {
      if (mine !== loop) return;
      // The next attempt begins with a new one.
      player = undefined;
      if (now?.preferences?.vibrationEnabled && isWanted()) {
        vibrating = true;
        Vibration.vibrate(pulses);
      }
      onFailure();
    }
  }

  function stop() {
    hush();
    if (vibrating) Vibration.cancel();
    vibrating = false;
  }

  function endLoop() {
    loop += 1;
    clearInterval(timer);
    hush();
  }

  return {
    /** Takes what holds from now on; the sound and its interval start anew. */
    follow(situation: Situation) {
      endLoop();
      now = situation;
      observe(situation);
      if (!situation.enabled) armed = false;
      if (situation.paused || !situation.enabled) return stop();
      const mine = loop;
      void ring(mine);
      timer = setInterval(ring, ringInterval, mine);
    },

    close() {
      endLoop();
      stop();
    },
  };
}
