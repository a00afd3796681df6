import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { inviteLink, inviteMessage } from '#/member/inviteLink';
import { readNetworkPresentation } from '#/member/memberViews';
import { ProfileInviteGate } from '#/onboarding/ProfileRequired';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Share, StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { QrPlate } from '#/ui/qr/QrPlate';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';

/** What a member invites with. */
type Invite = {
  code: string | null;
  /** The profile lacks a name or a phone: nobody is invited before. */
  needsProfile: boolean;
  name: string;
};

type Props = {
  origin: string;
  getToken: GetToken;
  /** What was read already. */
  initial?: Invite;
};

/** The member's invite link as a QR code, and with the words to send it. */
export function InviteQrCard({ origin, getToken, initial }: Props) {
  const reading = useReading({
    about: [origin, getToken],
    read: initial ? undefined : (signal) => readInvite(origin, getToken, signal),
  });
  const invite = initial ?? reading.value;

  if (invite?.needsProfile) return <ProfileInviteGate />;
  if (invite?.code) return <Invitation code={invite.code} name={invite.name} />;
  return (
    <Card>
      {reading.loading && !invite ? (
        <Spinner accessibilityMessage="Preparazione del codice invito" />
      ) : (
        <Text
          accessibilityRole={reading.failure ? 'alert' : undefined}
          message={
            reading.failure ? apiMessage(reading.failure) : 'Il tuo codice invito non è ancora disponibile.'
          }
          style={prose}
        />
      )}
    </Card>
  );
}

async function readInvite(origin: string, getToken: GetToken, signal: AbortSignal): Promise<Invite> {
  const network = await readNetworkPresentation(origin, getToken, signal);
  if (network.state !== 'ready') return { code: null, needsProfile: false, name: '' };
  return {
    code: network.inviteCode ?? network.referralCode ?? null,
    needsProfile: network.profileComplete === false,
    name: network.name,
  };
}

function Invitation({ code, name }: { code: string; name: string }) {
  const [notice, setNotice] = useState('');
  const link = inviteLink(code);
  const message = inviteMessage(link, name);
  function share() {
    setNotice('');
    Share.share({ message }).catch(() => setNotice('Condivisione non disponibile.'));
  }
  return (
    <Card>
      <QrPlate accessibilityMessage="QR invito" quietZone={12} size={170} value={link} />
      <Text
        message="Invita un amico: si iscrive con il tuo link e resta nella tua rete"
        style={styles.explanation}
      />
      <Text selectable style={styles.message}>
        {message}
      </Text>
      <Button message="Condividi" onPress={share} />
      <Notice message={notice} />
    </Card>
  );
}

const styles = StyleSheet.create({
  explanation: { ...prose, textAlign: 'center' },
  message: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.small,
    lineHeight: 19,
    padding: space.m,
  },
});
