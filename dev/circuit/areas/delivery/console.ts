/*
 * Does the work of a store's console: planning shifts, clocking workers in and out by their code,
 * and tying profiles to accounts. Every action first checks that whoever asks manages or operates
 * the store, then finds the profile or account within its limits, and changes it last. Planning
 * and clocking run through once, while a repeated binding recognises itself by the account already
 * being there.
 */
import { brusselsShift } from '#/staff/scheduling/shiftTimes';
import type { Circuit } from '../../machine/call';
import { once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { changed, driversOf } from '../../town/drivers';
import type { Person } from '../../town/people';
import { isTaken, plan } from '../../town/rota';
import { newSession, openSession, type Profile, plansOf, staffOf } from '../../town/staff';
import { duePlan } from '../../town/worked';
import { tellManagers, tellWorker } from '../staff/news';
import { type AtStore, needManager, needOperator } from './runs';

type Shift = { profileId: string; date: string; start: string; end: string; requestKey: string };
type Clocked = { action: 'clockIn' | 'clockOut'; qr: string; requestKey: string };

/** What is done for a store's people at its own console. */
export const consoleActions = {
  planShift: once(planShift),
  clockIn: once(clock),
  clockOut: once(clock),
  accountPreview,
  bindProfile,
};

function profileAt(merchantId: string, profileId: unknown, circuit: Circuit): Profile {
  // The id may come from a scanned code, so it is of unknown type and simply matches nothing if it
  // isn't text. An unknown profile, an inactive one and one of another store get the same refusal.
  const profile = staffOf(circuit).profiles.find((one) => one.profileId === profileId);
  need(profile?.merchantId === merchantId && profile.status === 'active', 'EMPLOYEE_NOT_FOUND');
  return profile;
}

function planShift(command: AtStore<Shift>) {
  needManager(command);
  const { body, circuit } = command;
  const profile = profileAt(body.merchantId, body.profileId, circuit);
  const times = needSound(() => brusselsShift(body.date, body.start, body.end));
  // A shift starting this very moment is already too late.
  need(Date.parse(times.startsAt) > circuit.now(), 'SCHEDULING_NOT_FUTURE');
  need(!isTaken(circuit, profile.profileId, times), 'SCHEDULING_OVERLAP');
  plan(circuit, profile, times);
  tellWorker(profile, 'Hai un nuovo turno', circuit);
  return { saved: true };
}

/** The worker shows their code, and somebody at the store reads it. */
function clock(command: AtStore<Clocked>) {
  needOperator(command);
  const { body, circuit } = command;
  // Unreadable text is refused while parsing. The text null does parse, so the empty object stands
  // in for it, and the missing type is then refused below.
  const { type, profile_id: profileId } = needSound(() => JSON.parse(body.qr), 'INVALID_QR') ?? {};
  need(type === 'employee', 'INVALID_QR');
  const profile = profileAt(body.merchantId, profileId, circuit);
  // Read once, so that the recorded time and the choice of a plan rest on the same moment.
  const now = circuit.now();
  const at = new Date(now).toISOString();
  const open = openSession(profile);
  if (body.action === 'clockIn') {
    need(!open, 'ATTENDANCE_STATE_CONFLICT');
    const { sessions } = profile;
    const plan = duePlan(plansOf(profile, circuit), sessions, now);
    // The rate of the plan that is due wins over the worker's own, which serves when no plan is
    // found.
    const rateMinor = plan?.rateMinor ?? profile.rateMinor;
    sessions.push(newSession({ clockIn: at, rateMinor, planId: plan?.planId ?? null }));
    tellManagers(profile, `${profile.displayName} ha iniziato il turno`, circuit);
  } else {
    need(open, 'ATTENDANCE_STATE_CONFLICT');
    // The open session is changed in place, within the profile's own list.
    Object.assign(open, { clockOut: at, revision: open.revision + 1 });
    tellManagers(profile, `${profile.displayName} ha finito il turno`, circuit);
  }
  return { saved: true };
}

function accountNamed(id: unknown, circuit: Circuit): Person {
  // An account that isn't linked is answered as if it didn't exist.
  const account = circuit.people.find(({ linked, userId }) => linked && userId === id);
  need(account, 'ACCOUNT_NOT_FOUND');
  return account;
}

function accountPreview(command: AtStore<{ accountId: string }>) {
  needManager(command);
  const { userId, name } = accountNamed(command.body.accountId, command.circuit);
  // Gives the name to be confirmed before bindProfile ties the account.
  return { id: userId, display_name: name };
}

/** Ties a profile of the earlier records to the account of the same person. */
function bindProfile(command: AtStore<{ profileId: string; accountId: string; confirmed: true }>) {
  needManager(command);
  const { body, circuit } = command;
  const { merchantId, profileId, confirmed } = body;
  const { userId, memberId, phone } = accountNamed(body.accountId, circuit);
  need(confirmed === true, 'INVALID_BINDING');
  const drivers = driversOf(circuit).filter((one) => one.merchantId === merchantId);
  const staff = staffOf(circuit).profiles.filter((one) => one.merchantId === merchantId);
  const driver = drivers.find((one) => one.profileId === profileId);
  const profile = staff.find((one) => one.profileId === profileId);
  // If the id is found among both drivers and staff, the driver decides, and the search for a
  // conflict below stays among drivers.
  const bound = driver ?? profile;
  need(bound, 'PROFILE_NOT_FOUND');
  // Comes before the conflict check, which would otherwise refuse a repeated binding for being
  // bound.
  if (bound.userId === userId) return { saved: true };
  const others: { userId: string | null }[] = driver ? drivers : staff;
  // One account may hold one profile of a kind at a store, and a bound profile isn't moved to
  // another account.
  need(bound.userId === null && !others.some((one) => one.userId === userId), 'PROFILE_BINDING_CONFLICT');
  // A driver also takes over the member id and phone; a staff profile takes the user id alone.
  if (driver) changed(driver, { userId, memberId, phone });
  if (profile) Object.assign(profile, { userId, revision: profile.revision + 1 });
  return { saved: true };
}
