/*
 * Lays out a single shift in detail, from its day and times down to its stars. shiftDetailView
 * works out the derived values once, and the parts below draw from that result and from the raw
 * shift. None of them keeps state, so the display follows the shift it is given. Parts with
 * nothing to show, such as the timeline without a start or the rating without stars, are left out.
 */
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { type WorkShift, workMoney } from './personalWork';
import { detailDay, detailTime, shiftDetailView } from './shiftDetail';

/**
 * Marks what is running or early, in the badges and in the timeline alike.
 */
const blue = '#2563eb';
/**
 * Marks lateness, both in the badge and in the timeline's difference.
 */
const orange = '#ea580c';

/**
 * The view's type is taken from shiftDetailView itself, so a change to what it returns is checked
 * here too.
 */
type Shown = { shift: WorkShift; view: ReturnType<typeof shiftDetailView> };

/** One shift: when it was, how punctual, what it brought. */
export function ShiftDetailNb({ shift, onClose }: { shift: WorkShift; onClose(): void }) {
  const view = shiftDetailView(shift);
  // The rating needs a whole number of stars up to 5: with 3 it draws three bright and two grey,
  // and above 5 the second repeat would get a negative count and throw. The duration falls back to
  // the text for a running shift when it is null or undefined.
  return (
    <>
      <TextLink message="‹ Elenco turni" onPress={onClose} />
      <IconHeading icon="Calendar" message="Dettaglio Turno" />
      <When {...shift} />
      <Badges {...view} />
      <View style={styles.tiles}>
        <Tile icon="Clock" label="Durata" value={view.duration ?? 'In corso...'} />
        <Tile icon="Euro" label="Guadagno" value={workMoney(shift.amount)} />
      </View>
      <Timeline shift={shift} view={view} />
      {view.stars > 0 ? (
        <Card title="Valutazione Prestazione">
          <Text accessibilityLabel={`${view.stars}/5`} style={styles.stars}>
            {'★'.repeat(view.stars)}
            <Text style={styles.missing}>{'★'.repeat(5 - view.stars)}</Text>
          </Text>
        </Card>
      ) : null}
    </>
  );
}

/**
 * Without a start the card says so and leaves the end out, even if one was recorded. With a start
 * but no end, the second time becomes the text for a shift in progress.
 */
function When({ start, end }: WorkShift) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.when}>
      {start ? (
        <>
          <Text style={styles.day}>{detailDay(start)}</Text>
          <Text style={styles.time}>
            {`${detailTime(start)} → ${end ? detailTime(end) : t('In corso...')}`}
          </Text>
        </>
      ) : (
        <Text message="Non registrato" style={styles.day} />
      )}
    </View>
  );
}

/**
 * Each badge has its own condition, so several can stand side by side, such as a completed shift
 * that also began late. Zero minutes give no badge. Lateness of 7 reads "+7 min", while earliness
 * carries no sign because its word already tells the direction.
 */
function Badges({ done, running, punctual, late, early }: Shown['view']) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.badges}>
      {done ? <Badge colour="#16a34a" text={t('Completato')} /> : null}
      {running ? <Badge colour={blue} text={t('In Corso')} /> : null}
      {punctual ? <Badge colour="#059669" text={t('✅ Ingresso Puntuale')} /> : null}
      {late > 0 ? <Badge colour={orange} text={`⏰ ${named(t, 'Ritardo', `+${late} min`)}`} /> : null}
      {early > 0 ? <Badge colour={blue} text={`🚀 ${named(t, 'Anticipo', `${early} min`)}`} /> : null}
    </View>
  );
}

function Badge({ text, colour }: { text: string; colour: string }) {
  return <Text style={[styles.badge, { backgroundColor: colour }]}>{text}</Text>;
}

/**
 * The accessible flag groups icon, label and value, so a screen reader reads the tile as one item.
 * The label is passed as a message, but the value must arrive ready to show.
 */
function Tile({ icon, label, value }: { icon: string; label: string; value: string }) {
  return (
    <View accessible style={styles.tile}>
      <ShellIcon color={colours.brand} name={icon} size={20} />
      <Text message={label} style={smallPrint} />
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

/**
 * Goes from entry to exit, with the exit and its connecting line drawn only once there is an end.
 * A diff of 7 gives an orange "+7 min" and one of -5 a blue "-5 min", whose minus comes from the
 * number itself. A diff of zero, or none, gives no badge.
 */
function Timeline({ shift: { start, end, plannedStart }, view: { diff } }: Shown) {
  const { t } = useAppPreferences();
  // All the rest hangs on the entry time, so nothing is drawn without it.
  if (!start) return null;
  return (
    <Card>
      <IconHeading icon="Clock" message="Timeline Turno" />
      <View style={styles.entry}>
        <Dot colour="#16a34a" />
        <View style={styles.grow}>
          <Text message="Ingresso" style={smallPrint} />
          <Text style={styles.value}>{detailTime(start, true)}</Text>
          {plannedStart ? (
            <Text style={smallPrint}>{named(t, 'Previsto', detailTime(plannedStart))}</Text>
          ) : null}
        </View>
        {diff ? <Badge colour={diff > 0 ? orange : blue} text={`${diff > 0 ? '+' : ''}${diff} min`} /> : null}
      </View>
      {end ? (
        <>
          <View style={styles.link} />
          <View style={styles.entry}>
            <Dot colour="#dc2626" />
            <View style={styles.grow}>
              <Text message="Uscita" style={smallPrint} />
              <Text style={styles.value}>{detailTime(end, true)}</Text>
            </View>
          </View>
        </>
      ) : null}
    </Card>
  );
}

function Dot({ colour }: { colour: string }) {
  return (
    <View style={[styles.dot, { backgroundColor: colour }]}>
      <ShellIcon color="#ffffff" name="CheckCircle" size={18} />
    </View>
  );
}

/**
 * The timeline's link is 2 wide and starts at 16, so its middle lies at 17, the centre of the 34
 * wide dot; change these together. The negative margin draws it closer to the entries above and
 * below. A badge hides its overflow so that the background of the text keeps to the rounded
 * corners.
 */
const styles = StyleSheet.create({
  when: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    gap: space.xs,
    padding: space.l,
  },
  day: {
    color: colours.text,
    fontSize: font.strong,
    fontWeight: '700',
    textAlign: 'center',
    textTransform: 'capitalize',
  },
  time: { color: colours.muted, fontSize: font.body },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, justifyContent: 'center' },
  badge: {
    borderRadius: radius.small,
    color: '#ffffff',
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  tiles: { flexDirection: 'row', gap: space.s },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flex: 1,
    gap: 2,
    padding: space.m,
  },
  value: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  entry: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  grow: { flex: 1 },
  dot: { alignItems: 'center', borderRadius: 17, height: 34, justifyContent: 'center', width: 34 },
  link: { backgroundColor: colours.groove, height: 22, marginLeft: 16, marginVertical: -space.s, width: 2 },
  stars: { color: '#fbbf24', fontSize: 28, letterSpacing: 4, textAlign: 'center' },
  missing: { color: '#4b5563' },
});
