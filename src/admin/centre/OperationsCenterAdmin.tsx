import { counted, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { consoleTime } from '../consoleFormats';
import { AttentionRow, TopSignal } from './Attention';
import type { AdminOverview } from './overview';

type Props = {
  overview?: AdminOverview;
  busy: boolean;
  /** Why the last reading failed. */
  error: string;
  onNavigate(id: string): void;
  onRefresh(): void;
};

/** What needs an administrator now, and the ways to it. */
export function OperationsCenterAdmin({ overview, busy, error, onNavigate, onRefresh }: Props) {
  const attention = overview?.attention ?? [];
  const isClear = overview !== undefined && attention.length === 0;
  return (
    <>
      <Card>
        <Head busy={busy} onRefresh={onRefresh} overview={overview} />
        {busy && !overview ? <Spinner accessibilityMessage="Caricamento" /> : null}
        <Notice message={error} />
        {overview?.topPriority ? (
          <TopSignal index={overview.priorityIndex} onNavigate={onNavigate} signal={overview.topPriority} />
        ) : null}
        {isClear ? <AllClear /> : null}
        {attention.map((item) => (
          <AttentionRow item={item} key={item.key} onNavigate={onNavigate} />
        ))}
      </Card>
      <View>
        <Heading isPart message="Azioni frequenti" />
        <Text message="Vai direttamente al punto di intervento." style={smallPrint} />
      </View>
      <View style={styles.actions}>
        {quickActions.map(({ label, detail, icon, colour, target }) => (
          <Pressable
            accessibilityRole="button"
            key={target}
            onPress={() => onNavigate(target)}
            style={styles.action}
          >
            <View style={[styles.icon, { backgroundColor: `${colour}26` }]}>
              <ShellIcon color={colour} name={icon} />
            </View>
            <Text message={label} style={styles.label} />
            <Text message={detail} style={smallPrint} />
          </Pressable>
        ))}
      </View>
      {overview ? (
        <Text
          message="Ultimo aggiornamento: {time}"
          style={styles.footer}
          values={{ time: consoleTime(overview.updatedAt) }}
        />
      ) : null}
    </>
  );
}

const quickActions = [
  {
    label: 'Punti vendita',
    detail: 'Approva, blocca o modifica',
    icon: 'Store',
    colour: '#22c55e',
    target: 'pv_management',
  },
  {
    label: 'Supporto',
    detail: 'Rispondi ai clienti',
    icon: 'Headphones',
    colour: '#8b5cf6',
    target: 'st_support',
  },
  {
    label: 'Consegne',
    detail: 'Gestisci le segnalazioni',
    icon: 'Truck',
    colour: '#f97316',
    target: 'ops_delivery',
  },
  {
    label: 'Integrità NB',
    detail: 'Controlla saldi e anomalie',
    icon: 'ShieldCheck',
    colour: '#3b82f6',
    target: 'sys_integrity',
  },
];

function Head({ overview, busy, onRefresh }: Pick<Props, 'overview' | 'busy' | 'onRefresh'>) {
  const { t } = useAppPreferences();
  const waiting = overview?.attention?.length ?? 0;
  const urgent = overview?.highPriorityAreas ?? 0;
  const isClear = overview !== undefined && waiting === 0;
  const heading = isClear ? 'Nessuna urgenza operativa' : 'Da gestire adesso';
  return (
    <View style={styles.head}>
      {isClear ? (
        <ShellIcon color={colours.good} name="CheckCircle" size={28} />
      ) : (
        <ShellIcon color={urgent > 0 ? '#ef4444' : '#f59e0b'} name="AlertTriangle" size={28} />
      )}
      <View style={styles.words}>
        <Heading message={overview ? heading : 'Controllo in corso…'} />
        {overview ? <Written style={smallPrint}>{summary(t, waiting, urgent)}</Written> : null}
      </View>
      <IconButton disabled={busy} icon="Refresh" message="Aggiorna" onPress={onRefresh} />
    </View>
  );
}

function summary(t: Translate, waiting: number, urgent: number): string {
  if (waiting === 0) return t('I controlli principali non segnalano interventi.');
  const areas = counted(t, '{count} aree richiedono attenzione reale', waiting);
  return urgent > 0 ? `${areas} · ${counted(t, '{count} segnali ad alta priorità', urgent)}.` : `${areas}.`;
}

function AllClear() {
  return (
    <View style={styles.clear}>
      <ShellIcon color={colours.good} name="ShieldCheck" size={34} />
      <Text message="Piattaforma sotto controllo" style={styles.label} />
      <Text message="Puoi usare le azioni rapide o aprire un’area dal menu." style={styles.hint} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  clear: { alignItems: 'center', gap: space.s, paddingVertical: space.m },
  hint: { ...prose, textAlign: 'center' },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  action: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexBasis: '46%',
    flexGrow: 1,
    gap: space.xs,
    padding: space.m,
  },
  icon: {
    alignItems: 'center',
    borderRadius: radius.medium,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  footer: { ...smallPrint, textAlign: 'center' },
});
