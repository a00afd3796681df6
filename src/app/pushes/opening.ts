import type { ShellDestination } from '#/core/destination';
import { notificationDestination } from '#/core/notificationDestination';
import { cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { notificationsActor } from '#/member/contexts';
import { forgetLastTappedPush, type PushData } from '#/platform/notifications';
import { emitNoticesChanged } from '../inbox/noticesChanged';

type Opener = {
  origin: string;
  getToken: GetToken;
  /** The place where the person is. */
  where(): unknown;
  /** Gets the place that a push leads to, or null when it leads nowhere in particular. */
  open(destination: ShellDestination | null): void;
};

/** Opens the pushes that a person taps, until it is closed. */
export function pushOpener({ origin, getToken, where, open }: Opener) {
  let closed = false;
  // The push that starts the app is told twice: as a tap, and as the last one tapped.
  const handled = new Set<string>();
  let newest = '';

  async function report(push: PushData, notificationId: string) {
    const actor = await notificationsActor(origin, getToken);
    // A push for another account of this person stays with the phone until that account signs in.
    if (closed || actor !== push.recipientId) return false;
    await cashRequest(origin, getToken, { action: 'pushOpened', notificationId }, actor, 'notifications');
    return !closed;
  }

  return {
    async tapped(push: PushData): Promise<void> {
      const { type, notificationId, recipientId, kind, link } = push;
      if (type !== 'notification' || !cashUuid(notificationId) || !cashUuid(recipientId)) return;
      if (handled.has(notificationId)) return;
      handled.add(notificationId);
      newest = notificationId;
      const from = where();
      const mine = await report(push, notificationId).catch(() => false);
      if (!mine) return void handled.delete(notificationId);
      emitNoticesChanged();
      // On a slow line the person may have pressed another one meanwhile, and wants to be there.
      if (newest !== notificationId) return;
      void forgetLastTappedPush();
      // Nor is anybody called away from what they have begun since.
      if (where() === from) open(notificationDestination({ type: kind, link, data: push }));
    },
    close() {
      closed = true;
    },
  };
}
