import { useState } from 'react';
import { arrivedBefore, oneCreation } from '#/core/requests/oneCreation';
import { exceptFailure, type OutcomeText, outcomeOf } from '../outcome';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import { discountFields, type PromotionFields, sponsorFields } from './promotionFields';
import {
  type Discount,
  type DiscountForm,
  emptyDiscount,
  emptySponsor,
  formOfDiscount,
  formOfSponsorship,
  type Sponsorship,
  type SponsorshipForm,
} from './promotionForms';
import {
  type PromotionKind,
  type PromotionList,
  promotionActionMessage,
  promotionsIn,
  promotionsPath,
} from './promotions';

/** A form with whose it is; without `id` it makes a new one. */
export type PromotionDraft =
  | { kind: 'discount'; id?: string; form: DiscountForm }
  | { kind: 'sponsorship'; id?: string; form: SponsorshipForm };

export type PromotionRecord =
  { kind: 'discount'; record: Discount } | { kind: 'sponsorship'; record: Sponsorship };

type Fields = Record<string, unknown>;
type Change = { kind: PromotionKind; op: string; id?: string; fields?: Fields; reason?: string };

/** The circuit's promotions, with the form or the question that is open over them. */
export function usePromotions(account: Account) {
  const reading = useToolReading(account, promotionsPath, 'list', promotionsIn);
  const command = useAdminCommand({
    ...account,
    tool: 'promotions',
    path: promotionsPath,
    message: promotionActionMessage,
    keyed: true,
  });
  const [draft, setDraft] = useState<PromotionDraft>();
  const [fault, setFault] = useState('');
  const [outcome, setOutcome] = useState<OutcomeText>();
  const [target, setTarget] = useState<PromotionRecord>();
  const [{ createOnce, openedAt }, renew] = useState(newForm);

  function read() {
    setFault('');
    setOutcome(exceptFailure);
    return reading.read();
  }

  function create(kind: PromotionKind, fields: Fields) {
    const known = recordsOf(reading.value, kind).map(({ id }) => id);
    return createOnce({
      form: fields,
      // The same key also from another form: nobody means to make the same one twice.
      send: () => command.perform({ action: 'command', kind, op: 'create', fields }),
      async isThere() {
        const { value, failure } = await reading.refresh();
        if (!value) throw failure;
        return recordsOf(value, kind).some((one) => !known.includes(one.id) && isOf(fields, one));
      },
    });
  }

  function send(change: Change, success: string) {
    setOutcome(undefined);
    setFault('');
    const { kind, op, fields } = change;
    const work = () =>
      fields && op === 'create'
        ? create(kind, fields)
        : command.perform({ action: 'command', ...change }, { seen: openedAt });
    void command.confirm(work, async (refusal, isAsWritten) => {
      if (refusal && change.fields) setFault(refusal);
      else setOutcome(outcomeOf(isAsWritten === false ? arrivedBefore : refusal, success));
      // Somebody else may have changed it, or the answer got lost.
      if (refusal) return void reading.read();
      // The other one may have been opened meanwhile, and holds what was typed there.
      if (change.fields) setDraft(undefined);
      else setTarget(undefined);
      await reading.read();
    });
  }

  /**
   * Tells what the promotion is now: somebody else may have switched it too, and without an answer it may have been
   * switched nevertheless.
   */
  function toggle({ kind, record: { id, active } }: PromotionRecord) {
    setOutcome(undefined);
    const ended = async (refusal: string) => {
      const told = outcomeOf(refusal, switched(!active));
      setOutcome(told);
      // It is so even if it can't be read again: the next press turns it back.
      if (!refusal) reading.change((list) => turned(list, id, !active));
      const corrected = reading.read().then(({ value }) => {
        const isActive = activeIn(value, kind, id);
        if (isActive === undefined || (refusal && isActive === active)) return;
        // It was done: whoever switches the same way again means it anew.
        if (refusal) command.dropKey();
        setOutcome((now) => (now === told ? outcomeOf('', switched(isActive)) : now));
      });
      if (!refusal) await corrected;
    };
    void command.send({ action: 'command', kind, op: 'toggle', id }, ended, { seen: active });
  }

  function edit(next?: PromotionDraft) {
    renew(newForm);
    setFault('');
    setOutcome(undefined);
    setDraft(next);
  }

  function save() {
    if (!draft) return;
    const { fields, error } = fieldsOf(draft);
    if (!fields) return setFault(error);
    const { kind, id } = draft;
    if (id) send({ kind, op: 'update', id, fields }, 'Modifiche salvate.');
    else send({ kind, op: 'create', fields }, 'Creato.');
  }

  return {
    reading: { ...reading, read },
    busy: command.busy,
    outcome,
    draft,
    fault,
    write: setDraft,
    begin: (kind: PromotionKind) =>
      edit(kind === 'discount' ? { kind, form: emptyDiscount } : { kind, form: emptySponsor }),
    open: (promotion: PromotionRecord) => edit(draftOf(promotion)),
    cancel() {
      if (!command.busy) edit();
    },
    save,
    toggle,
    target,
    askToArchive(promotion: PromotionRecord) {
      setOutcome(undefined);
      // Another object each time: the question comes into sight again.
      setTarget({ ...promotion });
    },
    archive: ({ kind, record: { id } }: PromotionRecord, reason: string) =>
      send({ kind, op: 'archive', id, reason }, 'Archiviato.'),
    keep: () => setTarget(undefined),
  };
}

export type Promotions = ReturnType<typeof usePromotions>;

/** What holds for one form: a promotion that is opened and saved anew is changed anew, even if it says the same. */
const newForm = () => ({ createOnce: oneCreation(), openedAt: Date.now() });

const switched = (isActive: boolean) => (isActive ? 'Attivato.' : 'Disattivato.');

function recordsOf(list: PromotionList | undefined, kind: PromotionKind): (Discount | Sponsorship)[] {
  return (kind === 'discount' ? list?.discounts : list?.sponsorships) ?? [];
}

/** Of the same code, or for the same store and time. */
const isOf = (fields: Fields, one: Discount | Sponsorship) =>
  'code' in one
    ? one.code === fields.code
    : one.merchantId === fields.merchantId &&
      one.startDate === fields.startDate &&
      one.endDate === fields.endDate;

function turned(list: PromotionList, id: string, active: boolean): PromotionList {
  const turn = <Row extends Discount | Sponsorship>(one: Row) => (one.id === id ? { ...one, active } : one);
  return { ...list, discounts: list.discounts.map(turn), sponsorships: list.sponsorships.map(turn) };
}

const activeIn = (list: PromotionList | undefined, kind: PromotionKind, id: string) =>
  recordsOf(list, kind).find((record) => record.id === id)?.active;

const fieldsOf = (draft: PromotionDraft): PromotionFields =>
  draft.kind === 'discount' ? discountFields(draft.form) : sponsorFields(draft.form);

function draftOf({ kind, record }: PromotionRecord): PromotionDraft {
  const { id } = record;
  if (kind === 'discount') return { kind, id, form: formOfDiscount(record) };
  return { kind, id, form: formOfSponsorship(record) };
}
