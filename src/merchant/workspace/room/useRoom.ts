import { useRef, useState } from 'react';
import { doneButUnread } from '#/core/requests/apiError';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useIsOpen } from '#/core/screen/useIsOpen';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { type StoreAccess, storeRequest } from '../../storeRequest';
import { type RoomOverview, readRoom, roomFailure } from './room';

const nobody: RoomOverview = { rooms: [], tables: [], sessions: [], reservations: [] };

/** The store's tables and reservations, and the way to change them; `title` is the name of the tool. */
export function useRoom(store: StoreAccess, title: string) {
  const { origin, getToken, actorId, storeId } = store;
  const { t } = useAppPreferences();
  const { value, failure, loading, read, replace } = useReading({
    about: [origin, getToken, actorId, storeId],
    read: (signal) => readRoom(store, signal),
    // Colleagues seat and reserve on their own phones while this one lies beside the till.
    onReturn: 0,
  });
  /** Why the last press did nothing; until there is one, what became of the last reading shows. */
  const [refusal, setRefusal] = useState<string>();
  /** The last reading follows a press that was done. */
  const [isAfterPress, setAfterPress] = useState(false);
  const underway = useRef(new Set<string>());
  /** Those that may have been done: no answer came, nor the room that would show it. */
  const unclear = useRef(new Set<string>());
  const [sending, setSending] = useState(0);
  const isOpen = useIsOpen();

  function load() {
    setRefusal(undefined);
    setAfterPress(false);
    return read();
  }

  /**
   * Tells whether the store did it: without an answer, whether the room shows it as done. Two tables can be closed at
   * once, but a double tap doesn't open a second party at the same one: until the room was read again, it still shows
   * what is done already.
   */
  async function send(
    action: string,
    fields: Record<string, unknown>,
    isDone: (room: RoomOverview) => boolean,
  ): Promise<boolean> {
    const command = JSON.stringify([action, fields]);
    if (underway.current.has(command)) return false;
    underway.current.add(command);
    setSending(underway.current.size);
    setRefusal('');
    async function sendOnce() {
      const isThere = unclear.current.has(command) && isDone(await readRoom(store));
      if (!isThere) await storeRequest(store, action, fields);
    }
    try {
      await sendOnce();
    } catch (error) {
      setRefusal(roomFailure(error));
      // A colleague was faster, or only the answer was lost: pressed again on the old room it would go wrong again.
      const now = await readRoom(store).catch(() => undefined);
      if (now) replace(now);
      else unclear.current.add(command);
      settle(command);
      if (!isOpen.current) emitEndedElsewhere();
      const isMade = now !== undefined && isDone(now);
      if (isMade) setRefusal('');
      else if (!isOpen.current) {
        tellElsewhere(getToken, t, title, 'Operazione non confermata. Riapri lo strumento e controlla.');
      }
      return isMade;
    }
    unclear.current.delete(command);
    if (!isOpen.current) emitEndedElsewhere();
    void load().then(() => settle(command));
    setAfterPress(true);
    return true;
  }

  function settle(command: string) {
    underway.current.delete(command);
    setSending(underway.current.size);
  }

  return {
    room: value ?? nobody,
    /** Nothing was read yet. */
    isUnknown: value === undefined,
    busy: loading || sending > 0,
    error: refusal ?? (failure ? (isAfterPress ? doneButUnread : roomFailure(failure)) : ''),
    load,
    refuse: setRefusal,
    send,
  };
}
