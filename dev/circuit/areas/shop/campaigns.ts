import type { CampaignPricing } from '#/merchant/marketing/campaigns/campaign';
import type { CampaignStatus } from '#/merchant/marketing/campaigns/campaignService';
import type { Circuit } from '../../machine/call';
import { circuitOrigin } from '../../machine/wire';
import { membersOf } from '../../town/members';
import { ordersOf } from './orders';
import { idFor, photoName } from './photos';
import { shopsOf } from './shops';

const day = 24 * 60 * 60_000;

type Comment = { id: string; authorId: string; name: string; text: string; at: number };

/** A store's advertisement, and who did what with it: by member, or by account for the people who sign in. */
export type Campaign = {
  id: string;
  storeId: string;
  name: string;
  status: CampaignStatus;
  objective: string;
  pricingModel: CampaignPricing;
  /** In hundredths of a coin. */
  budgetMinor: number;
  costMinor: number;
  title: string;
  description: string;
  mediaUrl: string | null;
  contentType: 'image' | 'video';
  createdAt: number;
  impressions: number;
  clicks: number;
  /** Orders that followed before today. */
  conversions: number;
  /** When members last came to the store through it. */
  visits: Map<string, number>;
  shares: number;
  likes: Set<string>;
  saves: Set<string>;
  hiddenFrom: Set<string>;
  comments: Comment[];
};

export type CampaignContent = Pick<
  Campaign,
  | 'storeId'
  | 'name'
  | 'objective'
  | 'pricingModel'
  | 'budgetMinor'
  | 'costMinor'
  | 'title'
  | 'description'
  | 'mediaUrl'
  | 'contentType'
>;

export function newCampaign(content: CampaignContent, createdAt: number): Campaign {
  return {
    ...content,
    id: crypto.randomUUID(),
    status: 'draft',
    createdAt,
    impressions: 0,
    clicks: 0,
    conversions: 0,
    visits: new Map(),
    shares: 0,
    likes: new Set(),
    saves: new Set(),
    hiddenFrom: new Set(),
    comments: [],
  };
}

/** The same once more, of which nobody has seen anything yet. */
export function copyOf(campaign: Campaign, now: number): Campaign {
  return newCampaign({ ...campaign, name: `${campaign.name} (copia)` }, now);
}

/** What members see now. */
export function campaignsOnAir(circuit: Circuit): Campaign[] {
  return campaignsOf(circuit).filter((campaign) => statusOf(campaign, circuit) === 'active');
}

export function conversionsOf({ storeId, visits, conversions }: Campaign, circuit: Circuit): number {
  const followed = ordersOf(circuit).filter(({ memberId, createdAt, status, ...order }) => {
    const visitedAt = visits.get(memberId);
    return order.storeId === storeId && status !== 'cancelled' && visitedAt && visitedAt <= createdAt;
  });
  return conversions + followed.length;
}

/** A campaign goes on until its budget is spent, and never beyond. */
export function spentMinor(campaign: Campaign, circuit: Circuit): number {
  const { pricingModel, impressions, clicks, costMinor, budgetMinor } = campaign;
  const units = { CPI: impressions, CPC: clicks, CPA: conversionsOf(campaign, circuit) }[pricingModel];
  return Math.min(budgetMinor, units * costMinor);
}

export const isSpent = (campaign: Campaign, circuit: Circuit) =>
  spentMinor(campaign, circuit) + campaign.costMinor > campaign.budgetMinor;

export function statusOf(campaign: Campaign, circuit: Circuit): CampaignStatus {
  return campaign.status === 'active' && isSpent(campaign, circuit) ? 'completed' : campaign.status;
}

type Row = [
  store: string,
  daysAgo: number,
  title: string,
  description: string,
  dish: string | null,
  comments: string[],
  status?: CampaignStatus,
];

const rows: Row[] = [
  [
    'Pizzeria Vesuvio',
    1,
    'Festa della pizza',
    'Sopra i 35 euro, Nubix doppi fino a domenica.',
    'Capricciosa',
    ['Presa ieri, impasto leggerissimo.', 'Vale anche da asporto?'],
  ],
  [
    'Caffè della Cattedrale',
    12,
    'Colazione a 4 euro',
    'Cornetto e cappuccino, dalle sette alle undici.',
    'Cornetto alla crema',
    ['Il cornetto migliore di Liège.'],
  ],
  [
    'Osteria del Perron',
    2,
    'Pranzo del mercato',
    'Un piatto diverso ogni giorno, con acqua e caffè.',
    null,
    [],
  ],
  [
    'Trattoria sulla Mosa',
    21,
    'Un tavolo sul fiume',
    'Ordina dalla riva: te la portiamo al tavolo.',
    'Tagliatelle al ragù',
    ['Bellissimo al tramonto.', 'Tagliatelle ottime!', 'Ci torniamo sabato.'],
  ],
  ['Gelateria Tre Gusti', 6, 'Il terzo gusto lo offriamo noi', '', 'Pistacchio di Bronte', []],
  ['Pizzeria Vesuvio', 40, 'Giovedì in famiglia', 'Due pizze grandi e una bibita.', 'Diavola', [], 'paused'],
];

/** The first ones, those that everybody sees and one that rests. */
export function campaignsOf(circuit: Circuit): Campaign[] {
  return circuit.state('campaigns', () => {
    const members = membersOf(circuit);
    return rows.map(([store, daysAgo, title, description, dish, texts, status = 'active'], place) => {
      const createdAt = circuit.now() - daysAgo * day;
      const fans = members.slice(20, 31 + place * 17).map(({ id }) => id);
      const content: CampaignContent = {
        storeId: shopsOf(circuit).find(({ name }) => name === store)?.id as string,
        name: title,
        objective: 'traffic',
        pricingModel: 'CPC',
        budgetMinor: 2_000_00,
        costMinor: 10_00,
        title,
        description,
        mediaUrl: dish && `${circuitOrigin}/pictures/dishes/${photoName(dish)}.jpg`,
        contentType: dish ? 'image' : 'video',
      };
      return {
        ...newCampaign(content, createdAt),
        id: idFor(`campaign ${title}`),
        status,
        impressions: 40 + fans.length * 9,
        clicks: fans.length,
        conversions: Math.floor(fans.length / 5),
        shares: 2 + place,
        likes: new Set(fans),
        comments: texts.map((text, comment) => ({
          id: idFor(text),
          authorId: fans[comment] as string,
          name: members[20 + comment]?.name as string,
          text,
          at: createdAt + (comment + 1) * 5 * 60 * 60_000,
        })),
      };
    });
  });
}
