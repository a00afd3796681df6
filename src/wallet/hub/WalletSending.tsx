import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { PersonalQR } from '#/ui/qr/PersonalQR';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose } from '#/ui/theme';
import { TransferPanel } from '../TransferPanel';
import { WalletContactsPanel } from '../WalletContactsPanel';
import type { ShownWallet } from './useWalletScreen';
import type { WalletPlace } from './walletPlace';

type Props = {
  origin: string;
  getToken: GetToken;
  transfersEnabled: boolean;
  wallet: ShownWallet;
  place: WalletPlace;
  go(place: WalletPlace): void;
};

/** The ways of points from member to member: the people they go to, the form, and the member's own code. */
export function WalletSending(props: Props) {
  const { origin, getToken, transfersEnabled, wallet, place, go } = props;
  const canSend = transfersEnabled && wallet.ready;
  switch (place.page) {
    case 'contacts':
      return <Contacts {...props} canSend={canSend} />;
    case 'send':
      return canSend ? (
        <TransferPanel
          getToken={getToken}
          initialRecipient={place.recipient}
          onBalance={wallet.refresh}
          onClose={() => go({ page: 'contacts' })}
          origin={origin}
        />
      ) : (
        <Text message="Trasferimenti non disponibili." style={prose} />
      );
    case 'receive':
      return <Receive memberId={wallet.memberId} onBack={() => go({ page: 'contacts' })} />;
    default:
      return null;
  }
}

function Contacts({ origin, getToken, transfersEnabled, canSend, wallet, go }: Props & { canSend: boolean }) {
  const isCurrent = !wallet.loading && !wallet.failure;
  return (
    <>
      {transfersEnabled ? null : (
        <Text
          message="Trasferimenti disattivati in questo ambiente. Puoi consultare la rubrica."
          style={prose}
        />
      )}
      <Button
        disabled={!isCurrent || !wallet.memberId}
        kind="quiet"
        message="Ricevi punti · Il mio QR →"
        onPress={() => go({ page: 'receive' })}
      />
      <Button
        disabled={!isCurrent || !canSend}
        message="Invia tramite codice o QR →"
        onPress={() => go({ page: 'send' })}
      />
      <WalletContactsPanel
        enabled={canSend}
        getToken={getToken}
        onRecipient={(recipient) => canSend && go({ page: 'send', recipient })}
        origin={origin}
      />
    </>
  );
}

function Receive({ memberId, onBack }: { memberId?: string | null; onBack(): void }) {
  return (
    <>
      <TextLink message="‹ Contatti" onPress={onBack} />
      <Text message="RICEVI PUNTI" style={styles.eyebrow} />
      <Heading message="Il tuo QR ZEFO" />
      {memberId ? (
        <PersonalQR memberId={memberId} />
      ) : (
        <Text message="Profilo ZEFO non ancora attivo." style={prose} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  eyebrow: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
});
