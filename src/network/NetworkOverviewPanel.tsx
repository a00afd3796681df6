import { useState } from 'react';
import type { ReadyNetwork } from '#/member/networkFormat';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import type { CodeState } from './MissingCode';
import { HeadTile, HeadTiles } from './overview/HeadTiles';
import { type CodeChoice, CodeMenu, MemberCode } from './overview/MemberCodes';
import { NetworkSummary } from './overview/NetworkSummary';

type Props = {
  data: ReadyNetwork;
  shareCode: string | null;
  codeState?: CodeState;
  onRetryCode(): void;
  onStats(): void;
  onPersonal(): void;
  onPerson(id: string): void;
  showOverview?: boolean;
  onWallet?(): void;
  walletOpen?: boolean;
};

/** The member's codes and the way to the wallet, above the network in a few figures. */
export function NetworkOverviewPanel({ showOverview = true, walletOpen = false, onWallet, ...props }: Props) {
  const { data, shareCode, codeState, onRetryCode, onStats, onPersonal, onPerson } = props;
  const [shown, setShown] = useState<CodeChoice | 'menu' | null>(null);
  const isCode = shown !== null && shown !== 'menu';
  useNativeBack(isCode, () => setShown(null), backLevel.code);

  return (
    <>
      <HeadTiles>
        <HeadTile
          accessibilityMessage="QR: invito e cassa"
          expanded={shown !== null}
          icon="QR"
          onPress={() => setShown(shown ? null : 'menu')}
          title="QR"
        />
        {onWallet ? <WalletTile isOpen={walletOpen} onPress={onWallet} /> : null}
      </HeadTiles>
      {shown === 'menu' ? <CodeMenu onChoose={setShown} /> : null}
      {isCode ? (
        <MemberCode
          choice={shown}
          codeState={codeState}
          member={data}
          onRetryCode={onRetryCode}
          shareCode={shareCode}
        />
      ) : null}
      {showOverview ? (
        <NetworkSummary data={data} onPerson={onPerson} onPersonal={onPersonal} onStats={onStats} />
      ) : null}
    </>
  );
}

/** Opens the wallet in its drawer, and closes it. */
export function WalletTile({ isOpen, onPress }: { isOpen: boolean; onPress(): void }) {
  return (
    <HeadTile
      caption="PUNTI E MOVIMENTI"
      expanded={isOpen}
      highlighted={isOpen}
      icon="Wallet"
      onPress={onPress}
      sign={isOpen ? 'ChevronUp' : 'ChevronDown'}
      title="Wallet"
    />
  );
}
