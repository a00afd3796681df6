import { viewArea } from '../machine/viewArea';

/** The section "chat" of the network dashboard: the person's conversations. */
export const networkChats = viewArea('network-dashboard', { chat: () => ({ items: [] }) });
