import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isStoryReaction, STORY_REACTIONS, type StoryReaction } from '#/home/stories/stories';
import {
  STORY_DESCRIPTION_MAX,
  STORY_PHOTO_MAX_BASE64,
  type StoryDraft,
} from '#/merchant/marketing/stories/publishing';
import { parseStoryPeople, personName, STORY_PEOPLE_LIMIT } from '#/merchant/marketing/stories/storyPeople';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { iso } from '../../machine/iso';
import { need, needSound } from '../../machine/refusal';
import { circuitOrigin } from '../../machine/wire';
import { memberById, membersOf } from '../../town/members';
import type { Person } from '../../town/people';
import { notify } from '../notifications';
import { idFor, photoFolder } from './photos';
import { managedShop, managedShops, ownsShop, type Shop, shopOf, shopsOf } from './shops';
import { needStories } from './storiesSettings';

export type Story = {
  id: string;
  storeId: string;
  contentType: 'image' | 'video';
  /** A drawn photo or film by its name; a published photo comes as base64. */
  file: string | null;
  base64: string | null;
  /** Shown by its address; all others are fetched as photos of the service. */
  isLinked: boolean;
  description: string;
  seconds: number;
  createdAt: number;
  archivedAt: number | null;
  /** Who saw it, and when. */
  views: Map<string, number>;
  reactions: Map<string, StoryReaction>;
};

const minute = 60_000;
const day = 24 * 60 * minute;
const most = 100;

/** Newest first. */
export function storiesOf(storeId: string, circuit: Circuit): Story[] {
  return allStories(circuit)
    .filter((story) => story.storeId === storeId)
    .toSorted((one, other) => other.createdAt - one.createdAt);
}

/** Members see a story for a day. */
export function isFresh({ createdAt, archivedAt }: Story, now: number): boolean {
  return !archivedAt && now - createdAt < day;
}

export function storyFile({ isLinked, file }: Story): string | null {
  return isLinked ? `${circuitOrigin}/pictures/stories/${file}` : null;
}

/** A store's own list, for whoever runs it. */
export function storeStories({ person, body, circuit }: Command<{ storeId: string }>) {
  const { storeId } = body;
  need(managedShops(person, circuit).includes(shopOf(circuit, storeId)), 'SHOP_FORBIDDEN');
  needStories(storeId, circuit);
  const stories = storiesOf(storeId, circuit);
  return {
    storeId,
    snapshotAt: iso(circuit.now()),
    hasMore: stories.length > most,
    publishEnabled: ownsShop(person, shopOf(circuit, storeId)),
    items: stories.slice(0, most).map((story) => ({
      id: story.id,
      storeId,
      contentType: story.contentType,
      native: !story.isLinked,
      reactions: reactionCounts(story),
      description: story.description,
      durationSeconds: story.seconds,
      viewCount: story.views.size,
      createdAt: iso(story.createdAt),
      archivedAt: story.archivedAt && iso(story.archivedAt),
      contentUrl: storyFile(story),
      thumbnailUrl: null,
    })),
  };
}

export function storyMedia({
  body,
  circuit,
}: Command<{ storeId: string; storyId: string; variant: string }>) {
  const { storyId, variant } = body;
  const { storeId, file, base64, isLinked } = storyById(storyId, circuit);
  need(storeId === body.storeId && !isLinked, 'STORY_NOT_FOUND');
  const photo = base64 ?? readFileSync(join(photoFolder, 'stories', file as string), 'base64');
  return { storyId, variant, mimeType: 'image/jpeg', base64: photo };
}

type Draft = Pick<StoryDraft, 'requestKey' | 'description'> & { storeId: string; photo: { base64: string } };

/** One story for each key, also when its text was changed before it was sent again. */
export function publishStory({ person, body, circuit }: Command<Draft>) {
  const shop = shopOf(circuit, body.storeId);
  need(ownsShop(person, shop), 'SHOP_FORBIDDEN');
  needStories(shop.id, circuit);
  const { description, photo } = body;
  need(typeof description === 'string' && description.length <= STORY_DESCRIPTION_MAX, 'INVALID_STORY');
  const { base64 } = photo ?? {};
  needPhoto(base64, 'INVALID_STORY_PHOTO');
  const published = circuit.state('published stories', () => new Map<string, Story>());
  const key = `${person.userId} ${body.requestKey}`;
  const story = published.get(key) ?? newStory(shop.id, { base64, description, createdAt: circuit.now() });
  if (!published.has(key)) allStories(circuit).push(story);
  published.set(key, story);
  return { storyId: story.id };
}

export function needPhoto(base64: string | undefined, code: string): asserts base64 {
  // Every JPEG begins with these.
  need(base64?.startsWith('/9j/') && base64.length <= STORY_PHOTO_MAX_BASE64, code);
}

export function storyReactions({ person, body, circuit }: Command<{ storyId: string }>) {
  return reactionState(storyById(body.storyId, circuit), person);
}

/** A reaction takes the place of the one before; null takes it away. */
export function reactToStory({
  person,
  body,
  circuit,
}: Command<{ storyId: string; reaction: StoryReaction | null }>) {
  const story = storyById(body.storyId, circuit);
  const { reaction } = body;
  need(person.memberId && (reaction === null || isStoryReaction(reaction)), 'INVALID_STORY_REACTION');
  const isFirst = reaction !== null && !story.reactions.has(person.userId);
  if (reaction) story.reactions.set(person.userId, reaction);
  else story.reactions.delete(person.userId);
  if (isFirst) tellOwner(story, circuit);
  return reactionState(story, person);
}

