/*
 * Leads an administrator through a move in three steps, each opened by the one before: the player,
 * the new sponsor, the reason. One search serves the first two steps in turn, so it is cleared
 * with each choice. Both people are set through choose alone, which also drops the key of the
 * command. Confirming sends the transfer and shows its outcome above the cards; success empties
 * the form, while a refusal leaves everything as it was for another try.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { GenealogyNode } from '../network/genealogy';
import { membersPath } from '../network/membersApi';
import { type OutcomeText, outcomeOf } from '../outcome';
import { isReason, ReasonField } from '../ReasonField';
import { useAdminCommand } from '../useAdminCommand';
import type { Account } from '../useToolReading';
import { MemberSearch } from './MemberSearch';
import {
  fullMatrix,
  transferBlock,
  transferDone,
  transferMessage,
  transferSearchMessage,
} from './memberTransfer';
import { useMemberSearch } from './useMemberSearch';

/** Puts a member who stands wrongly in the matrix under another sponsor. */
export function MemberTransferAdmin(account: Account) {
  const { t } = useAppPreferences();
  const search = useMemberSearch(account, transferSearchMessage);
  // With keyed, a repeat after a lost answer goes out as the same request, so the member is moved
  // once. The pair that success returns is the title and text of the alert for someone who has
  // left the screen by then.
  const command = useAdminCommand({
    ...account,
    tool: 'transfer',
    path: membersPath,
    message: transferMessage,
    success: (reply) => ['Trasferisci un player', transferDone(reply)],
    keyed: true,
  });
  const [member, setMember] = useState<GenealogyNode>();
  const [sponsor, setSponsor] = useState<GenealogyNode>();
  const [reason, setReason] = useState('');
  const [outcome, setOutcome] = useState<OutcomeText>();
  // A running search and a running transfer lock each other out, so the chosen people can't change
  // while a command is on its way.
  const busy = search.busy || command.busy;
  // The reason why the chosen player can't be moved. While it holds any text, the second and third
  // cards stay hidden.
  const block = member ? transferBlock(member, t) : '';

  // Whoever is left out is cleared: choose() empties both places, choose(member) only the sponsor.
  // Its parameters hide the state of the same names.
  function choose(member?: GenealogyNode, sponsor?: GenealogyNode) {
    // Who is chosen anew is moved anew, even to the same place.
    command.dropKey();
    setMember(member);
    setSponsor(sponsor);
    search.clear();
  }

  // An old error goes when a search is under way; the report of a finished transfer stays to be
  // read while the next player is looked for.
  function look() {
    if (search.search() && outcome?.kind === 'error') setOutcome(undefined);
  }

  // Takes both people as arguments, since the state may be undefined and the card that calls this
  // has already checked it.
  function confirm(member: GenealogyNode, sponsor: GenealogyNode) {
    setOutcome(undefined);
    const ids = { memberId: member.memberId, sponsorId: sponsor.memberId };
    // The reason is sent trimmed, just as isReason measures it. After a refusal neither the
    // choices nor the key are dropped, so a second press repeats the same transfer.
    void command.send({ action: 'transfer', ...ids, reason: reason.trim() }, (refusal, reply) => {
      setOutcome(outcomeOf(refusal, transferDone(reply)));
      if (refusal) return;
      choose();
      setReason('');
    });
  }

  // What both searches share; only one of them is drawn at a time.
  const searching = { state: search, busy, placeholder: 'Nome o email…', onSearch: look };
  return (
    <>
      <Heading isPart message="Trasferisci un player" />
      <Text message={explanation} style={prose} />
      <Outcome {...outcome} />
      <Card title="1. Player da trasferire">
        {member ? (
          <>
            <Chosen member={member} />
            <Text message={places} style={prose} values={{ count: member.children }} />
            {block ? <Text style={styles.block}>{block}</Text> : null}
            <TextLink disabled={busy} message="Cambia player" onPress={() => choose()} />
          </>
        ) : (
          <MemberSearch {...searching} label="Cerca player" none={nobody} onPick={(one) => choose(one)}>
            {placeOf}
          </MemberSearch>
        )}
      </Card>
      {member && !block ? (
        <Card title="2. Nuovo sponsor">
          {sponsor ? (
            <>
              <Chosen member={sponsor} />
              <Text
                message={sponsor.children >= fullMatrix ? isFull : hasRoom}
                style={prose}
                values={{ count: sponsor.children }}
              />
              <TextLink disabled={busy} message="Cambia sponsor" onPress={() => choose(member)} />
            </>
          ) : (
            <MemberSearch
              {...searching}
              hiddenId={member.memberId}
              label="Cerca sponsor"
              none={nobody}
              onPick={(one) => choose(member, one)}
            >
              {placeOf}
            </MemberSearch>
          )}
        </Card>
      ) : null}
      {member && !block && sponsor ? (
        <Card title="3. Motivo">
          <ReasonField
            busy={command.busy}
            label="Motivo del trasferimento"
            onChange={setReason}
            reason={reason}
          />
          <Text message={promise} style={prose} values={{ name: member.name, sponsor: sponsor.name }} />
          <Confirm busy={busy} isReady={isReason(reason)} onPress={() => confirm(member, sponsor)} />
        </Card>
      ) : null}
    </>
  );
}

const explanation =
  'Serve a correggere errori di posizionamento nella matrice. Si può spostare solo un player senza rete propria; non cambia saldi né commissioni.';
const nobody = 'Nessun player trovato.';
/**
 * The 5 is written out in these texts and in placeOf, while the choice between hasRoom and isFull
 * goes by fullMatrix; a change to one needs the other.
 */
const places = 'Figli in matrice: {count}/5';
const hasRoom = 'Figli in matrice: {count}/5, posto disponibile.';
/**
 * A full sponsor is no obstacle: the player still counts as theirs, only the place lies deeper.
 */
const isFull = 'Matrice piena: il player sarà collocato nel primo posto libero sotto di lui.';
const promise = '{name} verrà spostato sotto {sponsor}. La motivazione resterà nel registro azioni.';

function Chosen({ member: { name, email } }: { member: GenealogyNode }) {
  const who = `${name} · ${email}`;
  return <Written style={styles.chosen}>{who}</Written>;
}

/**
 * Given to MemberSearch as its child and called for each row. The children read here is the
 * member's number of places taken in the matrix, not React's prop.
 */
const placeOf = ({ email, children, isAdmin }: GenealogyNode) => (
  <Text
    message={isAdmin ? '{email} · figli {count}/5 · admin' : '{email} · figli {count}/5'}
    style={smallPrint}
    values={{ email, count: children }}
  />
);

type ConfirmProps = { busy: boolean; isReady: boolean; onPress(): void };

/**
 * Locked for two reasons that look different: while busy the label changes too, while a reason
 * that is too short leaves the label as it is.
 */
function Confirm({ busy, isReady, onPress }: ConfirmProps) {
  return (
    <Button
      disabled={busy || !isReady}
      message={busy ? 'Invio…' : 'Conferma trasferimento'}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  chosen: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  block: { color: colours.danger, fontSize: font.body, lineHeight: 22 },
});
