import { appLocale } from '#/core/formats/locale';
import type { WalletMovement } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { walletRowDate } from '../movementDates';
import { walletKindColor, walletKindLabel, walletRow, walletSource } from '../movements';
import { networkPoints } from '../networkPoints';
import { nbValue } from '../points';

type Props = { movement: WalletMovement; onOpen(id: string): void };

export function MovementRow({ movement, onOpen }: Props) {
  const { t } = useAppPreferences();
  const { id, kind, direction, level, points, createdAt } = movement;
  const { icon, tone, sign } = walletRow(movement);
  const color = walletKindColor(kind, direction);
  const amount = `${sign}${nbValue(points, appLocale())}`;
  const source = walletSource(movement, t);
  const date = walletRowDate(createdAt, t) || t('Data non disponibile');
  return (
    <Pressable
      accessibilityLabel={`${t('Dettaglio movimento')} ${id}`}
      accessibilityRole="button"
      accessibilityValue={{ text: [t(walletKindLabel(kind, level)), source, date, amount].join(', ') }}
      onPress={() => onOpen(id)}
      style={styles.row}
    >
      <View style={[styles.disc, { backgroundColor: `${color}26` }]}>
        <ShellIcon color={color} name={icon === 'Team' ? 'Users' : icon} size={20} />
      </View>
      <View style={styles.about}>
        <View style={styles.titles}>
          <Text message={walletKindLabel(kind, level)} style={styles.title} />
          {level ? (
            <View style={styles.level}>
              <Text style={styles.levelText}>{['Liv.', ` ${level}`]}</Text>
            </View>
          ) : null}
        </View>
        <Written style={styles.detail}>{source}</Written>
        <Text style={styles.detail}>{date}</Text>
      </View>
      <View style={styles.amounts}>
        <Text style={[styles.amount, tone === 'success' ? styles.gain : styles.loss]}>{amount}</Text>
        <Text style={styles.points}>{networkPoints(points)} NB</Text>
      </View>
      <Text style={styles.chevron}>›</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    marginBottom: space.s,
    padding: space.m,
  },
  disc: { alignItems: 'center', borderRadius: radius.round, height: 40, justifyContent: 'center', width: 40 },
  about: { flex: 1, gap: 2 },
  titles: { alignItems: 'center', columnGap: 6, flexDirection: 'row', flexWrap: 'wrap' },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  level: {
    backgroundColor: colours.infoGround,
    borderRadius: 6,
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
  levelText: { color: colours.info, fontSize: font.tiny, fontWeight: '700' },
  detail: { color: colours.muted, fontSize: 12 },
  chevron: { color: colours.muted, fontSize: 22 },
  amounts: { flexShrink: 1, gap: 2, maxWidth: '40%' },
  points: { color: colours.muted, fontSize: 12, textAlign: 'right' },
  amount: { fontSize: font.body, fontVariant: ['tabular-nums'], fontWeight: '800', textAlign: 'right' },
  gain: { color: '#34d399' },
  loss: { color: '#f43f5e' },
});
