import type { GetToken } from '#/core/requests/exchange';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { ToolHead } from '../../ToolHead';
import { toolPage } from '../../toolPage';
import { PVStoreImages } from './PVStoreImages';
import { QuietHours } from './QuietHours';
import { RetryLine } from './RetryLine';
import { alertKinds, toggledKind } from './storeNotifications';
import { type StoreNotifications, useStoreNotifications } from './useStoreNotifications';

type Props = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/** What holds for the store and all its staff: its alerts, and the pictures that customers see. */
export function PVSettingsPanel(store: Props) {
  const notifications = useStoreNotifications(store);
  const { settings, busy, error, load } = notifications;
  const failure = <RetryLine message={error} onPress={load} />;
  // A tap beside a time that is being typed only ends the typing, as everywhere by default: that sends the time.
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={toolPage}>
        <ToolHead
          area="GESTIONE"
          note="Valgono per questo punto vendita e per tutto il suo staff, non per il tuo profilo personale."
          title="Impostazioni"
        />
        {busy && !settings ? <Spinner accessibilityMessage="Caricamento" /> : null}
        {settings ? (
          <Card title="Notifiche del PV">
            <Alerts notifications={notifications} settings={settings} />
          </Card>
        ) : (
          failure
        )}
        <PVStoreImages {...store} />
      </ScrollView>
      {/* The switches fill more than a screen: whichever was pressed, why it did not move stays in sight. */}
      {settings && error ? <View style={styles.foot}>{failure}</View> : null}
    </View>
  );
}

type AlertsProps = {
  notifications: StoreNotifications;
  settings: NonNullable<StoreNotifications['settings']>;
};

function Alerts({ notifications, settings }: AlertsProps) {
  const { busy, change } = notifications;
  const { enabled, canEdit, preferences } = settings;
  const { soundEnabled, vibrationEnabled, quietHoursEnabled, mutedTypes, timezone } = preferences;
  const editable = canEdit && !busy;
  return (
    <>
      {enabled ? null : (
        <Text
          message="Le impostazioni del PV non sono ancora attive sul server: finché non lo sono, suono e vibrazione restano attivi."
          style={prose}
        />
      )}
      {enabled && !canEdit ? (
        <Text message="Puoi vedere le impostazioni; le modifica il titolare del PV." style={prose} />
      ) : null}
      <View style={[styles.alerts, !editable && styles.closed]}>
        <Text message="Avvisi" style={styles.label} />
        <AlertSwitch
          editable={editable}
          name="Suono"
          on={soundEnabled}
          onPress={() => change({ soundEnabled: !soundEnabled })}
          states={['attivo', 'disattivato']}
        />
        <AlertSwitch
          editable={editable}
          name="Vibrazione"
          on={vibrationEnabled}
          onPress={() => change({ vibrationEnabled: !vibrationEnabled })}
          states={['attivo', 'disattivato']}
        />
        <Text message="Quali avvisi ricevere" style={styles.label} />
        {alertKinds.map(({ kind, label }) => (
          <AlertSwitch
            editable={editable}
            key={kind}
            name={label}
            on={!mutedTypes.includes(kind)}
            onPress={() => change(toggledKind(preferences, kind))}
            states={['attivi', 'disattivati']}
          />
        ))}
        <Text message="Orario silenzioso" style={styles.label} />
        <AlertSwitch
          editable={editable}
          name={quietHoursEnabled ? 'Attivo' : 'Non attivo'}
          on={quietHoursEnabled}
          onPress={() => change({ quietHoursEnabled: !quietHoursEnabled })}
        />
        {quietHoursEnabled ? <QuietHours editable={editable} notifications={notifications} /> : null}
        <View style={styles.zone}>
          <Text message="Fuso orario: {timezone}" style={smallPrint} values={{ timezone }} />
          {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
        </View>
      </View>
    </>
  );
}

type SwitchProps = {
  name: string;
  /** What follows the name while it is on, and while it is off. */
  states?: [on: string, off: string];
  on: boolean;
  editable: boolean;
  onPress(): void;
};

function AlertSwitch({ name, states, on, editable, onPress }: SwitchProps) {
  const { t } = useAppPreferences();
  const label = states ? named(t, name, t(states[on ? 0 : 1])) : t(name);
  return <SwitchRow disabled={!editable} label={label} on={on} onPress={onPress} spoken={label} />;
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  alerts: { gap: space.s },
  closed: { opacity: 0.6 },
  zone: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 24 },
  foot: { paddingHorizontal: space.l, paddingVertical: space.xs },
  label: { color: colours.muted, fontSize: font.small, fontWeight: '700', marginTop: space.s },
});
