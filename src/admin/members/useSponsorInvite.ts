import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { inviteLink, inviteMessage } from '#/member/inviteLink';
import { Share } from '#/platform/share';
import { useMembersApi } from '../network/membersApi';
import type { OutcomeText } from '../outcome';
import type { Account } from '../useToolReading';
import { inviteFailure, inviteIn, type SponsorInvite } from './sponsorInvite';
import { useMemberSearch } from './useMemberSearch';

/** The invitation of a sponsor whom an administrator looks for. */
export function useSponsorInvite(account: Account) {
  const api = useMembersApi(account);
  const search = useMemberSearch(account, inviteFailure);
  const picking = useOneAction();
  const sharing = useOneAction();
  const [invite, setInvite] = useState<SponsorInvite>();
  const [outcome, setOutcome] = useState<OutcomeText>();

  function look() {
    if (!search.search()) return;
    setOutcome(undefined);
    setInvite(undefined);
  }

  const pick = (memberId: string) =>
    picking.run(async () => {
      search.pick();
      setOutcome(undefined);
      try {
        setInvite(inviteIn(await api().call({ action: 'invite', memberId })));
      } catch (failure) {
        setOutcome({ kind: 'error', message: inviteFailure(failure) });
      }
    });

  const share = ({ code = '', name }: SponsorInvite) =>
    sharing.run(async () => {
      setOutcome(undefined);
      try {
        await Share.share({ message: inviteMessage(inviteLink(code), name) });
        setOutcome({ kind: 'good', message: 'Invito condiviso.' });
      } catch {
        setOutcome({ kind: 'error', message: 'Condivisione non completata.' });
      }
    });

  return { search, look, pick, busy: search.busy || picking.busy, invite, share, outcome };
}
