import type { CampaignStatus } from '#/merchant/marketing/campaigns/campaignService';
import { parseCampaignWrite } from '#/merchant/marketing/campaigns/campaignWrite';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import {
  type Campaign,
  campaignsOf,
  conversionsOf,
  copyOf,
  isSpent,
  newCampaign,
  spentMinor,
  statusOf,
} from '../shop/campaigns';
import { managedShop, shopOf } from '../shop/shops';

type OfStore = { storeId: string };
type OfCampaign = OfStore & { campaignId: string };

export function campaigns({ person, body, circuit }: Command<OfStore & { limit: number }>) {
  const { id: storeId } = managedShop(person, body.storeId, circuit);
  const own = campaignsOf(circuit).filter((campaign) => campaign.storeId === storeId);
  return { items: own.slice(0, body.limit).map((campaign) => summary(campaign, circuit)) };
}

function summary(campaign: Campaign, circuit: Circuit) {
  return {
    id: campaign.id,
    name: campaign.name,
    status: statusOf(campaign, circuit),
    pricingModel: campaign.pricingModel,
    objective: campaign.objective,
    createdAt: new Date(campaign.createdAt).toISOString(),
    budgetSpentMinor: String(spentMinor(campaign, circuit)),
    budgetTotalMinor: String(campaign.budgetMinor),
    impressions: campaign.impressions,
    clicks: campaign.clicks,
    conversions: conversionsOf(campaign, circuit),
  };
}

type Creation = OfStore & { requestKey: string; campaign: unknown };

export const campaignCreate = once(({ person, body, circuit }: Command<Creation>) => {
  const { id: storeId } = managedShop(person, body.storeId, circuit);
  const written = needSound(() => parseCampaignWrite(body.campaign));
  const { name, objective, pricingModel, content } = written;
  const campaign = newCampaign(
    {
      storeId,
      name,
      objective,
      pricingModel,
      budgetMinor: Number(written.budgetTotalMinor),
      costMinor: Number(written.costPerUnitMinor),
      title: content.title,
      description: content.description,
      mediaUrl: null,
      contentType: 'image',
    },
    circuit.now(),
  );
  campaignsOf(circuit).unshift(campaign);
  return { campaignId: campaign.id };
});

export function campaignStatus(command: Command<OfCampaign & { status: CampaignStatus }>) {
  const { body, circuit } = command;
  const campaign = ownCampaign(command);
  need(['active', 'paused'].includes(body.status), 'INVALID_CAMPAIGN');
  if (body.status === 'active') {
    need(shopOf(circuit, campaign.storeId).enabled, 'CAMPAIGN_STORE_NOT_REVIEWED');
    need(!isSpent(campaign, circuit), 'CAMPAIGN_BUDGET_EXHAUSTED');
  }
  campaign.status = body.status;
  return { campaignId: campaign.id, status: campaign.status };
}

export const campaignDuplicate = once((command: Command<OfCampaign & { requestKey: string }>) => {
  const copy = copyOf(ownCampaign(command), command.circuit.now());
  campaignsOf(command.circuit).unshift(copy);
  return { campaignId: copy.id };
});

export function campaignDelete(command: Command<OfCampaign>) {
  const all = campaignsOf(command.circuit);
  all.splice(all.indexOf(ownCampaign(command)), 1);
  return {};
}

function ownCampaign({ person, body, circuit }: Command<OfCampaign>): Campaign {
  const { id: storeId } = managedShop(person, body.storeId, circuit);
  const campaign = campaignsOf(circuit).find(({ id }) => id === body.campaignId);
  need(campaign?.storeId === storeId, 'CAMPAIGN_NOT_FOUND');
  return campaign;
}
