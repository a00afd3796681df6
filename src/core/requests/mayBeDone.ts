import { ApiError } from './apiError';
import { CommandFailure } from './confirmedCommand';
import { codeOf } from './errorText';
import { within } from './exchange';
import { isRefusal } from './refusal';

/** The request stayed on the phone: it had nowhere to go, or nobody to go for. */
const isUnsent = (failure: unknown) => ['UNAUTHENTICATED', 'INVALID_ORIGIN'].includes(codeOf(failure));

/**
 * Whether the circuit may have done what failed: it was sent, and the circuit didn't refuse it. Screens then say that
 * the outcome is unknown, and look; after any other failure they may say that nothing was done.
 */
export function mayBeDone(failure: unknown): boolean {
  // Without a network the session has no token to send with, and fails like a reading.
  if (failure instanceof ApiError) return failure.status === 408 || failure.status >= 500;
  if (failure instanceof CommandFailure) return failure.retryable;
  return !isRefusal(failure) && !isUnsent(failure);
}

/**
 * Waits for a command. Where only its answer got lost, what is read then shows that it was done: whoever is told to do
 * it again would do it twice, or be refused. Fails for what was not done, and for what nobody can tell. `isDone` looks
 * for just what was asked for, its amount or time included: it decides after a refusal too, and that a thing has changed
 * or gone may be somebody else's doing.
 */
export async function doneOrFound<T>(
  sending: Promise<unknown>,
  read: () => Promise<T>,
  isDone: (now: T) => boolean,
): Promise<void> {
  try {
    await sending;
  } catch (failure) {
    if (isUnsent(failure)) throw failure;
    // An earlier try of the same may have been done: then this one was refused. A bad line may spoil the first look.
    const look = () => read().then(isDone);
    // Whoever has waited for an answer waits little longer.
    const limit = { ms: 10_000, failure: () => new Error('RESULT_UNKNOWN') };
    const isFound = await within(limit, () => look().catch(look)).catch(() => false);
    if (!isFound) throw failure;
  }
}

/** What a command fails with that may have been carried out: an area's texts say where to look. */
export const OUTCOME_OPEN = 'OUTCOME_OPEN';

/** A command whose failure tells by its code whether it may have been carried out. */
export async function withOutcome<T>(sending: Promise<T>): Promise<T> {
  try {
    return await sending;
  } catch (failure) {
    throw mayBeDone(failure) ? new Error(OUTCOME_OPEN) : failure;
  }
}

const turningAway = [401, 403, 408, 429];

/** A refusal of the person or of the moment: it says nothing of a command that was sent before. */
export const isTurnedAway = (failure: unknown): boolean =>
  turningAway.includes((failure as { status?: number } | null)?.status ?? 0);

/**
 * Sends a command that may come twice, since the service knows it by its key or it only sets something: once more where
 * the answer may have got lost. The second one tells what became of it. Whoever waits on a dead line waits twice as
 * long: it is for what ends within some 15 s.
 */
export async function sentOnceMore<T>(send: () => Promise<T>): Promise<T> {
  try {
    return await send();
  } catch (failure) {
    if (!mayBeDone(failure)) throw failure;
    return send().catch((second) => {
      const isAbout = !mayBeDone(second) && !isUnsent(second) && !isTurnedAway(second);
      throw isAbout ? second : failure;
    });
  }
}
