import type { SponsorInvite } from '#/admin/members/sponsorInvite';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { emailOf } from '../../town/mail';
import { memberById } from '../../town/members';
import { adminArea } from './adminArea';

/** What administrators pass on so that somebody signs up below a sponsor. */
export const adminInvite = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  invite: ({ body, circuit }: Command<{ memberId: string }>): SponsorInvite => {
    const sponsor = memberById(body.memberId, circuit);
    need(sponsor && sponsor.status !== 'suspended', 'ACTIVITY_NOT_FOUND');
    const { id, name, inviteCode, referralCode } = sponsor;
    const code = inviteCode ?? referralCode ?? undefined;
    return { memberId: id, name, email: emailOf(sponsor, circuit), code };
  },
});
