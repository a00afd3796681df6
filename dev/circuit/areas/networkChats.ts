import type { Call, Resource } from '../machine/call';

/** The section "chat" of the network dashboard: the person's conversations. */
export const networkChats: Resource = {
  paths: ['/api/mobile/v1/network-dashboard'],
  answer: (call: Call) => (call.query.get('view') === 'chat' ? { body: { items: [] } } : null),
};
