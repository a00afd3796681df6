import { AppState } from 'react-native';
import { cashRequest } from '#/core/requests/commands';
import type { DeliveryScope } from '#/drivers/runs/deliveryClient';
import { checkoutUrl, type OnlinePaymentState, validOnlineResult } from '#/shop/service/onlinePayment';

const lookAgainMs = 5_000;

const endings: OnlinePaymentState[] = ['completed', 'paid_pending', 'expired', 'failed', 'review'];

export function isPaid(status: OnlinePaymentState | 'loading'): boolean {
  return status === 'completed' || status === 'paid_pending';
}

export type DoorPayment = {
  status: OnlinePaymentState | 'loading';
  /** Where the customer pays; undefined while there is nothing to pay. */
  url?: string;
  /** The last look failed, so what is shown may have changed. */
  isUnsure: boolean;
};

/** Asks for a payment of the run, or for the one under way; a plain look starts none. */
async function ask(scope: DeliveryScope, deliveryId: string, starts: boolean) {
  const command = { action: starts ? 'startOnline' : 'refreshOnline', deliveryId };
  const reply = await cashRequest(scope.origin, scope.getToken, command, scope.actorId);
  if (!validOnlineResult(reply)) throw new Error('RESULT_UNKNOWN');
  return reply;
}

/**
 * Starts the payment of a run at the customer's door and follows it until it ends one way or another. It rests in
 * the background, and looks at once when the driver comes back. A failure ends nothing: it may still be paid.
 */
export function followDoorPayment(
  scope: DeliveryScope,
  deliveryId: string,
  tell: (change: Partial<DoorPayment>) => void,
) {
  let isOpen = true;
  let isActive = true;
  let isAsking = false;
  let hasEnded = false;
  let next: ReturnType<typeof setTimeout> | undefined;

  async function step(starts: boolean) {
    if (isAsking || !isOpen || !isActive || (hasEnded && !starts)) return;
    isAsking = true;
    tell({ isUnsure: false, ...(hasEnded && { status: 'loading' }) });
    hasEnded = false;
    try {
      const { state, url } = await ask(scope, deliveryId, starts);
      if (!isOpen) return;
      hasEnded = endings.includes(state);
      tell({
        status: state,
        ...(state === 'open' && { url: checkoutUrl(url) ?? undefined }),
        ...(hasEnded && { url: undefined }),
      });
    } catch {
      if (isOpen) tell({ isUnsure: true });
    } finally {
      isAsking = false;
      if (isOpen && isActive && !hasEnded) next = setTimeout(() => void step(false), lookAgainMs);
    }
  }

  const subscription = AppState.addEventListener('change', (state) => {
    isActive = state === 'active';
    clearTimeout(next);
    void step(false);
  });
  void step(true);

  return {
    retry() {
      clearTimeout(next);
      void step(true);
    },
    stop() {
      isOpen = false;
      clearTimeout(next);
      subscription.remove();
    },
  };
}
