import {
  anything,
  anyUuid,
  type Checked,
  exactObject,
  flag,
  object,
  oneOf,
  onlyFields,
  text,
  whole,
} from '#/core/checks/check';
import { typedHundredths } from '#/core/formats/money';
import { codeOf } from '#/core/requests/errorText';
import { ShopRequestError } from '#/core/requests/shopRequest';
import { type StoreAccess, storeRequest } from '../../storeRequest';

const invalid = () => new Error('INVALID_POINTS_SETTINGS');

const rate = whole(0, 10_000);
const valueFields = (mostMinimum: number) => ({
  issuanceRateBps: rate,
  maximumSpendBps: rate,
  minimumSpendMinor: whole(0, mostMinimum),
});

/** The highest minimum that a store may set, in cents; older settings may hold a higher one. */
const mostSet = 1_000_000;

/** What a store issues on an order, and from when on and up to where it takes points; rates in hundredths of a percent. */
export type PointsValues = { issuanceRateBps: number; maximumSpendBps: number; minimumSpendMinor: number };

export function pointsValues(values: unknown, mostMinimum = 5_000_000): PointsValues {
  const fields = valueFields(mostMinimum);
  if (!object(fields)(values)) throw invalid();
  return onlyFields(fields, values);
}

const commandFields = {
  action: oneOf('savePointsSettings'),
  storeId: text(200, 1),
  merchantId: anyUuid,
  expectedVersion: whole(1, 2_147_483_646),
  requestKey: anyUuid,
  ...valueFields(mostSet),
};
const command = exactObject(commandFields);

export type PointsSettingsCommand = Checked<typeof command>;

export function pointsCommand(value: unknown): PointsSettingsCommand {
  if (!command(value)) throw invalid();
  return onlyFields(commandFields, value);
}

/** The hundredths in an amount as it is typed, with two decimals at most. */
export function pointsDecimal(typed: string, most: number): number {
  const hundredths = typedHundredths(typed);
  if (!whole(0, most)(hundredths)) throw invalid();
  return hundredths;
}

const settings = object({ version: whole(), enabled: flag, requestKey: text(), merchantId: anything });

export type PointsSettings = Checked<typeof settings> & { values: PointsValues | null };

const isAbout = ({ actorId, storeId }: StoreAccess, reply: unknown) =>
  object({ actorId: oneOf(actorId), storeId: oneOf(storeId) })(reply);

export async function readPointsSettings(store: StoreAccess, signal: AbortSignal): Promise<PointsSettings> {
  const reply = await storeRequest(store, 'pointsSettings', {}, signal);
  if (!isAbout(store, reply) || !settings(reply)) throw new Error('INVALID_RESPONSE');
  const { values } = reply as { values?: unknown };
  return { ...reply, values: values ? pointsValues(values) : null };
}

/** The three fields as they are typed. */
export type TypedPoints = Record<keyof PointsValues, string>;

export function preparedCommand(
  storeId: string,
  { merchantId, version, requestKey }: PointsSettings,
  typed: TypedPoints,
): PointsSettingsCommand {
  return pointsCommand({
    action: 'savePointsSettings',
    storeId,
    merchantId,
    expectedVersion: version,
    requestKey,
    issuanceRateBps: pointsDecimal(typed.issuanceRateBps, 10_000),
    maximumSpendBps: pointsDecimal(typed.maximumSpendBps, 10_000),
    minimumSpendMinor: pointsDecimal(typed.minimumSpendMinor, mostSet),
  });
}

/** Only an answer that names the command and holds its values confirms it. */
export async function savePointsSettings(store: StoreAccess, sent: PointsSettingsCommand): Promise<void> {
  const { action, storeId: _, ...fields } = sent;
  const reply = await storeRequest(store, action, fields);
  const outcome = object({
    requestKey: oneOf(sent.requestKey),
    version: oneOf(sent.expectedVersion + 1),
    values: object({
      issuanceRateBps: oneOf(sent.issuanceRateBps),
      maximumSpendBps: oneOf(sent.maximumSpendBps),
      minimumSpendMinor: oneOf(sent.minimumSpendMinor),
    }),
  });
  if (!isAbout(store, reply) || !outcome(reply)) throw new Error('INVALID_RESPONSE');
}

const outdated = ['POINTS_SETTINGS_CHANGED', 'INVALID_POINTS_SETTINGS', 'REQUEST_CONFLICT'];
const refusals = [...outdated, 'SHOP_FORBIDDEN', 'POINTS_SETTINGS_NOT_READY'];

const isRefusal = (failure: unknown, codes: string[]) =>
  failure instanceof ShopRequestError && codes.includes(codeOf(failure));

/** Sent again, such a command would only be refused again: it may be let go. */
export const isOutdated = (failure: unknown) => isRefusal(failure, outdated);

export function pointsFailure(failure: unknown): string {
  if (isRefusal(failure, refusals)) return 'Operazione rifiutata.';
  return 'Esito non confermato. Riprova lo stesso comando: non verrà applicato due volte.';
}
