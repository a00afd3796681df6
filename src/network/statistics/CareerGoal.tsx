import { filled } from '#/i18n/filled';
import type { ReadyNetwork } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Bar } from './Bar';
import type { CareerLevel } from './career';
import { careerSigns } from './careerSigns';

type GoalProps = { career: ReadyNetwork['career']; next: CareerLevel; percent: number; tone: string };

/** How far the next level of the career is. */
export function CareerGoal({ career, next, percent, tone }: GoalProps) {
  const { t } = useAppPreferences();
  const rounded = Math.round(percent);
  return (
    <View style={[styles.goal, { borderColor: tone }]}>
      <View style={styles.row}>
        <View style={styles.copy}>
          <Text message="PROSSIMO GOAL" style={styles.caption} />
          <Text style={styles.name}>{`${careerSigns[next.name]} ${t(next.name)}`}</Text>
        </View>
        <Text style={[styles.percent, { color: tone }]}>{`${rounded}%`}</Text>
      </View>
      <View
        accessibilityLabel={filled(t('Progresso verso {name}'), { name: t(next.name) })}
        accessibilityRole="progressbar"
        accessibilityValue={{ min: 0, max: 100, now: rounded }}
        accessible
      >
        <Bar percent={percent} tone={tone} />
      </View>
      <View style={styles.criteria}>
        <Criterion
          caption="DIRETTI ATTIVI"
          count={career.directPurchased}
          missing={career.next?.missingDirect ?? 0}
          target={next.minDirect}
          tone={tone}
        />
        <Criterion
          caption="RETE ATTIVA"
          count={career.networkPurchased}
          missing={career.next?.missingNetwork ?? 0}
          target={next.minNetwork}
          tone={tone}
        />
      </View>
      <View style={styles.row}>
        <Text message="Bonus al raggiungimento" style={[smallPrint, styles.copy]} />
        <Text style={styles.gold}>+0 NB</Text>
      </View>
    </View>
  );
}

type CriterionProps = { caption: string; count: number; target: number; missing: number; tone: string };

function Criterion({ caption, count, target, missing, tone }: CriterionProps) {
  return (
    <View accessible style={styles.criterion}>
      <Text message={caption} style={styles.caption} />
      <Text style={styles.name}>{`${count}/${target}`}</Text>
      {missing === 0 ? (
        <Text message="Goal completato" style={[styles.missing, { color: '#23c483' }]} />
      ) : (
        <Text message="Mancano {missing}" style={[styles.missing, { color: tone }]} values={{ missing }} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  goal: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.m,
    padding: space.m,
  },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  copy: { flex: 1, gap: 2 },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  percent: { fontSize: font.hero, fontWeight: '800' },
  criteria: { flexDirection: 'row', gap: space.s },
  criterion: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    flex: 1,
    gap: 2,
    padding: space.m,
  },
  missing: { fontSize: font.small, fontWeight: '700' },
  gold: { color: '#e0b45a', fontSize: font.body, fontWeight: '800' },
});
