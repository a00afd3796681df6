/*
 * Reads the rights of one store's staff and carries a change of one profile from draft to
 * confirmed command. Opening a profile makes a draft, saving turns the draft into a command, and
 * useKeptCommand sends it and is given the reading that renews the list. When the service answers
 * that the command was overtaken, a draft stays on show and isComparing turns on, until the choice
 * is adopted onto the present state or the draft is closed. The loss of the acting account's own
 * right is noted in both a ref and a state, and stops the reading that would follow a command.
 */
import { useRef, useState } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { commandOf, draftOf, type PermissionDraft, recoveredDraft, renewed } from './permissionDraft';
import { isForbidden, isOvertaken, staffPermissionMessage } from './staffPermissionMessages';
import {
  readStaffPermissions,
  type StaffPermissionCommand,
  type StaffPermissionProfile,
  type StaffPermissionReceipt,
  type StaffScope,
  saveStaffPermissions,
  staffPermissionStore,
} from './staffPermissions';

/** The rights that a store's people hold, and the change of one person's that is being made. */
export function useStaffPermissions(scope: StaffScope, getToken: GetToken) {
  const { t } = useAppPreferences();
  const [draft, setDraft] = useState<PermissionDraft>();
  const [isComparing, setComparing] = useState(false);
  const [isLost, setLost] = useState(false);
  // Nothing is read after the right has gone, also before the screen has taken notice.
  const hasLost = useRef(false);

  // Sets the ref beside the state because a closure made in an earlier render would still see the
  // old state, while the ref tells the loss at once.
  function lose() {
    hasLost.current = true;
    setLost(true);
  }

  const reading = useReading({
    about: [scope.origin, scope.actorId, scope.merchantId, getToken],
    async read(signal) {
      try {
        return await readStaffPermissions(scope, getToken, signal);
      } catch (failure) {
        // The failure of an aborted reading is passed on but does not count as a loss of the
        // right.
        if (isForbidden(failure) && !signal.aborted) lose();
        throw failure;
      }
    },
    afterFailure: 'drop',
  });
  const permissions = reading.value;

  const command = useKeptCommand<StaffPermissionCommand, StaffPermissionCommand, StaffPermissionReceipt>({
    store: staffPermissionStore(scope),
    record: (given) => given,
    async send(pending) {
      try {
        const receipt = await saveStaffPermissions(scope, getToken, pending);
        // The saving itself succeeded here, so the receipt is returned as usual, and only later
        // readings are affected.
        if (receipt.accessRevoked) lose();
        return receipt;
      } catch (failure) {
        if (isForbidden(failure)) lose();
        if (isOvertaken(failure)) {
          // An open draft wins over the command. With none open, as can happen when a kept command
          // is resumed, one is rebuilt from what was sent.
          setDraft((open) => open ?? recoveredDraft(pending, permissions));
          setComparing(true);
        }
        throw failure;
      }
    },
    isFinal: isOvertaken,
    refused: 'goes',
    message: staffPermissionMessage,
    // After the loss it gives an empty object in place of a reading, so that a confirmed command
    // is not followed by a forbidden request.
    refresh: async () => (hasLost.current ? {} : reading.read()),
    tell({ confirmed, message }) {
      if (!confirmed) tellElsewhere(getToken, t, 'Permessi staff', message);
    },
    texts: {
      done: 'Permessi staff salvati.',
      // Why the list is old stands beside it.
      unread: 'Permessi staff salvati.',
      uncleared: 'Salvataggio confermato, ma il comando non è stato rimosso dalla memoria del dispositivo.',
      unsaved: 'Salvataggio non avviato. Controlla la memoria del dispositivo e riprova.',
    },
  });

  const { ready, pending } = command;
  const busy = reading.loading || command.busy;
  // A command that is still pending locks the form even while nothing is being sent.
  const isLocked = busy || !ready || pending !== null;
  const isManaged = permissions?.managementEnabled === true;

  // Opening, closing and adopting all pass through here, so that no comparison outlasts the draft
  // it was made for.
  function show(next: PermissionDraft | undefined) {
    setDraft(next);
    setComparing(false);
    command.hush();
  }

  async function send(given?: StaffPermissionCommand) {
    // The draft goes only after a send that gave true; otherwise the choices stay as they were.
    if (await command.send(given)) {
      setDraft(undefined);
      setComparing(false);
    }
  }

  return {
    permissions,
    /** Why the list does not show. */
    failure: ready ? reading.failure : undefined,
    refresh() {
      command.hush();
      return reading.read();
    },
    command,
    busy,
    isLocked,
    isManaged,
    isLost,
    draft,
    isComparing,
    open: (profile: StaffPermissionProfile) => permissions && show(draftOf(profile, permissions)),
    close: () => show(undefined),
    // Works on the latest draft, so two quick choices both count; with no draft open it stays
    // undefined.
    choose: (rights: Partial<PermissionDraft>) => setDraft((now) => now && { ...now, ...rights }),
    /** Keeps what was chosen, on top of how things stand now. */
    adopt(profile: StaffPermissionProfile) {
      if (draft && permissions) show(renewed(draft, profile, permissions));
    },
    save: () => draft && send(commandOf(draft, scope.merchantId)),
    // Hands no command over, unlike save, which builds one from the draft.
    resume: () => send(),
  };
}

export type StaffPermissionsState = ReturnType<typeof useStaffPermissions>;
