import type { SupervisionAnswer } from '#/staff/supervision/supervisionRecords';
import type { Circuit } from '../../machine/call';
import { managedStores, staffOf } from '../../town/staff';
import { type Answers, acceptGuide, assign, type StoreMissions, submit, updateIssue } from './missions';

const done: SupervisionAnswer = {
  value: 'done',
  problem: '',
  action_note: '',
  recipient: '',
  reason: '',
  photos: [],
};

const fullBin: SupervisionAnswer = {
  ...done,
  value: 'not_done',
  problem: 'Il bidone del vetro è pieno.',
  action_note: 'Vetro lasciato in magazzino.',
  recipient: 'PV',
};

/** Those with an account have closed the store's last evenings; once there was no room left for the glass. */
export function addPast(store: StoreMissions, circuit: Circuit): void {
  const boss = circuit.people.find((person) =>
    managedStores(person, circuit).some(({ id }) => id === store.merchantId),
  );
  const worker = staffOf(circuit).profiles.find(
    ({ merchantId, userId, rulesAcceptedAt }) => merchantId === store.merchantId && userId && rulesAcceptedAt,
  );
  if (!boss || !worker?.userId) return;
  store.supervisors.set(worker.profileId, { enabled: true, revision: 1 });

  const { userId } = worker;
  const evenings = worker.sessions.filter(({ clockOut }) => clockOut !== null).slice(-3);
  for (const [place, session] of evenings.entries()) {
    const by = (actorId: string, from: string | null, minutes: number) => ({
      actorId,
      at: new Date(Date.parse(from ?? '') + minutes * 60_000).toISOString(),
    });
    const answers: Answers = Object.fromEntries(store.checklist.items.map(({ id }) => [id, done]));
    if (place === 1) answers.bins = fullBin;
    const mission = assign(store, worker, session, '', by(boss.userId, session.clockIn, 12));
    acceptGuide(store, mission, by(userId, session.clockIn, 20));
    submit(store, mission, answers, worker.displayName, by(userId, session.clockOut, -9));
    for (const issue of store.issues.filter(({ registerId }) => registerId === mission.registerId)) {
      const change = {
        status: 'in_progress',
        responsibleProfileId: null,
        note: 'Chiesto un ritiro in più.',
      } as const;
      updateIssue(store, issue, change, by(boss.userId, session.clockOut, 35));
    }
  }
}
