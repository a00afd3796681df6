/*
 * Puts two tools behind tabs: one finds a sponsor and shares their invitation link, the other
 * moves a member in the matrix. For the invitation, useSponsorInvite holds the search, the picked
 * sponsor and the outcome, and this screen only draws them. The transfer keeps its own state and
 * gets nothing but the account.
 */
import { useState } from 'react';
import { inviteLink } from '#/member/inviteLink';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { InSight, Outcome } from '#/ui/InSight';
import { StyleSheet, Text } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { Tabs } from '#/ui/Tabs';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { Account } from '../useToolReading';
import { MemberSearch } from './MemberSearch';
import { MemberTransferAdmin } from './MemberTransferAdmin';
import type { SponsorInvite } from './sponsorInvite';
import { useSponsorInvite } from './useSponsorInvite';

/**
 * Fixed with as const, so that the keys also give the type of the chosen tab.
 */
const tabs = [
  { key: 'invite', label: 'Invita Player' },
  { key: 'move', label: 'Sposta in matrice' },
] as const;

/** Gives away a sponsor's invitation, or moves a member under another sponsor. */
export function PlayerManagementAdmin(account: Account) {
  const [tab, setTab] = useState<(typeof tabs)[number]['key']>('invite');
  // A change of tab passes through this, because it takes the open tool off the screen. Pressing
  // the tab that is already open does nothing.
  const leaving = useLeaving();
  // Called above the tabs, so the picked sponsor outlasts a visit to the other one.
  // MemberTransferAdmin is mounted only while its tab is open and starts empty each time.
  const sponsors = useSponsorInvite(account);
  const { search, look, pick, busy, invite, share, outcome } = sponsors;
  return (
    <>
      <Heading message="Invita o sposta Player" />
      <Text message={explanation} style={prose} />
      <Tabs chosen={tab} onChoose={(next) => next !== tab && leaving(() => setTab(next))} tabs={tabs} />
      {tab === 'move' ? (
        <MemberTransferAdmin {...account} />
      ) : (
        <>
          <Card title="1. Seleziona lo sponsor">
            <MemberSearch
              busy={busy}
              label="Cerca sponsor"
              none="Nessuno sponsor trovato."
              onPick={({ memberId }) => pick(memberId)}
              onSearch={look}
              pickedId={invite?.memberId}
              placeholder="Nome, email o codice"
              state={search}
            >
              {({ email }) => <Written style={smallPrint}>{email}</Written>}
            </MemberSearch>
          </Card>
          <Outcome {...outcome} />
          {invite ? <Invitation invite={invite} key={invite.memberId} onShare={() => share(invite)} /> : null}
        </>
      )}
    </>
  );
}

const explanation =
  "Inviti e trasferimenti Player. L'amministratore non crea identità né accetta consensi al posto dell'utente.";

/**
 * Mounted anew for each sponsor through its key. Without a code there is neither link nor button,
 * only the text that says how the member gets one.
 */
function Invitation({ invite, onShare }: { invite: SponsorInvite; onShare(): void }) {
  const { name, email, code } = invite;
  return (
    <InSight>
      <Card title="2. Invito pronto">
        {code ? (
          <>
            <Text message={ready} style={prose} values={{ name, email }} />
            <Text selectable style={styles.link}>
              {inviteLink(code)}
            </Text>
            <Button message="Condividi invito" onPress={onShare} />
          </>
        ) : (
          <Text message={missing} style={prose} values={{ name }} />
        )}
      </Card>
    </InSight>
  );
}

const ready =
  'Sponsor: {name} · {email}. Il link porta alla registrazione ZEFO con lo sponsor già impostato; la persona completa da sola accesso, dati e consensi.';
/**
 * Only the sponsor can bring the code into being, so the administrator is told whom to wait for.
 */
const missing =
  "{name} non ha ancora un codice invito: lo genera da solo aprendo il proprio invito nell'app. L'amministratore non lo crea al suo posto.";

const styles = StyleSheet.create({ link: { color: colours.text, fontSize: font.body, fontWeight: '600' } });
