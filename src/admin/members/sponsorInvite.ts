import { errorText } from '#/core/requests/errorText';

/** What somebody needs to be invited by a member. */
export type SponsorInvite = {
  memberId: string;
  name: string;
  email: string;
  /** Comes into being when the member first opens their own invite. */
  code?: string;
};

export function inviteIn(reply: unknown): SponsorInvite {
  const { memberId, name, email, code } = (reply ?? {}) as Partial<SponsorInvite>;
  if (!memberId) throw new Error('INVALID_RESPONSE');
  return { memberId, name: name ?? '', email: email ?? '', code: code || undefined };
}

export const inviteFailure = (failure: unknown) =>
  errorText(
    failure,
    {
      MEMBERS_INTERFACE_DISABLED: 'Inviti non ancora disponibili.',
      ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
      ACTIVITY_NOT_FOUND: 'Sponsor non trovato o sospeso.',
      INVALID_ADMIN_READ: 'Controlla la ricerca.',
    },
    'Operazione non riuscita. Riprova.',
  );
