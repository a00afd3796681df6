import { useState } from 'react';
import { inviteLink } from '#/member/inviteLink';
import type { ReadyNetwork } from '#/member/networkFormat';
import { ProfileInviteGate } from '#/onboarding/ProfileRequired';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { QrPlate } from '#/ui/qr/QrPlate';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { type CodeState, MissingCode } from '../MissingCode';
import { useCopied } from '../useCopied';

/** What others scan to join, and what a till scans. */
export type CodeChoice = 'express' | 'customer';

export function CodeMenu({ onChoose }: { onChoose(choice: CodeChoice): void }) {
  const icon = (name: string) => <ShellIcon color={colours.text} name={name} size={18} />;
  return (
    <View style={styles.menu}>
      <View style={styles.choice}>
        <Button icon={icon('QR')} kind="quiet" message="QR invito" onPress={() => onChoose('express')} />
      </View>
      <View style={styles.choice}>
        <Button icon={icon('User')} kind="quiet" message="QR cassa" onPress={() => onChoose('customer')} />
      </View>
    </View>
  );
}

type Props = {
  choice: CodeChoice;
  member: ReadyNetwork;
  shareCode: string | null;
  codeState: CodeState;
  onRetryCode(): void;
};

export function MemberCode({ choice, member, shareCode, ...missing }: Props) {
  if (choice === 'customer') return <TillCode member={member} />;
  if (member.profileComplete === false) return <ProfileInviteGate />;
  return (
    <Card>
      <IconHeading icon="QR" message="QR Referral Express" />
      {shareCode ? <InviteCode code={shareCode} /> : <MissingCode {...missing} />}
    </Card>
  );
}

function InviteCode({ code }: { code: string }) {
  const link = inviteLink(code);
  const { copied, copy } = useCopied();
  const [hasFailed, setFailed] = useState(false);

  function copyLink() {
    setFailed(false);
    copy(link, link).catch(() => setFailed(true));
  }

  return (
    <>
      <Code lines={2} name={code} text={link} title="QR invito" value={link} />
      <Text message="Link Condivisibile" style={styles.use} />
      <Button
        accessibilityMessage="Copia Link"
        icon={copied ? 'Check' : 'Share2'}
        message={copied ? 'Copiato!' : 'Copia'}
        onPress={copyLink}
      />
      <Notice message={hasFailed ? 'Copia non disponibile. Riprova.' : ''} />
    </>
  );
}

const uses = [
  'Usare Nubix per sconti',
  'Ricevere cashback sugli acquisti',
  'Accumulare punti automaticamente',
];

function TillCode({ member: { memberId, name } }: { member: ReadyNetwork }) {
  return (
    <Card>
      <IconHeading icon="User" message="QR Cliente per POS" />
      <Code lines={1} name={name} text={['ID: ', memberId]} title="QR personale ZEFO" value={memberId} />
      <Text message="Usa alla Cassa" style={styles.use} />
      {uses.map((use) => (
        <Text key={use} style={prose}>
          {'✓ '}
          {use}
        </Text>
      ))}
    </Card>
  );
}

type CodeProps = { title: string; value: string; name: string; lines: number; text: string | string[] };

function Code({ title, value, name, lines, text }: CodeProps) {
  return (
    <View style={styles.code}>
      <QrPlate accessibilityMessage={title} quietZone={12} size={160} value={value} />
      <Written numberOfLines={lines} selectable style={styles.name}>
        {name}
      </Written>
      <Text selectable style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  menu: { flexDirection: 'row', gap: space.s },
  choice: { flex: 1 },
  code: { alignItems: 'center', gap: space.s },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800', textAlign: 'center' },
  text: { color: colours.muted, fontFamily: 'monospace', fontSize: 12, textAlign: 'center' },
  use: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
