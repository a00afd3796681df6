import { useState } from 'react';
import { filled, type Translate } from '#/i18n/filled';
import {
  fetchUpdate,
  launch,
  reloadApp,
  type UpdateState,
  updateAvailable,
  useUpdateState,
} from '#/platform/updates';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';

/** "Info app": which build runs, and the state of its updates. */
export function AppInfoRow({ summary }: { summary: string }) {
  const [expanded, setExpanded] = useState(false);
  return (
    <View style={styles.card}>
      <Pressable
        accessibilityMessage="Info app"
        accessibilityRole="button"
        accessibilityState={{ expanded }}
        onPress={() => setExpanded(!expanded)}
        style={styles.row}
      >
        <ShellIcon color={colours.muted} name="Gauge" size={20} />
        <Text message="Info app" style={styles.title} />
        <ShellIcon color={colours.muted} name={expanded ? 'ChevronUp' : 'ChevronDown'} size={18} />
      </Pressable>
      {expanded ? (
        <>
          <Text style={styles.line}>{summary}</Text>
          <UpdateDiagnostics />
        </>
      ) : null}
    </View>
  );
}

type UpdateStatus = UpdateState &
  Pick<typeof launch, 'enabled' | 'channel' | 'runtime' | 'emergency' | 'emergencyReason'>;

export function updateStatusText(status: UpdateStatus, t: Translate = (text) => text): string {
  if (!status.enabled) return t('Aggiornamenti OTA: NON attivi in questa APK');
  return [
    t('OTA attivi'),
    filled(t('canale {name}'), { name: status.channel || '—' }),
    `runtime ${status.runtime || '—'}`,
    status.emergency &&
      `${t('RIPARTENZA DI EMERGENZA')}: ${status.emergencyReason || t('motivo sconosciuto')}`,
    status.checkError && `${t('errore controllo')}: ${status.checkError}`,
    status.downloadError && `${t('errore download')}: ${status.downloadError}`,
    status.pending
      ? t('aggiornamento scaricato, tocca qui sotto per applicarlo')
      : status.available && t('aggiornamento disponibile'),
  ]
    .filter(Boolean)
    .join(' · ');
}

export function UpdateDiagnostics() {
  const state = useUpdateState();
  const { t } = useAppPreferences();
  const [busy, setBusy] = useState(false);
  const [result, setResult] = useState('');

  async function look() {
    if (busy) return;
    setBusy(true);
    setResult('');
    try {
      if (state.pending) {
        setResult('Applico l’aggiornamento: riavvio…');
        await reloadApp();
      } else if (await updateAvailable()) {
        await fetchUpdate();
        setResult('Scaricato: riavvio…');
        await reloadApp();
      } else {
        setResult('Nessun aggiornamento disponibile per questa APK.');
      }
    } catch (failure) {
      const text = failure instanceof Error ? failure.message : String(failure);
      setResult(`${t('Errore')}: ${text.slice(0, 160)}`);
    }
    setBusy(false);
  }

  const invitation = state.pending
    ? 'Tocca per applicare l’aggiornamento scaricato'
    : 'Tocca per cercare ora un aggiornamento';
  return (
    <Pressable accessibilityRole="button" onPress={look} style={styles.updates}>
      <Text style={styles.line}>{updateStatusText({ ...launch, ...state }, t)}</Text>
      <Text style={styles.action}>{busy ? 'Controllo in corso…' : result || invitation}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, paddingHorizontal: space.l },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
  line: smallPrint,
  updates: { gap: space.xs, paddingVertical: space.m },
  action: { color: colours.accentText, fontSize: font.small, fontWeight: '600' },
});
