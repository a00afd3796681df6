import type { AdInteraction } from '#/home/ads/ads';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { circuitOrigin } from '../../machine/wire';
import { membersOf } from '../../town/members';
import type { Person } from '../../town/people';
import { idFor, photoName } from './photos';
import { coverOf, type Shop, shopOf, shopsOf } from './shops';

type Comment = { id: string; authorId: string; name: string; text: string; at: number };

/** A store's advertisement, and who did what with it: by member, or by account for the people who sign in. */
type Campaign = {
  id: string;
  storeId: string;
  title: string;
  description: string;
  mediaUrl: string | null;
  contentType: 'image' | 'video';
  startedAt: number;
  impressions: number;
  clicks: number;
  shares: number;
  likes: Set<string>;
  saves: Set<string>;
  hiddenFrom: Set<string>;
  comments: Comment[];
};

const day = 24 * 60 * 60_000;

/** The nearest store's first, when the member's position is known. */
export function homeAds({ person, body, circuit }: Command<{ latitude?: number; longitude?: number }>) {
  const { latitude, longitude } = body;
  const farness = ({ storeId }: Campaign) => {
    const shop = shopOf(circuit, storeId);
    return Math.hypot(shop.latitude - (latitude ?? 0), (shop.longitude - (longitude ?? 0)) * 0.63);
  };
  const shown = campaignsOf(circuit).filter(({ hiddenFrom }) => !hiddenFrom.has(person.userId));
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
  click: (campaign) => void campaign.clicks++,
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
    isNew: circuit.now() - campaign.startedAt < 3 * day,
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

type Row = [
  store: string,
  daysAgo: number,
  title: string,
  description: string,
  dish: string | null,
  comments: string[],
];

const rows: Row[] = [
  [
    'Pizzeria Vesuvio',
    1,
    'Festa della pizza',
    'Sopra i 35 euro, 150 Nubix in regalo fino a domenica.',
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
];

function campaignsOf(circuit: Circuit): Campaign[] {
  return circuit.state('campaigns', () => {
    const members = membersOf(circuit);
    return rows.map(([store, daysAgo, title, description, dish, texts], place) => {
      const shop = shopsOf(circuit).find(({ name }) => name === store) as Shop;
      const startedAt = circuit.now() - daysAgo * day;
      const fans = members.slice(20, 31 + place * 17).map(({ id }) => id);
      return {
        id: idFor(`campaign ${title}`),
        storeId: shop.id,
        title,
        description,
        mediaUrl: dish && `${circuitOrigin}/pictures/dishes/${photoName(dish)}.jpg`,
        contentType: dish ? ('image' as const) : ('video' as const),
        startedAt,
        impressions: 40 + fans.length * 9,
        clicks: fans.length,
        shares: 2 + place,
        likes: new Set(fans),
        saves: new Set<string>(),
        hiddenFrom: new Set<string>(),
        comments: texts.map((text, comment) => ({
          id: idFor(text),
          authorId: fans[comment] as string,
          name: members[20 + comment]?.name as string,
          text,
          at: startedAt + (comment + 1) * 5 * 60 * 60_000,
        })),
      };
    });
  });
}
