import type { Circuit } from '../../machine/call';
import { type Reading, viewArea } from '../../machine/viewArea';
import { branchBelow, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { isComplete } from '../../town/profiles';
import { storeTime } from '../../town/storeClock';
import { profileView } from '../member/accountViews';
import { memberView } from '../member/me';
import { coverOf, shopsOf } from '../shop/shops';
import { isFresh, type Story, storiesOf, storyFile } from '../shop/stories';
import { walletPage } from '../wallet/wallet';
import { homeSettings } from './settings';

/** The blocks of the home feed, alone or with all else that the home shows first. */
export const homeContent = viewArea('me', {
  content,
  home: ({ person, query, circuit }) => ({
    content: content({ person, query, circuit }),
    me: memberView(person, circuit),
    wallet: walletPage(person, circuit),
    profile: profileView(person, circuit),
    invite: invite(person, circuit),
  }),
});

function content({ person, circuit }: Reading) {
  return {
    snapshotAt: new Date(circuit.now()).toISOString(),
    adsServing: false,
    expiring: null,
    unavailable: [],
    settings: homeSettings(circuit),
    stores: shopsOf(circuit).map((shop) => ({
      id: shop.id,
      name: shop.name,
      latitude: shop.latitude,
      longitude: shop.longitude,
      imageUrl: coverOf(shop),
    })),
    community: newcomers(person, circuit),
    promos: promos(circuit),
    stories: storyGroups(person, circuit),
  };
}

function invite(person: Person, circuit: Circuit) {
  const member = memberOf(person, circuit);
  const needsProfile = !isComplete(person, circuit);
  const code = member?.inviteCode ?? member?.referralCode ?? null;
  return { code: needsProfile ? null : code, needsProfile, name: person.name };
}

const month = 30 * 24 * 60 * 60_000;
const cities = ['Liège', 'Seraing', 'Herstal', 'Verviers', null];

/** The latest dozen who joined somebody's network in the last month. */
function newcomers(person: Person, circuit: Circuit) {
  const member = memberOf(person, circuit);
  if (!member) return null;
  return branchBelow(member.id, circuit, 5)
    .map((placed) => placed.member)
    .filter(({ joinedAt }) => circuit.now() - Date.parse(joinedAt) < month)
    .toSorted((one, other) => other.joinedAt.localeCompare(one.joinedAt))
    .slice(0, 12)
    .map(({ id, name, joinedAt }) => ({
      id,
      firstName: name.split(' ')[0],
      city: cities[Number.parseInt(id.slice(0, 6), 16) % cities.length],
      avatarUrl: null,
      createdAt: joinedAt,
    }));
}

/** The stores' campaigns first; then those that double the cashback of whoever orders more than usual. */
function promos(circuit: Circuit) {
  const shops = shopsOf(circuit).filter(({ enabled }) => enabled);
  const offers = [...shops.filter(({ campaign }) => campaign), ...shops.filter(({ campaign }) => !campaign)];
  return offers.slice(0, 3).map(({ id, name, campaign }, place) => ({
    id: `promo-${id}`,
    storeId: id,
    storeName: name,
    title: campaign?.name ?? 'Cashback doppio se ordini più del solito',
    bonusPoints: null,
    multiplier: '2',
    endsAt: place === 2 ? null : storeTime(circuit.now(), 6 + place * 5, '23:30'),
    followed: null,
  }));
}

function storyGroups(person: Person, circuit: Circuit) {
  return shopsOf(circuit).flatMap((shop) => {
    const stories = storiesOf(shop.id, circuit)
      .filter((story) => isFresh(story, circuit.now()))
      .toReversed();
    if (stories.length === 0) return [];
    return {
      storeId: shop.id,
      name: shop.name,
      imageUrl: coverOf(shop),
      latitude: shop.latitude,
      longitude: shop.longitude,
      hasUnviewed: stories.some(({ views }) => !views.has(person.userId)),
      stories: stories.map(homeStory),
    };
  });
}

function homeStory(story: Story) {
  const address = storyFile(story);
  return {
    id: story.id,
    storeId: story.storeId,
    native: address === null,
    contentUrl: address ?? '',
    thumbnailUrl: null,
    contentType: story.contentType,
    description: story.description,
    durationSeconds: story.seconds,
    createdAt: new Date(story.createdAt).toISOString(),
  };
}
