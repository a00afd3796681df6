import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import type { ReadyNetwork } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { liveLevel, networkAge } from '#/wallet/networkFigures';
import { Bar } from '../statistics/Bar';

type Live = ReturnType<typeof liveLevel>;
type Props = { data: ReadyNetwork; onPerson(id: string): void };

/** The level that is filling now, where the next person will land, and who came last. */
export function FillingLevel({ data, onPerson }: Props) {
  const { level, count, capacity, percent, landing, feed } = liveLevel(data);
  const now = useNow();
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <ShellIcon color="#23c483" name="Radio" size={18} />
        <Text message="Livello {level} in costruzione" style={styles.title} values={{ level }} />
        <Text style={styles.count}>{`${count}/${capacity}`}</Text>
      </View>
      <Bar percent={percent} tone="#23c483" />
      <Landing landing={landing} />
      {feed.length === 0 ? (
        <View style={styles.head}>
          <ShellIcon color={colours.muted} name="UserPlus" size={18} />
          <Text message="Il livello è vuoto: condividi il QR per il primo ingresso" style={styles.empty} />
        </View>
      ) : null}
      {feed.map((entry) => (
        <Entry
          age={networkAge(entry.joinedAt, now)}
          entry={entry}
          key={entry.id}
          onPress={() => onPerson(entry.id)}
        />
      ))}
    </View>
  );
}

function Landing({ landing }: Pick<Live, 'landing'>) {
  if (!landing) {
    return <Text message="Prossimo posto non disponibile nella lettura corrente." style={smallPrint} />;
  }
  if (landing.self) {
    return <Text message="Il prossimo posto è direttamente sotto di te" style={smallPrint} />;
  }
  return (
    <Text
      message="Il prossimo posto è sotto {name} (spillover)"
      style={smallPrint}
      values={{ name: landing.name ?? '—' }}
    />
  );
}

type EntryProps = { entry: Live['feed'][number]; age: string; onPress(): void };

function Entry({ entry: { name, parentName }, age, onPress }: EntryProps) {
  const { t } = useAppPreferences();
  const [initial = '?'] = name.trim();
  const names = { name, parent: parentName === 'te' ? t('te') : (parentName ?? '—') };
  const [, days] = /^(\d+) g$/.exec(age) ?? [];
  return (
    <Pressable
      accessibilityLabel={`${t('Apri ingresso')} ${name}`}
      accessibilityRole="button"
      accessibilityValue={{ text: `${filled(t('{name} sotto {parent}'), names)}, ${age}` }}
      onPress={onPress}
      style={styles.entry}
    >
      <View style={styles.disc}>
        <Text style={styles.initial}>{initial}</Text>
      </View>
      <Text message="{name} sotto {parent}" style={styles.name} values={names} />
      {days ? (
        <Text message="{days} g" style={smallPrint} values={{ days }} />
      ) : (
        <Text style={smallPrint}>{age}</Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.s, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  count: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  empty: { ...prose, flex: 1 },
  entry: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 44 },
  disc: {
    alignItems: 'center',
    backgroundColor: `${colours.accent}26`,
    borderRadius: radius.round,
    height: 30,
    justifyContent: 'center',
    width: 30,
  },
  initial: { color: colours.text, fontSize: font.small, fontWeight: '800' },
  name: { color: colours.text, flex: 1, fontSize: font.small },
});
