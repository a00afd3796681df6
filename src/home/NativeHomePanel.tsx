import type { ShellDestination } from '#/core/destination';
import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The signed-in identity, or the empty text. */
  actorId: string;
  shopActorId?: string;
  onOpenStore(store: string): void;
  onAllStores(): void;
  onCategory(category: string): void;
  onOrders(): void;
  onNotifications(): void;
  onOpenDestination(destination: ShellDestination): void;
  onWallet(): void;
  onNetwork(): void;
};

export function NativeHomePanel(_props: Props) {
  return <InPreparation icon="Home" title="Home" />;
}
