import type { GetToken } from '#/core/requests/exchange';
import { Text } from '#/ui/kit';
import { PersonalQR } from '#/ui/qr/PersonalQR';
import { Sheet } from '#/ui/Sheet';
import { Tabs } from '#/ui/Tabs';
import { prose } from '#/ui/theme';
import type { HomeInvite } from '../homeContent';
import { IconBadge } from '../IconBadge';
import { InviteQrCard } from '../InviteQrCard';

export type QrTab = 'cash' | 'invite';

const tabs = [
  { key: 'cash', label: 'Per la cassa' },
  { key: 'invite', label: 'Invita' },
] as const;

type Props = {
  origin: string;
  getToken: GetToken;
  memberId: string;
  invite?: HomeInvite;
  tab: QrTab;
  onTab(tab: QrTab): void;
  onClose(): void;
};

/** The member's two codes: one for tills, one for friends. */
export function HomeQrSheet({ origin, getToken, memberId, invite, tab, onTab, onClose }: Props) {
  return (
    <Sheet appears="fade" badge={<IconBadge name="QR" />} onClose={onClose} title="Il mio QR">
      <Tabs chosen={tab} onChoose={onTab} tabs={tabs} />
      {tab === 'cash' ? (
        <>
          <Text message="Mostra questo QR in cassa per usare o accumulare Nubix" style={prose} />
          <PersonalQR isNamed memberId={memberId} />
        </>
      ) : (
        <InviteQrCard getToken={getToken} initial={invite} origin={origin} />
      )}
    </Sheet>
  );
}
