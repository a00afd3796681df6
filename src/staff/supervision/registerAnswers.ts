import { named, type Translate } from '#/i18n/filled';
import type { SupervisionAnswer, SupervisionDetail, SupervisionItem } from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';

export type Answers = Record<string, SupervisionAnswer>;
type Recipients = SupervisionDetail['recipients'];

/** The recipient that stands for the store's manager. */
export const storeManager = 'PV';

export const emptyAnswer: SupervisionAnswer = {
  value: '',
  problem: '',
  action_note: '',
  recipient: '',
  reason: '',
  photos: [],
};

export const inUse = (items: SupervisionItem[]) => items.filter(({ archived }) => !archived);

export const answerTo = (answers: Answers, { id }: SupervisionItem): SupervisionAnswer =>
  Object.hasOwn(answers, id) ? (answers[id] as SupervisionAnswer) : emptyAnswer;

export const answerName = ({ value }: SupervisionAnswer): string =>
  value === '' ? 'Senza risposta' : supervisionStatus[value];

/** What an answer tells beside its value, each part on a line of its own. */
export function answerDetails(answer: SupervisionAnswer, recipients: Recipients, t: Translate): string[] {
  const { value, problem, action_note, recipient, reason } = answer;
  if (value === 'na') return [reason];
  return value === 'not_done' ? [problem, action_note, recipientName(recipient, recipients, t)] : [];
}

function recipientName(recipient: string, recipients: Recipients, t: Translate): string {
  if (recipient === storeManager) return t('Responsabile PV');
  return recipients.find(({ profileId }) => profileId === recipient)?.displayName ?? recipient;
}

/** Whether the item is answered as far as it must be before the register is handed in. */
export function isAnswered(item: SupervisionItem, answer: SupervisionAnswer): boolean {
  const { value, problem, action_note, recipient, reason } = answer;
  const says = (...texts: string[]) => texts.every((text) => text.trim() !== '');
  if (value === 'na') return item.allow_na && says(reason);
  if (value === 'not_done') return says(problem, action_note, recipient);
  return value === 'done' || !item.required;
}

/** A register in words, for whoever confirms it. */
export function answerSummary(
  items: SupervisionItem[],
  answers: Answers,
  recipients: Recipients,
  t: Translate,
): string[] {
  return inUse(items).flatMap((item) => {
    const answer = answerTo(answers, item);
    return [named(t, item.title, t(answerName(answer))), ...answerDetails(answer, recipients, t)];
  });
}
