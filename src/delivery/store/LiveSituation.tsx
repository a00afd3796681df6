import type { ReactNode } from 'react';
import { money } from '#/core/formats/money';
import type { Delivery } from '#/drivers/runs/deliveries';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space, tinted } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { liveCounts } from './liveSituation';

type Props = {
  deliveries: Delivery[];
  now: number;
  /** Shows the deliveries. */
  onDeliveries?(): void;
  /** Shows what the drivers are paid. */
  onPayments?(): void;
};

/** How the deliveries of a store stand right now. */
export function LiveSituation({ deliveries, now, onDeliveries, onPayments }: Props) {
  const { t } = useAppPreferences();
  const counts = liveCounts(deliveries, now);
  const [first] = counts.open;
  const due = counted(t, '{amount} · {count} corse ›', counts.unpaid, { amount: money(counts.due) });
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <ShellIcon color={colours.brand} name="Radio" size={20} />
        <Text accessibilityRole="header" message="Situazione live" style={styles.title} />
        <View style={styles.live}>
          <View style={styles.dot} />
          <Text message="LIVE" style={styles.liveText} />
        </View>
      </View>
      <View style={styles.tiles}>
        <Tile icon="Clock" label="In attesa" onPress={onDeliveries} tone="amber" value={counts.waiting} />
        <Tile icon="Bike" label="In viaggio" onPress={onDeliveries} tone="blue" value={counts.travelling} />
        <Tile icon="Users" label="Driver online" tone="violet" value="–" />
        <Tile
          icon="CheckCircle"
          label="Consegnate"
          onPress={onDeliveries}
          tone="green"
          value={counts.delivered}
        />
      </View>
      {first ? <FirstOpen onPress={onDeliveries} run={first} /> : <Calm />}
      {counts.late > 0 ? (
        <Row onPress={onDeliveries} tone="red">
          <ShellIcon color={tones.red.text} name="AlertTriangle" size={18} />
          <Text style={[styles.rowText, { color: tones.red.text }]}>
            {counted(t, '{count} driver oltre il tempo previsto', counts.late)}
          </Text>
        </Row>
      ) : null}
      {counts.unpaid > 0 ? (
        <Row onPress={onPayments} tone="amber">
          <Text message="Driver da pagare" style={[styles.rowText, { color: tones.amber.text }]} />
          <Text style={[styles.due, { color: tones.amber.text }]}>
            {onPayments ? due : due.replace(/ ›$/, '')}
          </Text>
        </Row>
      ) : null}
      {counts.unpriced > 0 ? (
        <Row tone="red">
          <Text style={[styles.rowText, { color: tones.red.text }]}>
            {counted(t, '{count} corsa senza km da verificare', counts.unpriced)}
          </Text>
        </Row>
      ) : null}
    </View>
  );
}

function FirstOpen({ run, onPress }: { run: Delivery; onPress?(): void }) {
  const { t } = useAppPreferences();
  const place = run.driver_user_id ? run.address : `${t('Non assegnata ·')} ${run.address}`;
  return (
    <Row onPress={onPress}>
      <View style={styles.words}>
        <Text message="Consegna aperta" style={styles.small} />
        <Written numberOfLines={2} style={styles.address}>
          {place}
        </Written>
      </View>
      {onPress ? <ShellIcon color={colours.muted} name="ChevronRight" size={18} /> : null}
    </Row>
  );
}

function Calm() {
  return (
    <Row tone="green">
      <Text
        message="Nessuna consegna aperta: situazione sotto controllo"
        style={[styles.rowText, { color: tones.green.text }]}
      />
    </Row>
  );
}

type Tone = keyof typeof tones;

type RowProps = { tone?: Tone; onPress?(): void; children: ReactNode };

/** A button only where pressing it leads somewhere. */
function Row({ tone, onPress, children }: RowProps) {
  const style = [styles.row, tone ? tinted(tones[tone].base) : quietGround];
  if (!onPress) return <View style={style}>{children}</View>;
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={style}>
      {children}
    </Pressable>
  );
}

type TileProps = { icon: string; value: number | string; label: string; tone: Tone; onPress?(): void };

function Tile({ icon, value, label, tone, onPress }: TileProps) {
  const { base, text } = tones[tone];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled: !onPress }}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.tile, tinted(base)]}
    >
      <ShellIcon color={text} name={icon} size={20} />
      <View style={styles.grows}>
        <Text style={[styles.value, { color: text }]}>{String(value)}</Text>
        <Text message={label} numberOfLines={2} style={styles.small} />
      </View>
    </Pressable>
  );
}

const tones = {
  amber: { base: '#f59e0b', text: '#fbbf24' },
  blue: { base: '#3b82f6', text: '#93c5fd' },
  violet: { base: '#8b5cf6', text: '#c4b5fd' },
  green: { base: '#10b981', text: '#6ee7b7' },
  red: { base: '#ef4444', text: '#fca5a5' },
};

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  live: {
    alignItems: 'center',
    backgroundColor: '#10b98126',
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: 5,
    paddingHorizontal: 9,
    paddingVertical: 4,
  },
  dot: { backgroundColor: '#10b981', borderRadius: radius.round, height: 7, width: 7 },
  liveText: { color: tones.green.text, fontSize: font.tiny, fontWeight: '900' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    alignItems: 'center',
    borderRadius: radius.medium,
    flexBasis: '45%',
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    padding: space.m,
  },
  value: { fontSize: font.title, fontWeight: '900' },
  small: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  row: {
    alignItems: 'center',
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  rowText: { flex: 1, fontSize: font.body, fontWeight: '700' },
  due: { fontSize: font.body, fontWeight: '800' },
  words: { flex: 1, gap: 2 },
  address: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  grows: { flex: 1 },
});
