import { chatPushKinds, emitChatPush } from '#/core/pushes/foregroundPushes';
import { cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { deliveryPushKinds, emitDeliveryChanged } from '#/delivery/deliveryChanges';
import { emitPvApplicationsChanged, pvApplicationPushKinds } from '#/merchant/application/applicationChanges';
import { emitStoryReactionsChanged, storyPushKinds } from '#/merchant/marketing/storyChanges';
import { emitNetworkChanged, networkPushKinds } from '#/network/networkChanges';
import type { PushData } from '#/platform/notifications';
import { emitOrdersChanged, orderPushKinds } from '#/shop/service/orderChanges';
import { emitTeamChanged, teamPushKinds } from '#/staff/teamChanges';
import { emitNoticesChanged } from '../inbox/noticesChanged';

const changes: [kinds: string[], announce: () => void][] = [
  [orderPushKinds, emitOrdersChanged],
  [deliveryPushKinds, emitDeliveryChanged],
  [teamPushKinds, emitTeamChanged],
  [networkPushKinds, emitNetworkChanged],
  [storyPushKinds, emitStoryReactionsChanged],
  [pvApplicationPushKinds, emitPvApplicationsChanged],
];

const acknowledged = ['delivery_created', 'delivery_assigned'];

/** Tells the areas of the app what a received push changes for them. */
export function dispatchPush(data: PushData, origin: string, getToken: GetToken): void {
  if (data.type !== 'notification') return;
  emitNoticesChanged();
  const kind = String(data.kind);
  if (acknowledged.includes(kind)) acknowledge(data, origin, getToken);
  for (const [kinds, announce] of changes) {
    if (kinds.includes(kind)) announce();
  }
  const { conversationId } = data;
  if (chatPushKinds.includes(kind) && typeof conversationId === 'string') emitChatPush(conversationId);
}

/** The store sees that the driver's phone has the delivery. Nothing waits for it, and nothing depends on it. */
function acknowledge({ deliveryId, recipientId }: PushData, origin: string, getToken: GetToken) {
  if (!cashUuid(deliveryId) || !cashUuid(recipientId)) return;
  const command = { action: 'received', deliveryId };
  cashRequest(origin, getToken, command, recipientId, 'delivery').catch(() => {});
}
