import {
  anything,
  type Checked,
  flag,
  list,
  maybe,
  number,
  object,
  optional,
  text,
} from '#/core/checks/check';
import { cashRequest } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';

const campaign = object({
  id: text(),
  name: text(),
  status: text(),
  enabled: flag,
  /** "global", "days" or "items". */
  bonusType: text(),
  /** The multiplier times 10,000. */
  multiplierBps: number(),
  targetDays: maybe(list(text())),
  targetItemIds: maybe(list(text())),
});

/** A campaign of a store, with whatever else the service says about it: a change sends all of it back. */
export type StoreBonusCampaign = Checked<typeof campaign>;

const bonusList = object({
  version: anything,
  canManage: optional(flag),
  campaigns: optional(list(anything)),
  newCampaignId: optional(text()),
});

export type StoreBonusList = {
  /** Of the store's whole list; a change is refused once somebody else has changed it. */
  version: unknown;
  canManage: boolean;
  campaigns: StoreBonusCampaign[];
  /** The id that the next campaign made here must carry. */
  newCampaignId?: string;
};

/** Whose bonuses, and who asks for them. */
export type BonusStore = { origin: string; getToken: GetToken; actor: string; merchant: string };

async function ask({ origin, getToken, actor, merchant }: BonusStore, action: string, about = {}) {
  const command = { action, merchantId: merchant, ...about };
  return readList(await cashRequest(origin, getToken, command, actor));
}

/** A campaign that makes no sense is left out, and the others show. */
function readList(reply: unknown): StoreBonusList {
  if (!bonusList(reply)) throw new Error('INVALID_BONUS_RESPONSE');
  const { version, canManage = false, campaigns = [], newCampaignId } = reply;
  return { version, canManage, campaigns: campaigns.filter(campaign), newCampaignId };
}

export const readBonuses = (store: BonusStore) => ask(store, 'bonuses');

export function saveBonus(store: BonusStore, { version }: StoreBonusList, changed: StoreBonusCampaign) {
  return ask(store, 'saveBonus', { expectedVersion: version, campaign: changed });
}

export const isRunning = ({ status, enabled }: StoreBonusCampaign) => status === 'active' && enabled;

export function toggled(campaign: StoreBonusCampaign): StoreBonusCampaign {
  return { ...campaign, enabled: true, status: isRunning(campaign) ? 'paused' : 'active' };
}

/** Whether the list has the campaign, running or paused as it was to be. */
export function holdsCampaign({ campaigns }: StoreBonusList, wanted: StoreBonusCampaign): boolean {
  return campaigns.some((one) => termsOf(one) === termsOf(wanted));
}

/** Two phones may have been given the same id for a new campaign. */
const termsOf = (campaign: StoreBonusCampaign) =>
  JSON.stringify([
    campaign.id,
    campaign.name,
    campaign.multiplierBps,
    campaign.targetDays ?? [],
    isRunning(campaign),
  ]);

/** Undefined for a name or a multiplier that can't be taken. */
export function newCampaign(
  id: string,
  entered: { name: string; multiplier: string; days: string[] },
): StoreBonusCampaign | undefined {
  const name = entered.name.trim();
  const isNumber = /^\d{1,3}(?:[.,]\d{1,2})?$/.test(entered.multiplier);
  const multiplier = Number(entered.multiplier.replace(',', '.'));
  if (!name || !isNumber || multiplier < 1 || multiplier > 100) return undefined;
  return {
    id,
    name,
    status: 'active',
    enabled: true,
    bonusType: entered.days.length > 0 ? 'days' : 'global',
    multiplierBps: Math.round(multiplier * 10_000),
    targetDays: entered.days,
    targetItemIds: [],
  };
}

export function bonusFailure(failure: unknown): string {
  return codeOf(failure) === 'BONUS_VERSION_CONFLICT'
    ? 'Campagne modificate da un altro operatore. Chiudi e riapri per aggiornare.'
    : 'Salvataggio non confermato. Chiudi e riapri per verificare prima di riprovare.';
}
