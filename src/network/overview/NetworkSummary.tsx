import { filled } from '#/i18n/filled';
import type { ReadyNetwork } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { networkPeopleStats } from '#/wallet/networkFigures';
import { FillingLevel } from './FillingLevel';

type Props = {
  data: ReadyNetwork;
  onStats(): void;
  onPersonal(): void;
  onPerson(id: string): void;
};

/** Who the member is, how many people stand in the network, and where it grows. */
export function NetworkSummary({ data, onStats, onPersonal, onPerson }: Props) {
  const { total, purchased, personal, personalPurchased } = networkPeopleStats(data);
  return (
    <Card>
      <MemberHead member={data} onPress={onStats} />
      <View style={styles.tiles}>
        <PeopleTile
          caption="RETE"
          icon="Network"
          label="Apri persone nei cinque livelli"
          note="membri"
          of={total ?? '—'}
          onPress={onStats}
          value={purchased ?? '—'}
        />
        <PeopleTile
          caption="INVITATI DA TE"
          count={personalPurchased ?? '—'}
          icon="UserCheck"
          label="Apri invitati personali"
          note="{count} attivi"
          onPress={onPersonal}
          value={personal ?? '—'}
        />
      </View>
      <FillingLevel data={data} onPerson={onPerson} />
    </Card>
  );
}

function MemberHead({ member, onPress }: { member: ReadyNetwork; onPress(): void }) {
  const { memberId, name, avatarUrl, roles, qualification, career } = member;
  return (
    <Pressable
      accessibilityMessage="Apri statistiche rete"
      accessibilityRole="button"
      onPress={onPress}
      style={styles.head}
    >
      <View>
        <MemberAvatar id={memberId} legacyUrl={avatarUrl} name={name || '?'} radius={15} self size={62} />
        {roles?.admin ? <Text style={styles.crown}>♛</Text> : null}
      </View>
      <View style={styles.about}>
        <Text message="NETWORK" style={styles.caption} />
        <Text message="La tua rete" style={styles.title} />
        <Text message="Persone, livelli e ricarica della rete" style={smallPrint} />
        <View style={styles.badges}>
          <Text style={styles.badge}>
            {'🏆 '}
            {qualification ?? career.level}
          </Text>
          {roles?.owner ? <Text style={styles.badge}>🍕 OWNER</Text> : null}
        </View>
      </View>
    </Pressable>
  );
}

type TileProps = {
  caption: string;
  label: string;
  icon: string;
  value: string;
  of?: string;
  note: string;
  count?: string;
  onPress(): void;
};

function PeopleTile({ caption, label, icon, value, of, note, count = '', onPress }: TileProps) {
  const { t } = useAppPreferences();
  const people = of === undefined ? value : `${value}/${of}`;
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityValue={{ text: `${people}, ${filled(t(note), { count })}` }}
      onPress={onPress}
      style={styles.tile}
    >
      <Text message={caption} style={styles.caption} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.value}>
        {value}
        {of === undefined ? null : <Text style={styles.of}>{`/${of}`}</Text>}
      </Text>
      <View style={styles.note}>
        <ShellIcon color={colours.muted} name={icon} size={16} />
        <Text message={note} numberOfLines={1} style={smallPrint} values={{ count }} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  crown: { color: colours.gold, fontSize: 20, position: 'absolute', right: -6, top: -12 },
  about: { flex: 1, gap: 2 },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, paddingTop: space.xs },
  badge: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    color: colours.text,
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
  },
  tiles: { flexDirection: 'row', gap: space.s },
  tile: {
    ...quietGround,
    borderRadius: radius.medium,
    flex: 1,
    gap: space.xs,
    padding: space.m,
  },
  value: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  of: { color: colours.muted, fontSize: font.strong, fontWeight: '700' },
  note: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
});
