import { localDay, weekdayOf } from '#/core/formats/storeTime';
import type { StoreBonusCampaign } from '#/merchant/workspace/bonuses/storeBonuses';
import type { OrderLine } from '#/shop/service/pricing';
import type { Circuit } from '../../machine/call';
import { type Command, nextKey, spendKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { managedStores } from '../../town/staff';
import { pizzeria } from '../../town/stores';
import { shopsOf } from '../shop/shops';
import { tillOf } from './tills';

type Bonuses = { version: number; campaigns: StoreBonusCampaign[] };

function bonusesOf(merchantId: string, circuit: Circuit): Bonuses {
  return circuit.state(`bonuses ${merchantId}`, () => ({
    version: 1,
    campaigns: merchantId === pizzeria.id ? firstCampaigns(circuit) : [],
  }));
}

function firstCampaigns(circuit: Circuit): StoreBonusCampaign[] {
  const menu = shopsOf(circuit).find(({ merchantId }) => merchantId === pizzeria.id)?.menu ?? [];
  const campaign = { enabled: true, targetDays: [], targetItemIds: [] };
  return [
    {
      ...campaign,
      id: '7d1e5c08-3b94-4f2a-8c61-0a9f4e27d501',
      name: 'Metà settimana doppia',
      status: 'active',
      bonusType: 'days',
      multiplierBps: 20_000,
      targetDays: ['tuesday', 'wednesday'],
    },
    {
      ...campaign,
      id: '7d1e5c08-3b94-4f2a-8c61-0a9f4e27d502',
      name: 'Pizze della casa',
      status: 'paused',
      bonusType: 'items',
      multiplierBps: 15_000,
      targetItemIds: menu.filter(({ name }) => ['Margherita', 'Diavola'].includes(name)).map(({ id }) => id),
    },
  ];
}

type Asked = { merchantId: string };

/** Whoever stands at the till sees the campaigns; whoever runs the store changes them. */
export function listBonuses({ person, body, circuit }: Command<Asked>) {
  const { merchantId } = tillOf(person, body.merchantId, circuit);
  return {
    ...bonusesOf(merchantId, circuit),
    canManage: mayManage(person, merchantId, circuit),
    newCampaignId: nextKey(circuit, `bonus ${merchantId}`),
  };
}

export function saveBonus(
  command: Command<Asked & { expectedVersion: number; campaign: StoreBonusCampaign }>,
) {
  const { person, body, circuit } = command;
  const { merchantId, expectedVersion, campaign } = body;
  need(mayManage(person, merchantId, circuit), 'FORBIDDEN');
  const bonuses = bonusesOf(merchantId, circuit);
  need(expectedVersion === bonuses.version, 'BONUS_VERSION_CONFLICT');
  const { multiplierBps, name } = campaign;
  need(name.trim() && multiplierBps >= 10_000 && multiplierBps <= 1_000_000, 'INVALID_BONUS');
  const place = bonuses.campaigns.findIndex(({ id }) => id === campaign.id);
  need(place >= 0 || campaign.id === nextKey(circuit, `bonus ${merchantId}`), 'INVALID_BONUS');
  if (place >= 0) bonuses.campaigns[place] = campaign;
  else bonuses.campaigns.push(campaign);
  bonuses.version += 1;
  spendKey(circuit, campaign.id);
  return listBonuses(command);
}

function mayManage(person: Person, merchantId: string, circuit: Circuit): boolean {
  return managedStores(person, circuit).some(({ id }) => id === merchantId);
}

const days = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

/** What the store's campaigns add to a cashback now, and why. Only the best one counts, since they don't add up. */
export function storeBonus(cashback: number, merchantId: string, circuit: Circuit, lines: OrderLine[] = []) {
  const today = days[weekdayOf(localDay(new Date(circuit.now())))] as string;
  const [best] = bonusesOf(merchantId, circuit)
    .campaigns.filter(({ status, enabled }) => status === 'active' && enabled)
    .map((campaign) => {
      const multiplier = campaign.multiplierBps / 10_000;
      const points = Math.round(cashback * (multiplier - 1) * shareOf(campaign, today, lines));
      return { points, reason: `${campaign.name} · ×${multiplier}` };
    })
    .sort((one, other) => other.points - one.points);
  return best && best.points > 0 ? best : { points: 0, reason: null };
}

/** For how much of a purchase a campaign was made. At the till nobody writes down what is sold. */
function shareOf(campaign: StoreBonusCampaign, today: string, lines: OrderLine[]): number {
  const { bonusType, targetDays, targetItemIds } = campaign;
  if (bonusType === 'days') return Number(targetDays?.includes(today) ?? false);
  if (bonusType === 'global') return 1;
  const worth = (counted: OrderLine[]) => counted.reduce((total, { totalMinor }) => total + totalMinor, 0);
  return worth(lines.filter(({ itemId }) => targetItemIds?.includes(itemId))) / (worth(lines) || 1);
}
