import { ChatSection } from '#/chat/ChatSection';
import type { GetToken } from '#/core/requests/exchange';
import { TopStores } from './leaderboard/TopStores';
import { ExpansionMap } from './structure/ExpansionMap';

type Props = {
  origin: string;
  getToken: GetToken;
  kind: 'chat' | 'map' | 'topPV';
  /** The member's own id. */
  memberId?: string;
  /** Opens on this conversation. */
  openConversation?: string;
  onBack?(): void;
  onShop?(): void;
};

/** One section of the member's network. */
export function NetworkSectionsPanel({ kind, onShop, ...chat }: Props) {
  const { origin, getToken } = chat;
  if (kind === 'topPV') return <TopStores getToken={getToken} onShop={onShop} origin={origin} />;
  if (kind === 'map') return <ExpansionMap getToken={getToken} origin={origin} />;
  return <ChatSection {...chat} />;
}
