import type { NetworkMapSection } from '#/member/sectionRecords';
import type { Place } from '#/ui/maps/projection';
import { colours } from '#/ui/theme';

export type NetworkMapMember = Omit<NetworkMapSection['members'][number], 'avatarUrl'> & {
  /** Shown until the member's own photo is there. */
  avatarUrl?: string | null;
  relation?: 'self' | 'friend' | 'other';
  /** When the position was shared. */
  positionAt?: string;
};
export type NetworkMapStore = NetworkMapSection['stores'][number] & { imageUrl?: string | null };

export type NetworkMapData = {
  members: NetworkMapMember[];
  stores: NetworkMapStore[];
  /** When the positions were collected. */
  exportedAt: string | null;
};

/** The network with its levels, or the people around, who can be offered a meet-up. */
export type MapMode = 'network' | 'social';

/** What a pin stands for. It has a key of its own, since a member and a store may share an id. */
export type MapPoint = Place & {
  key: string;
  name: string;
  member?: NetworkMapMember;
  store?: NetworkMapStore;
};

/** Later ones lie on top. */
export function mapPoints({ members, stores }: NetworkMapData): MapPoint[] {
  return [
    ...members.map((member) => ({ ...placed(member), key: `member:${member.id}`, member })),
    ...stores.map((store) => ({ ...placed(store), key: `store:${store.id}`, store })),
  ];
}

const placed = ({ latitude, longitude, name }: Place & { name: string }) => ({ latitude, longitude, name });

export const ownColour = colours.brand;
const storeColour = '#f59e0b';
export const routeColour = '#3b82f6';

const relations = { self: ownColour, friend: '#22c55e', other: '#22d3ee' };
const levels = [ownColour, '#22c55e', '#22d3ee', '#8b5cf6', '#a855f7', '#fbbf24'];

export function levelColour(level: number): string {
  return levels[Math.min(level, levels.length - 1)] as string;
}

export function pinColour({ member }: MapPoint): string {
  if (!member) return storeColour;
  if (member.relation) return relations[member.relation];
  return member.self ? ownColour : levelColour(member.level);
}
