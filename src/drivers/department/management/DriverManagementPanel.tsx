import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { ContentPage } from '#/ui/ContentPage';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { DriverEarningsPanel } from '../../earnings/DriverEarningsPanel';
import type { DriverConsoleScope, StoreDriver } from '../../storeDrivers';
import { DeskHead } from '../DeskHead';
import { OperationsPanel } from '../operations/OperationsPanel';
import { DriverLifecycleManager } from './DriverLifecycleManager';
import { PolicyForm } from './PolicyForm';
import { type DriverManagement, useDriverManagement } from './useDriverManagement';

type Props = DriverConsoleScope & {
  /** Begins with the applications, and ends with them. */
  initialLifecycle?: boolean;
  onClose(): void;
};

type Open = 'applications' | 'operations' | { earningsOf: string };

/** Who drives for a store, and for what pay. */
export function DriverManagementPanel(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <Management key={JSON.stringify([origin, actorId, merchantId])} {...props} />;
}

function Management({ initialLifecycle = false, onClose, ...scope }: Props) {
  const management = useDriverManagement(scope);
  const [open, setOpen] = useState<Open | undefined>(initialLifecycle ? 'applications' : undefined);
  const list = () => setOpen(undefined);
  useNativeBack(true, open && !initialLifecycle ? list : onClose, backLevel.tool);

  function applicationsDone() {
    if (initialLifecycle) return onClose();
    list();
    void management.refresh();
  }

  if (open === 'applications') return <DriverLifecycleManager {...scope} onClose={applicationsDone} />;
  if (open === 'operations') return <OperationsPanel {...scope} onClose={list} />;
  if (open) return <DriverEarningsPanel {...scope} driverUserId={open.earningsOf} onClose={list} />;
  return <DriverList management={management} onClose={onClose} onOpen={setOpen} />;
}

type ListProps = { management: DriverManagement; onOpen(open: Open): void; onClose(): void };

function DriverList({ management, onOpen, onClose }: ListProps) {
  const { value: drivers = [], busy, problem, done, draft, edit, scanned, refresh } = management;
  const [isScanning, setScanning] = useState(false);
  return (
    <ContentPage>
      <DeskHead busy={busy} onBack={onClose} title="Driver del negozio" />
      <Text
        message="Abilita un account ZEFO tramite il suo QR. Le tariffe sono compensi operativi, separati dai punti."
        style={prose}
      />
      {isScanning ? (
        <CustomerQRScanner
          onClose={() => setScanning(false)}
          onScan={(code) => {
            setScanning(false);
            void scanned(code);
          }}
          title="Inquadra il QR ZEFO del driver"
        />
      ) : null}
      <Button
        disabled={busy}
        kind="quiet"
        message="Candidature e approvazioni"
        onPress={() => onOpen('applications')}
      />
      <Button
        disabled={busy}
        kind="quiet"
        message="Tutti i driver · storico · Team e QR"
        onPress={() => onOpen('operations')}
      />
      <Button disabled={busy} icon="QR" message="Leggi QR del driver" onPress={() => setScanning(true)} />
      {drivers.map((driver) => (
        <DriverRate disabled={busy} driver={driver} key={driver.member_id} onPress={() => edit(driver)} />
      ))}
      {draft ? (
        <PolicyForm
          draft={draft}
          key={draft.driver.member_id}
          management={management}
          onEarnings={(earningsOf) => onOpen({ earningsOf })}
        />
      ) : null}
      <Notice message={problem} />
      <Notice kind="good" message={done} />
      <Button disabled={busy} kind="quiet" message="Aggiorna driver" onPress={() => void refresh()} />
      <Button disabled={busy} kind="quiet" message="Torna alle consegne" onPress={onClose} />
    </ContentPage>
  );
}

type RateProps = { driver: StoreDriver; disabled: boolean; onPress(): void };

function DriverRate({ driver, disabled, onPress }: RateProps) {
  const { t } = useAppPreferences();
  const { display_name: name, enabled, pay_mode: mode, rate_minor: rate } = driver;
  const unit = mode === 'per_km' ? '{rate} € / km, andata e ritorno' : '{rate} € / consegna';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.driver, pressed && styles.pressed]}
    >
      <View style={styles.words}>
        <Written style={styles.name}>{[name, t(enabled ? 'Abilitato' : 'Disabilitato')].join(' · ')}</Written>
        <Written style={smallPrint}>{filled(t(unit), { rate: decimalEuros(rate) })}</Written>
      </View>
      <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  driver: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 60,
    padding: space.m,
  },
  pressed: { opacity: 0.8 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
