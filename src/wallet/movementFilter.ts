import { appLocale } from '#/core/formats/locale';
import { type Language, translateUI } from '#/i18n/translate';
import type { WalletMovement } from '#/member/memberFormat';
import { walletDate } from './movementDates';
import { walletKindLabel, walletMovementLabel, walletSource } from './movements';

export type WalletFilter = {
  direction: 'all' | 'received' | 'spent';
  /** "all", or one kind of movement. */
  kind: string;
  date: 'all' | 'today' | 'week' | 'month';
  amount: 'all' | 'small' | 'medium' | 'large';
  query: string;
};

export const wholeHistory: WalletFilter = {
  direction: 'all',
  kind: 'all',
  date: 'all',
  amount: 'all',
  query: '',
};

type Rule = (movement: WalletMovement) => boolean;

/** The movements that pass, in their order. */
export function walletVisible(
  items: readonly WalletMovement[],
  filter: WalletFilter,
  now = Date.now(),
): WalletMovement[] {
  const rules = [
    directionRules[filter.direction],
    filter.kind === 'all' ? undefined : ({ kind }: WalletMovement) => kind === filter.kind,
    filter.date === 'all' ? undefined : during(filter.date, new Date(now)),
    amountRules[filter.amount],
    saying(filter.query),
  ].filter((rule): rule is Rule => rule !== undefined);
  return items.filter((movement) => rules.every((rule) => rule(movement)));
}

const directionRules: Record<WalletFilter['direction'], Rule | undefined> = {
  all: undefined,
  received: ({ direction }) => direction === 'credit',
  spent: ({ direction }) => direction !== 'credit',
};

const amountRules: Record<WalletFilter['amount'], Rule | undefined> = {
  all: undefined,
  small: ({ points }) => BigInt(points) < 100n,
  medium: ({ points }) => BigInt(points) >= 100n && BigInt(points) < 500n,
  large: ({ points }) => BigInt(points) >= 500n,
};

/** Calendar steps: the day on which the clocks change is one day as well. */
function during(period: 'today' | 'week' | 'month', now: Date): Rule {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  const monday = day - ((now.getDay() + 6) % 7);
  const [start, end] = {
    today: [new Date(year, month, day), new Date(year, month, day + 1)],
    week: [new Date(year, month, monday), new Date(year, month, monday + 7)],
    month: [new Date(year, month, 1), new Date(year, month + 1, 1)],
  }[period].map(Number) as [number, number];
  return ({ createdAt }) => {
    const at = Date.parse(createdAt);
    return at >= start && at < end;
  };
}

const plain = (text: string) => text.toLocaleLowerCase('it-IT');

function saying(query: string): Rule | undefined {
  const asked = plain(query.trim());
  return asked ? (movement) => searchText(movement).includes(asked) : undefined;
}

type SearchText = { locale: string; text: string };

/** Each movement's text is put together once, not at every letter that somebody types. */
const searchTexts = new WeakMap<WalletMovement, SearchText>();

function searchText(movement: WalletMovement): string {
  const locale = appLocale();
  const known = searchTexts.get(movement);
  if (known?.locale === locale) return known.text;
  const { kind, level, merchantName, description, orderId, orderNumber, createdAt } = movement;
  const language = locale.slice(0, 2) as Language;
  const parts = [
    walletMovementLabel(movement),
    kind,
    walletSource(movement),
    merchantName,
    description,
    orderId,
    orderNumber,
    walletDate(createdAt),
    // As the row reads in the app's language.
    translateUI(language, walletKindLabel(kind, level)),
  ];
  const text = plain(parts.filter(Boolean).join(' '));
  searchTexts.set(movement, { locale, text });
  return text;
}
