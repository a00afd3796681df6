import { anyUuid, matching } from './checks/check';
import type { ShellDestination } from './destination';

type AppPlace = Extract<ShellDestination, { kind: 'app' }>['target'];

const placeOfLink = new Map<string, AppPlace>([
  ['account/wallet', 'wallet'],
  ['Wallet', 'wallet'],
  ['Transactions', 'wallet'],
  ['account', 'account'],
  ['Profile', 'account'],
  ['More', 'account'],
  ['Home', 'home'],
  ['Network', 'network'],
  ['Leaderboard', 'network'],
  ['MyOrders', 'orders'],
  ['Orders', 'orders'],
  ['orders', 'orders'],
  ['account/network', 'network'],
  ['account/profile', 'profile'],
]);

const socialTypes = [
  'friend_request_received',
  'friend_request_accepted',
  'meetup_offered',
  'meetup_accepted',
];

const conversation = matching(/^[A-Za-z0-9_-]{1,128}$/);

type Notice = { type?: unknown; link?: unknown; data?: unknown };

/** The place in the app that a notice's link names, or null. */
export function notificationTarget(link: unknown): AppPlace | null {
  if (typeof link !== 'string') return null;
  const path = link.trim().replace(/^\/+/, '').replace(/\?.*$/s, '');
  return placeOfLink.get(path) ?? null;
}

/** Where a push or an entry of the inbox leads, or null when it leads nowhere in particular. */
export function notificationDestination(notice: Notice): ShellDestination | null {
  const data = typeof notice.data === 'object' ? ((notice.data ?? {}) as Record<string, unknown>) : {};
  const merchant = anyUuid(data.merchantId) ? data.merchantId : undefined;
  const app = (target: AppPlace): ShellDestination => ({ kind: 'app', target });
  const type = typeof notice.type === 'string' ? notice.type : '';

  if (type.startsWith('delivery_') && merchant && anyUuid(data.deliveryId)) {
    return { kind: 'delivery', merchant, delivery: data.deliveryId };
  }
  switch (type) {
    case 'new_order':
      return { kind: 'pvOrders', merchant };
    case 'driver.application.submitted':
      return { kind: 'driverApplications', merchant };
    case 'employee_clock':
      return { kind: 'team', merchant };
    case 'story_reaction':
      return { kind: 'pvStories', merchant };
    case 'pv_autonomy':
      return { kind: 'pvStock', merchant };
    case 'pv_application':
      return data.status === 'approved' && merchant ? { kind: 'pvWorkspace', merchant } : app('account');
    case 'network_chat_message':
      return conversation(data.conversationId)
        ? { kind: 'networkChat', conversationId: data.conversationId }
        : app('network');
    case 'order_status':
      return app('orders');
  }
  if (type === 'driver_pv_message' && merchant) {
    if (data.sender === 'pv') return { kind: 'driverChat', merchant, side: 'driver' };
    if (data.sender === 'driver' && anyUuid(data.driverUserId)) {
      return { kind: 'driverChat', merchant, side: 'pv', driverUserId: data.driverUserId };
    }
  }
  if (socialTypes.includes(type)) return app('chat');
  const target = notificationTarget(typeof notice.link === 'string' ? notice.link : data.link);
  return target && app(target);
}
