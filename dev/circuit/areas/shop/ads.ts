import type { AdInteraction } from '#/home/ads/ads';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { type Campaign, campaignsOf, campaignsOnAir } from './campaigns';
import { coverOf, shopOf } from './shops';

const day = 24 * 60 * 60_000;

/** The nearest store's first, when the member's position is known. */
export function homeAds({ person, body, circuit }: Command<{ latitude?: number; longitude?: number }>) {
  const { latitude, longitude } = body;
  const farness = ({ storeId }: Campaign) => {
    const shop = shopOf(circuit, storeId);
    return Math.hypot(shop.latitude - (latitude ?? 0), (shop.longitude - (longitude ?? 0)) * 0.63);
  };
  const shown = campaignsOnAir(circuit).filter(({ hiddenFrom }) => !hiddenFrom.has(person.userId));
  const ads = latitude === undefined ? shown : shown.toSorted((one, other) => farness(one) - farness(other));
  return {
    snapshotAt: new Date(circuit.now()).toISOString(),
    ads: ads.slice(0, 20).map((campaign) => ad(campaign, person, circuit)),
  };
}

type Interaction = { campaignId: string; type: AdInteraction; on?: boolean; commentText?: string };

export function adInteraction({ person, body, circuit }: Command<Interaction>) {
  const campaign = campaignFor(person, body.campaignId, circuit);
  const { type, on } = body;
  const act = Object.hasOwn(interactions, type) && interactions[type];
  need(act && (on === undefined || typeof on === 'boolean'), 'INVALID_AD_INTERACTION');
  act(campaign, person, body, circuit.now());
  return { campaignId: campaign.id, ...stateFor(campaign, person) };
}

const interactions: Record<
  AdInteraction,
  (campaign: Campaign, person: Person, body: Interaction, now: number) => void
> = {
  impression: (campaign) => void campaign.impressions++,
  click: visit,
  share: (campaign) => void campaign.shares++,
  like: ({ likes }, { userId }, { on }) => void (on ? likes.add(userId) : likes.delete(userId)),
  save: ({ saves }, { userId }, { on }) => void (on ? saves.add(userId) : saves.delete(userId)),
  not_interested: ({ hiddenFrom }, { userId }) => void hiddenFrom.add(userId),
  comment: ({ comments }, { userId, name }, { commentText = '' }, at) => {
    const text = commentText.trim();
    need(text.length >= 1 && text.length <= 500, 'INVALID_COMMENT');
    comments.push({ id: crypto.randomUUID(), authorId: userId, name, text, at });
  },
};

function visit(campaign: Campaign, { memberId }: Person, _body: Interaction, now: number) {
  campaign.clicks++;
  if (memberId) campaign.visits.set(memberId, now);
}

/** The latest fifty, oldest first. */
export function adComments({ person, body, circuit }: Command<{ campaignId: string }>) {
  const { comments } = campaignFor(person, body.campaignId, circuit);
  return {
    comments: comments.slice(-50).map(({ id, authorId, name, text, at }) => ({
      id,
      name,
      text,
      createdAt: new Date(at).toISOString(),
      mine: authorId === person.userId,
    })),
  };
}

function campaignFor({ userId }: Person, id: string, circuit: Circuit): Campaign {
  const campaign = campaignsOf(circuit).find((candidate) => candidate.id === id);
  need(campaign && !campaign.hiddenFrom.has(userId), 'AD_NOT_FOUND');
  return campaign;
}

function ad(campaign: Campaign, person: Person, circuit: Circuit) {
  const shop = shopOf(circuit, campaign.storeId);
  return {
    campaignId: campaign.id,
    storeId: shop.id,
    storeName: shop.name,
    logoUrl: coverOf(shop),
    title: campaign.title,
    description: campaign.description,
    mediaUrl: campaign.mediaUrl,
    contentType: campaign.contentType,
    ...stateFor(campaign, person),
    isNew: circuit.now() - campaign.createdAt < 3 * day,
  };
}

function stateFor({ likes, comments, shares, saves }: Campaign, { userId }: Person) {
  return {
    likes: likes.size,
    comments: comments.length,
    shares,
    liked: likes.has(userId),
    saved: saves.has(userId),
  };
}
