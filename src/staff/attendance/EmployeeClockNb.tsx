import { Button } from '#/ui/Button';
import { Figures } from '#/ui/Figures';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = {
  name: string;
  /** Those of the first two names, unless told otherwise. */
  initials?: string;
  /** Euros an hour, as they are to be shown. */
  rate: string | null;
  perHour?: string;
  stats: { shifts: number; hours: number; stars: number | null };
  /** The shift that runs. */
  live: { since: string; elapsed: string; earned: string; punctual: boolean } | null;
  busy: boolean;
  canScan: boolean;
  onScan(): void;
};

/** The face of the time clock: who clocks, the shift that runs, and the one button that clocks. */
export function EmployeeClockNb({ name, rate, perHour = '/h', stats, live, ...props }: Props) {
  const { initials = initialsOf(name), busy, canScan, onScan } = props;
  const stars = stats.stars === null ? '—' : String(stats.stars);
  return (
    <>
      <View style={[styles.card, styles.profile]}>
        <View style={styles.badge}>
          <Written style={styles.initials}>{initials}</Written>
        </View>
        <View style={styles.who}>
          <Written numberOfLines={2} style={styles.name}>
            {name}
          </Written>
          <View style={styles.row}>
            {rate === null ? null : <Text style={styles.rate}>{`€${rate}${perHour}`}</Text>}
            <View style={styles.row}>
              <ShellIcon color={colours.gold} name="Star" size={16} />
              <Text style={styles.text}>{stars}</Text>
            </View>
          </View>
        </View>
      </View>
      {live ? <RunningShift {...live} /> : null}
      <View style={[styles.card, styles.middle]}>
        {live ? null : (
          <>
            <ShellIcon color={colours.accentText} name="Clock" size={36} />
            <Text message="Pronto per iniziare?" style={styles.name} />
            <Text message="Scansiona il QR Code del punto vendita" style={styles.text} />
          </>
        )}
        <View style={styles.wide}>
          <Button
            disabled={busy || !canScan}
            icon={live ? 'LogOut' : 'Camera'}
            message={live ? 'Timbra Uscita' : 'Scansiona QR per Timbro'}
            onPress={onScan}
          />
        </View>
      </View>
      <Figures
        figures={[
          { caption: 'Turni', value: stats.shifts },
          { caption: 'Ore Totali', value: `${stats.hours.toFixed(1)}h` },
          { caption: 'Stelle', value: stars, colour: colours.accentText },
        ]}
        inRow={3}
        isCentred
      />
    </>
  );
}

export function initialsOf(name: string): string {
  const letters = name.split(/\s+/).flatMap((part) => [...part].slice(0, 1));
  return letters.slice(0, 2).join('').toUpperCase() || '?';
}

function RunningShift({ since, elapsed, earned, punctual }: NonNullable<Props['live']>) {
  return (
    <View style={[styles.card, styles.middle, styles.live]}>
      <View style={styles.row}>
        <View style={styles.dot} />
        <Text message="Turno in corso" style={styles.good} />
      </View>
      <Text style={styles.elapsed}>{elapsed}</Text>
      <View style={styles.row}>
        <Text message="Iniziato alle" style={styles.text} />
        <Text style={styles.text}>{since}</Text>
      </View>
      {earned === '' ? null : (
        <View style={styles.row}>
          <Text message="Guadagno stimato" style={styles.text} />
          <Text style={styles.rate}>{`€${earned}`}</Text>
        </View>
      )}
      {punctual ? (
        <View style={styles.row}>
          <ShellIcon color={colours.good} name="CheckCircle" size={18} />
          <Text message="Ingresso Puntuale" style={styles.good} />
        </View>
      ) : null}
    </View>
  );
}

const states: Record<string, { icon: string; title: string; text: string }> = {
  pending_approval: {
    icon: 'Clock',
    title: 'In Attesa di Approvazione',
    text: 'Il tuo manager deve approvare la tua attivazione prima che tu possa timbrare.',
  },
  inactive: {
    icon: 'Alert',
    title: 'Account Non Attivo',
    text: 'Il tuo account dipendente è stato disattivato. Contatta il responsabile.',
  },
  terminated: {
    icon: 'Alert',
    title: 'Account Non Attivo',
    text: 'Il tuo account dipendente è stato terminato. Contatta il responsabile.',
  },
};

const stateOf = (status: string) => states[status === 'rejected' ? 'inactive' : status];

/** Whether a profile can't clock at all, so that its state takes the clock's place. */
export const isOffDuty = (status: string): boolean => stateOf(status) !== undefined;

export function EmployeeClockState({ status }: { status: string }) {
  const state = stateOf(status);
  if (!state) return null;
  return (
    <View style={[styles.card, styles.middle]}>
      <ShellIcon color={colours.gold} name={state.icon} size={36} />
      <Text accessibilityRole="header" message={state.title} style={styles.name} />
      <Text message={state.text} style={[styles.text, styles.centred]} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, padding: space.l },
  profile: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: 28,
    height: 56,
    justifyContent: 'center',
    width: 56,
  },
  initials: { color: '#fff', fontSize: font.title, fontWeight: '800' },
  who: { flex: 1, gap: space.xs },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700', textAlign: 'left' },
  row: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  rate: { color: colours.good, fontSize: font.body, fontWeight: '700', marginRight: space.s },
  text: { color: colours.muted, fontSize: font.body, lineHeight: 21 },
  centred: { textAlign: 'center' },
  middle: { alignItems: 'center', gap: space.s },
  live: { borderColor: colours.good, borderWidth: 1 },
  dot: { backgroundColor: colours.good, borderRadius: 5, height: 10, width: 10 },
  good: { color: colours.good, fontSize: font.body, fontWeight: '700' },
  elapsed: { color: colours.text, fontSize: 40, fontVariant: ['tabular-nums'], fontWeight: '800' },
  wide: { alignSelf: 'stretch' },
});
