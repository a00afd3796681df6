/**
 * Checks of what comes from outside. A reply's shape is written once, as a value made of these,
 * and its type follows from it: `type Store = Checked<typeof store>`.
 */
export type Check<T> = (value: unknown) => value is T;
export type Checked<C> = C extends Check<infer T> ? T : never;

type Shape = Record<string, Check<unknown>>;
type Optional<S extends Shape> = { [K in keyof S]: undefined extends Checked<S[K]> ? K : never }[keyof S];
type Fields<S extends Shape> = { [K in Exclude<keyof S, Optional<S>>]: Checked<S[K]> } & {
  [K in Optional<S>]?: Checked<S[K]>;
};
type Flat<T> = { [K in keyof T]: T[K] };

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** An object with at least these fields; others are left alone. */
export function object<S extends Shape>(shape: S): Check<Flat<Fields<S>>> {
  const names = Object.keys(shape);
  const checks = Object.values(shape);
  return (value): value is Flat<Fields<S>> => {
    if (!isRecord(value)) return false;
    for (let i = 0; i < names.length; i++) {
      if (!(checks[i] as Check<unknown>)(value[names[i] as string])) return false;
    }
    return true;
  };
}

/** An object with these fields and no other. */
export function exactObject<S extends Shape>(shape: S): Check<Flat<Fields<S>>> {
  const fields = object(shape);
  return (value): value is Flat<Fields<S>> =>
    fields(value) && Object.keys(value).every((name) => Object.hasOwn(shape, name));
}

/** A new record with the fields that the shape names, in its order, and nothing else that the value carries. */
export function onlyFields<S extends Shape>(shape: S, value: Flat<Fields<S>>): Flat<Fields<S>> {
  const names = Object.keys(shape).filter((name) => name in value);
  return Object.fromEntries(names.map((name) => [name, value[name as keyof typeof value]])) as Flat<
    Fields<S>
  >;
}

/** Those of the fields that are as they should be. */
export function readable<S extends Shape>(shape: S, value: unknown): { [K in keyof S]?: Checked<S[K]> } {
  const given = isRecord(value) ? value : {};
  const sound = Object.keys(shape).filter((name) => shape[name]?.(given[name]));
  return Object.fromEntries(sound.map((name) => [name, given[name]])) as { [K in keyof S]?: Checked<S[K]> };
}

export function list<T>(item: Check<T>, most = Number.POSITIVE_INFINITY, least = 0): Check<T[]> {
  return (value): value is T[] =>
    Array.isArray(value) && value.length >= least && value.length <= most && value.every(item);
}

export function oneOf<const T extends string | number | boolean | null>(...values: T[]): Check<T> {
  return (value): value is T => values.includes(value as T);
}

/** Accepted by at least one of the checks. */
export function either<T extends unknown[]>(...checks: { [K in keyof T]: Check<T[K]> }): Check<T[number]> {
  return (value): value is T[number] => checks.some((check) => check(value));
}

export function nullable<T>(check: Check<T>): Check<T | null> {
  return (value): value is T | null => value === null || check(value);
}

/** May be absent; null is refused unless the inner check takes it. */
export function optional<T>(check: Check<T>): Check<T | undefined> {
  return (value): value is T | undefined => value === undefined || check(value);
}

/** What a reply may leave out or have no value for. */
export function maybe<T>(check: Check<T>): Check<T | null | undefined> {
  return optional(nullable(check));
}

export function text(most = Number.POSITIVE_INFINITY, least = 0): Check<string> {
  return (value): value is string =>
    typeof value === 'string' && value.length >= least && value.length <= most;
}

export const maybeText = maybe(text());

export function matching(pattern: RegExp): Check<string> {
  return (value): value is string => typeof value === 'string' && pattern.test(value);
}

/** Text without control characters: U+0000 to U+001F and U+007F. */
export const printable = matching(/^[ -~\u0080-\uffff]*$/);

export function whole(least = Number.MIN_SAFE_INTEGER, most = Number.MAX_SAFE_INTEGER): Check<number> {
  return (value): value is number =>
    Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;
}

/** A whole number of cents or points: one that is too large for a number comes as its digits. */
export const amount = either(whole(), matching(/^-?\d{1,40}$/));

/** Any number between the two, both included. */
export function number(least = -Number.MAX_VALUE, most = Number.MAX_VALUE): Check<number> {
  return (value): value is number => typeof value === 'number' && value >= least && value <= most;
}

/** The fields of a place on the map. */
export const coordinates = { latitude: number(-90, 90), longitude: number(-180, 180) };

export const flag: Check<boolean> = (value): value is boolean => typeof value === 'boolean';

export const anything: Check<unknown> = (_value): _value is unknown => true;

/** A check with a rule on top that the shape alone can't say. */
export function also<T>(check: Check<T>, rule: (value: T) => boolean): Check<T> {
  return (value): value is T => check(value) && rule(value);
}

/** A UUID in the 8-4-4-4-12 form, in either case. */
export const anyUuid = matching(/^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i);

/** A SHA-256 in lower-case digits. */
export const digest = matching(/^[0-9a-f]{64}$/);

/** "HH:MM", from 00:00 to 23:59. */
export const timeOfDay = matching(/^([01]\d|2[0-3]):[0-5]\d$/);

/** A date, with or without a time, in any form that the date parser reads. */
export const readableDate = also(text(), (date) => !Number.isNaN(Date.parse(date)));

/** A date and time that says its zone. */
export const zonedInstant = also(
  matching(/(Z|[+-]\d{2}:\d{2})$/),
  (instant) => !Number.isNaN(Date.parse(instant)),
);

/** An object that holds at least these fields with exactly these values. */
export function holding<const R extends Record<string, string | number | boolean | null>>(
  record: R,
): Check<R> {
  const names = Object.keys(record);
  return (value): value is R => isRecord(value) && names.every((name) => value[name] === record[name]);
}

/** No value twice. */
export function distinct(values: readonly unknown[]): boolean {
  return new Set(values).size === values.length;
}
