import type { Discount, Sponsorship } from '#/admin/money/promotionForms';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { cafe, pizzeria } from '../../town/stores';
import { shopsOf } from '../shop/shops';
import { adminArea } from './adminArea';
import { record } from './register';

type Change = {
  kind: 'discount' | 'sponsorship';
  op: 'create' | 'update' | 'toggle' | 'archive';
  id?: string;
  fields?: Partial<Discount & Sponsorship>;
  reason?: string;
  requestKey: string;
};

/** The discount codes and the sponsored stores, newest first. */
export const adminPromotions = adminArea('admin-promotions', 'PROMOTION_FORBIDDEN', {
  list: ({ circuit }) => ({
    merchants: shopsOf(circuit).map(({ merchantId, name }) => ({ id: merchantId, name })),
    ...promotionsOf(circuit),
    truncated: false,
  }),
  command: once((command: Command<Change>) => {
    const { body, circuit, person } = command;
    if (body.kind === 'discount') changeDiscounts(body, circuit);
    else changeSponsorships(body, circuit);
    const { kind, op, id, reason } = body;
    const action = `promotion_${kind}_${op}`;
    record(person, { action, category: 'finance', entityType: 'promotion', entityId: id, reason }, circuit);
    return { saved: true };
  }),
});

function changeDiscounts(change: Change, circuit: Circuit): void {
  const { discounts } = promotionsOf(circuit);
  const { id, fields } = change;
  const isTaken = discounts.some((discount) => discount.code === fields?.code && discount.id !== id);
  need(!fields || !isTaken, 'PROMOTION_DUPLICATE');
  changeIn(discounts, change, (given) => ({ ...blankDiscount, ...given }));
}

function changeSponsorships(change: Change, circuit: Circuit): void {
  const merchant = shopsOf(circuit).find(({ merchantId }) => merchantId === change.fields?.merchantId);
  need(!change.fields || merchant, 'INVALID_PROMOTION');
  changeIn(promotionsOf(circuit).sponsorships, change, (given) => ({
    ...blankSponsorship,
    ...given,
    merchantName: merchant?.name ?? '',
  }));
}

type Written<Row> = Omit<Row, 'id'>;

function changeIn<Row extends { id: string; active: boolean }>(
  rows: Row[],
  { op, id, fields, reason = '' }: Change,
  whole: (fields: Change['fields']) => Written<Row>,
): void {
  if (op === 'create') return void rows.unshift({ ...whole(fields), id: crypto.randomUUID() } as Row);
  const place = rows.findIndex((candidate) => candidate.id === id);
  const row = rows[place];
  need(row, 'PROMOTION_NOT_FOUND');
  if (op === 'toggle') row.active = !row.active;
  if (op === 'update') rows[place] = { ...row, ...whole(fields), ...countsOf(row) };
  if (op === 'archive') {
    need(reason.trim().length >= 5, 'INVALID_PROMOTION');
    rows.splice(place, 1);
  }
}

/** What customers did with it stays, whatever else is changed. */
function countsOf(row: object) {
  return Object.fromEntries(
    Object.entries(row).filter(([name]) => ['usesCount', 'views', 'clicks'].includes(name)),
  );
}

const blankDiscount: Omit<Discount, 'id'> = {
  code: '',
  title: '',
  description: '',
  discountType: 'percentage',
  percent: null,
  fixedMinor: null,
  minOrderMinor: null,
  maxDiscountMinor: null,
  startDate: null,
  endDate: null,
  categories: [],
  merchantIds: [],
  maxUses: null,
  maxUsesPerUser: 1,
  usesCount: 0,
  active: true,
};

const blankSponsorship: Omit<Sponsorship, 'id'> = {
  merchantId: '',
  merchantName: '',
  tier: 'base',
  nbPurchased: 0,
  startDate: '',
  endDate: '',
  priority: 0,
  promoText: '',
  bannerUrl: '',
  active: true,
  views: 0,
  clicks: 0,
};

export const promotionsOf = (circuit: Circuit) =>
  circuit.state('promotions', () => ({
    discounts: [
      {
        ...blankDiscount,
        id: crypto.randomUUID(),
        code: 'INVERNO10',
        title: 'Inverno in pizzeria',
        description: 'Il dieci per cento sulle pizze, fino a fine febbraio.',
        percent: 10,
        maxDiscountMinor: 500,
        minOrderMinor: 1_500,
        startDate: '2026-12-01',
        endDate: '2027-02-28',
        categories: ['pizza'],
        merchantIds: [pizzeria.id],
        maxUses: 500,
        usesCount: 37,
      },
      {
        ...blankDiscount,
        id: crypto.randomUUID(),
        code: 'BENVENUTO5',
        title: 'Cinque euro al primo ordine',
        discountType: 'fixed',
        fixedMinor: 500,
        minOrderMinor: 2_000,
        usesCount: 212,
        active: false,
      },
    ] as Discount[],
    sponsorships: [
      {
        ...blankSponsorship,
        id: crypto.randomUUID(),
        merchantId: cafe.id,
        merchantName: cafe.name,
        tier: 'gold',
        nbPurchased: 12_000,
        startDate: '2026-12-15',
        endDate: '2027-01-31',
        priority: 80,
        promoText: 'Cioccolata calda e cialde ogni pomeriggio.',
        views: 1_840,
        clicks: 126,
      },
    ] as Sponsorship[],
  }));