/** Each person counts once, and nobody who runs the store. */
export function viewStory({ person, body, circuit }: Command<{ storyId: string }>) {
  const { id, storeId, views } = storyById(body.storyId, circuit);
  const recorded =
    !views.has(person.userId) && !managedShops(person, circuit).some((shop) => shop.id === storeId);
  if (recorded) views.set(person.userId, circuit.now());
  return { storyId: id, recorded };
}

/** Who reacted and who saw it, the latest first. */
export function storyPeople({ person, body, circuit }: Command<{ storyId: string }>) {
  const { id, storeId, views, reactions } = storyById(
    needSound(() => parseStoryPeople(body)),
    circuit,
  );
  managedShop(person, storeId, circuit);
  const people = (ids: Iterable<string>) =>
    [...ids]
      .map((one) => ({ one, at: views.get(one) ?? circuit.now() }))
      .toSorted((one, other) => other.at - one.at)
      .slice(0, STORY_PEOPLE_LIMIT)
      .map(({ one, at }) => ({
        ...personOf(one, circuit),
        at: iso(at),
        reaction: reactions.get(one) ?? null,
      }));
  return {
    storyId: id,
    enabled: true,
    reactors: people(reactions.keys()),
    viewers: people(views.keys()).map((viewer) => ({ ...viewer, reaction: null })),
  };
}

/** People who can sign in are known by their account, all others by their place in the network. */
function personOf(id: string, circuit: Circuit) {
  const account = circuit.people.find(({ userId }) => userId === id);
  const memberId = account ? account.memberId : id;
  return { memberId, name: personName(account?.name ?? memberById(memberId, circuit)?.name) };
}

function reactionState({ id, reactions: given }: Story, { userId, memberId }: Person) {
  return { storyId: id, enabled: memberId !== null, mine: given.get(userId) ?? null };
}

function reactionCounts({ reactions: given }: Story) {
  const all = [...given.values()];
  return Object.fromEntries(STORY_REACTIONS.map((kind) => [kind, all.filter((one) => one === kind).length]));
}

function tellOwner(story: Story, circuit: Circuit): void {
  const shop = shopOf(circuit, story.storeId);
  const owner = circuit.people.find((person) => ownsShop(person, shop));
  const count = story.reactions.size;
  if (!owner) return;
  notify(circuit, owner, {
    type: 'story_reaction',
    title: 'Reazioni alla tua storia',
    message: `${shop.name}: ${count} ${count === 1 ? 'persona ha reagito' : 'persone hanno reagito'}.`,
    payload: { merchantId: shop.merchantId, storeId: shop.id, storyId: story.id },
  });
}

function storyById(id: string, circuit: Circuit): Story {
  const story = allStories(circuit).find((candidate) => candidate.id === id);
  need(story, 'STORY_NOT_FOUND');
  return story;
}

function allStories(circuit: Circuit): Story[] {
  return circuit.state('stories', () => firstStories(circuit));
}

type Row = [store: string, hoursAgo: number, file: string, description: string, seconds: number];

const rows: Row[] = [
  ['Pizzeria Vesuvio', 2, 'impasto.jpg', 'L’impasto di stasera ha riposato 48 ore.', 6],
  ['Pizzeria Vesuvio', 1, 'forno.webm', 'Il forno è caldo.', 5],
  ['Pizzeria Vesuvio', 30, 'diavola.jpg', 'Sabato la Diavola ha fatto il pieno.', 5],
  ['Caffè della Cattedrale', 4, 'colazione.jpg', 'Cornetti appena sfornati, fino alle undici.', 5],
  ['Caffè della Cattedrale', 3, 'cappuccino.jpg', '', 5],
  ['Trattoria sulla Mosa', 7, 'tagliatelle.jpg', 'Tagliatelle tirate a mano, oggi al ragù.', 6],
  ['Pasticceria Amarena', 11, 'caprese.jpg', 'La torta caprese è ancora tiepida.', 5],
  ['Osteria del Perron', 20, 'gnocchi.jpg', 'Gnocchi alla sorrentina, finché ce n’è.', 5],
];

function firstStories(circuit: Circuit): Story[] {
  const members = membersOf(circuit);
  return rows.map(([store, hoursAgo, file, description, seconds], place) => {
    const shop = shopsOf(circuit).find(({ name }) => name === store) as Shop;
    const viewers = members.slice(10, 24 + place * 13).map(({ id }) => id);
    const fans = viewers.filter((_, viewer) => viewer % 4 === 0);
    const createdAt = circuit.now() - hoursAgo * 60 * minute - place * 7 * minute;
    return newStory(shop.id, {
      id: idFor(`story ${file}`),
      file,
      contentType: file.endsWith('.webm') ? 'video' : 'image',
      // One photo is shown by its address, as stories from before the app are.
      isLinked: file.endsWith('.webm') || file === 'cappuccino.jpg',
      description,
      seconds,
      createdAt,
      views: new Map(viewers.map((id, viewer) => [id, createdAt + (viewer + 1) * minute])),
      reactions: new Map(fans.map((id, fan) => [id, STORY_REACTIONS[(fan * fan) % 5] as StoryReaction])),
    });
  });
}

function newStory(storeId: string, known: Partial<Story> & Pick<Story, 'description' | 'createdAt'>): Story {
  return {
    id: crypto.randomUUID(),
    storeId,
    contentType: 'image',
    file: null,
    base64: null,
    isLinked: false,
    seconds: 5,
    archivedAt: null,
    views: new Map(),
    reactions: new Map(),
    ...known,
  };
}
