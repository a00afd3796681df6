import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { Written } from '#/ui/Written';
import { BlockHead } from './BlockHead';
import { nb } from './homeColours';
import type { HomeNewMember } from './homeContent';

type Props = { members: HomeNewMember[]; onNetwork?: () => void };

/** Who has joined the member's network lately. */
export function NewMembers({ members, onNetwork }: Props) {
  const now = useNow();
  return (
    <View accessibilityMessage="Nuovi nella tua rete" style={styles.block}>
      <BlockHead link="Apri la tua rete ›" onLink={onNetwork} title="Nuovi nella tua rete" />
      <SideRow>
        {members.slice(0, 12).map((person) => (
          <PersonChip key={person.id} now={now} onPress={onNetwork} person={person} />
        ))}
      </SideRow>
    </View>
  );
}

type ChipProps = { person: HomeNewMember; now: number; onPress?: () => void };

function PersonChip({ person, now, onPress }: ChipProps) {
  const { id, firstName, city, avatarUrl, createdAt } = person;
  const { t } = useAppPreferences();
  const { message, count } = joinedAgo(createdAt, now);
  const age = filled(t(message), { count });
  return (
    <Pressable
      accessibilityLabel={filled(t('{name} si è unito a ZEFO'), { name: firstName })}
      accessibilityRole="button"
      onPress={onPress}
      style={styles.chip}
    >
      <MemberAvatar
        color="#222630"
        id={id}
        legacyUrl={avatarUrl}
        name={firstName}
        size={44}
        textStyle={styles.initial}
      />
      <Written numberOfLines={1} style={styles.name}>
        {firstName}
      </Written>
      <Text numberOfLines={1} style={styles.caption}>
        {city ? `${city} · ${age}` : age}
      </Text>
    </Pressable>
  );
}

function joinedAgo(createdAt: string, now: number): { message: string; count: number } {
  const minutes = Math.max(0, Math.floor((now - Date.parse(createdAt)) / 60_000));
  if (minutes < 2) return { message: 'adesso', count: 0 };
  if (minutes < 60) return { message: '{count} min', count: minutes };
  if (minutes < 1440) return { message: '{count}h', count: Math.floor(minutes / 60) };
  return { message: '{count}g', count: Math.floor(minutes / 1440) };
}

const styles = StyleSheet.create({
  block: { gap: 4 },
  chip: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 16,
    borderWidth: 1,
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: 10,
    width: 96,
  },
  initial: { color: '#fff', fontWeight: '700' },
  name: { color: nb.fg, fontSize: 13, fontWeight: '700' },
  caption: { color: nb.muted, fontSize: 11 },
});
