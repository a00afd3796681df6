import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';
import { TopStores } from './TopStores';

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

/** One section of the member's network. Its chats and its map are still being built. */
export function NetworkSectionsPanel({ origin, getToken, kind, onShop }: Props) {
  if (kind === 'topPV') return <TopStores getToken={getToken} onShop={onShop} origin={origin} />;
  if (kind === 'map') return <InPreparation icon="MapPin" title="Mappa di espansione" />;
  return <InPreparation icon="Chat" title="Chat" />;
}
