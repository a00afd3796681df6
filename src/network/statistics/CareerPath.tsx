import type { NetworkDashboard } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { CareerGoal } from './CareerGoal';
import { CAREER_LEVELS, type CareerLevel, careerProgress, networkCareerTone } from './career';
import { careerSigns } from './careerSigns';

type Career = NonNullable<NetworkDashboard['career']>;

/** The levels of the career one below the other, with the way from the member's own to the next. */
export function CareerPath({ data }: { data: NetworkDashboard }) {
  const { career } = data;
  const current = CAREER_LEVELS.findIndex(({ name }) => name === career?.level);
  return (
    <Card>
      <IconHeading icon="Trophy" message="Percorso Carriera" />
      <Text message="Per la carriera, attivi significa persone con almeno un acquisto." style={smallPrint} />
      {career && current >= 0 ? (
        <Steps career={career} current={current} percent={careerProgress(data)?.percent ?? 0} />
      ) : (
        <Text message="Carriera non disponibile." style={smallPrint} />
      )}
    </Card>
  );
}

function Steps({ career, current, percent }: { career: Career; current: number; percent: number }) {
  const tone = networkCareerTone(percent);
  const next = CAREER_LEVELS[current + 1];
  return CAREER_LEVELS.map((step, i) => {
    if (i < current) return <Step isReached key={step.name} step={step} style={styles.reached} />;
    if (i > current) {
      return (
        <Step key={step.name} step={step} style={styles.ahead}>
          {step === next ? (
            <Text
              message="Progresso {percent}%"
              style={[styles.progress, { color: tone }]}
              values={{ percent: Math.round(percent) }}
            />
          ) : null}
        </Step>
      );
    }
    return (
      <Step isCurrent key={step.name} step={step} style={{ backgroundColor: `${tone}1f`, borderColor: tone }}>
        {next ? <CareerGoal career={career} next={next} percent={percent} tone={tone} /> : null}
      </Step>
    );
  });
}

type StepProps = {
  step: CareerLevel;
  isReached?: boolean;
  isCurrent?: boolean;
  style: object;
  children?: React.ReactNode;
};

function Step({ step, isReached = false, isCurrent = false, style, children }: StepProps) {
  const { t } = useAppPreferences();
  const { name, minDirect, minNetwork } = step;
  return (
    <View style={[styles.step, style]}>
      <View style={styles.row}>
        <View style={[styles.sign, isCurrent && styles.currentSign]}>
          <Text style={styles.emoji}>{careerSigns[name]}</Text>
        </View>
        <View style={styles.copy}>
          <View style={styles.nameRow}>
            <Text message={name} style={styles.name} />
            {isReached ? (
              <Text accessibilityLabel={`${t('Livello raggiunto')} ${t(name)}`} style={styles.mark}>
                ✓
              </Text>
            ) : null}
            {isCurrent ? <Text message="TU SEI QUI" style={styles.badge} /> : null}
          </View>
          <Text
            message="{direct} diretti attivi · {network} membri attivi in rete"
            style={smallPrint}
            values={{ direct: minDirect, network: minNetwork }}
          />
        </View>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  step: {
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.m,
    padding: space.m,
  },
  reached: { borderColor: '#23c48366' },
  ahead: { opacity: 0.55 },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  sign: { alignItems: 'center', borderRadius: radius.small, height: 40, justifyContent: 'center', width: 40 },
  currentSign: { backgroundColor: `${colours.brand}33` },
  emoji: { fontSize: font.title },
  copy: { flex: 1, gap: 2 },
  nameRow: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  mark: { color: '#23c483', fontSize: font.strong, fontWeight: '800' },
  badge: {
    backgroundColor: colours.brand,
    borderRadius: radius.round,
    color: '#fff',
    fontSize: font.tiny,
    fontWeight: '800',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  progress: { fontSize: font.small, fontWeight: '700' },
});
