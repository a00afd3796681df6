import { localDay } from '#/core/formats/storeTime';
import type { MemberView } from '#/member/memberFormat';
import type { Circuit } from '../../machine/call';
import { viewArea } from '../../machine/viewArea';
import { lapseOf } from '../../town/activity';
import {
  availableTo,
  balanceOf,
  heldBy,
  type Movement,
  movementsOf,
  purchasesBy,
  sum,
} from '../../town/ledger';
import { invitedBy, type Member, memberOf } from '../../town/members';
import { isAdministrator, type Person } from '../../town/people';

/** The member view that the shell, the home feed, the wallet and the account hub share. */
export const me = viewArea('me', { '': ({ person, circuit }) => memberView(person, circuit) });

export function memberView(person: Person, circuit: Circuit): MemberView {
  const names = { displayName: person.name, locale: person.locale };
  const member = memberOf(person, circuit);
  if (!member) {
    const state = 'not_provisioned';
    return { ...names, memberState: state, walletState: state, memberId: null, balancePoints: null };
  }
  const isExempt = isAdministrator(person);
  return {
    ...names,
    memberState: 'ready',
    walletState: 'ready',
    memberId: member.id,
    ...balances(member, circuit),
    home: {
      day: dayOf(circuit.now()),
      today: today(member, circuit),
      activity: activity(member, isExempt, circuit),
    },
  };
}

export function balances(member: Member, circuit: Circuit) {
  return {
    balancePoints: String(balanceOf(member, circuit)),
    heldPoints: String(heldBy(member, circuit)),
    availablePoints: String(availableTo(member, circuit)),
  };
}

function figures(movements: Movement[]) {
  return { count: String(movements.length), points: String(sum(movements.map(({ points }) => points))) };
}

function today(member: Member, circuit: Circuit) {
  const day = dayOf(circuit.now());
  const isToday = (time: string) => dayOf(Date.parse(time)) === day;
  const booked = movementsOf(member, circuit).filter(({ createdAt }) => isToday(createdAt));
  const commissions = booked.filter(({ kind }) => kind === 'commission');
  return {
    ...figures(commissions),
    signups: String(invitedBy(member, circuit).filter(({ joinedAt }) => isToday(joinedAt)).length),
    levels: [1, 2, 3, 4, 5].map((level) => ({
      level,
      ...figures(commissions.filter((movement) => movement.level === level)),
    })),
    cashback: figures(booked.filter(({ kind }) => kind === 'cashback')),
  };
}

const day = 24 * 60 * 60_000;

function activity(member: Member, isExempt: boolean, circuit: Circuit) {
  const purchasedAt = purchasesBy(member, circuit)[0]?.at;
  const known = {
    active: member.status === 'active',
    exempt: isExempt,
    suspended: member.status === 'suspended',
    purchasedOn: purchasedAt && !isExempt ? dayOf(purchasedAt) : null,
  };
  if (!known.active || isExempt) return { ...known, daysLeft: null, totalDays: null, expiresOn: null };
  const lapse = lapseOf(member, purchasedAt, circuit);
  const daysLeft = Math.ceil((lapse - circuit.now()) / day);
  const totalDays = Math.round((lapse - (purchasedAt ?? Date.parse(member.joinedAt))) / day);
  return { ...known, daysLeft, totalDays, expiresOn: dayOf(lapse) };
}

/** The calendar day of a moment, as "YYYY-MM-DD". */
export function dayOf(time: number): string {
  return localDay(new Date(time));
}
