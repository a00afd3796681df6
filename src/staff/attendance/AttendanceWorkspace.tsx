import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack, useStepBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { SupervisionButton, supervisionStyle } from '../supervision/SupervisionLook';
import { SupervisionRegisterPanel } from '../supervision/SupervisionRegisterPanel';
import { AttendanceRecovery } from './AttendanceRecovery';
import type { AttendanceScope } from './attendance';
import { ClockHistory } from './ClockHistory';
import { ClockPreview } from './ClockPreview';
import { ClockTab } from './ClockTab';
import { ConductRules } from './ConductRules';
import type { TimeClock } from './timeClock';
import { type TimeClockView, useTimeClock } from './useTimeClock';

type Props = {
  scope: AttendanceScope;
  getToken: GetToken;
  onClose(): void;
};
type Tab = 'clock' | 'history';

/** The time clock of one staff profile. */
export function AttendanceWorkspace({ scope, getToken, onClose }: Props) {
  const view = useTimeClock(scope, getToken);
  const [tab, setTab] = useState<Tab>('clock');
  const [register, setRegister] = useState<string>();
  const { clock, isScanning, preview, inRules } = view;
  const top = usePageTop(preview ? 'preview' : inRules ? 'rules' : 'clock');

  function back() {
    if (isScanning || preview) view.drop();
    else if (!inRules) setTab('clock');
    else if (view.mustAccept) onClose();
    else view.showRules(false);
  }
  // A mission has its own way back.
  const isInside = isScanning || preview !== undefined || inRules || tab === 'history';
  useNativeBack(isInside && register === undefined, back, backLevel.step);
  const stepBack = useStepBack(onClose);

  function openMission(registerId: string) {
    view.drop();
    setRegister(registerId);
  }

  function closeMission() {
    setRegister(undefined);
    view.drop();
    view.command.hush();
    void view.read();
  }

  if (register !== undefined) {
    return (
      <SupervisionRegisterPanel
        getToken={getToken}
        key={register}
        onClose={closeMission}
        scope={{ ...scope, mode: 'self', registerId: register }}
      />
    );
  }
  return (
    // An outcome stands above the clock: whoever has just confirmed something must see it.
    <View ref={top} style={supervisionStyle.root}>
      <SectionHead onBack={stepBack} title="Timbro" />
      <Head view={view} />
      {clock ? (
        <>
          {preview ? (
            <ClockPreview preview={preview} state={clock.state} view={view} />
          ) : inRules ? (
            <ConductRules view={view} />
          ) : (
            <Tabs clock={clock} onChoose={setTab} onMission={openMission} tab={tab} view={view} />
          )}
          <Text
            message="Il QR del locale cambia ogni 20 secondi: si timbra solo inquadrando quello mostrato ora. Se il locale ha attivato la verifica della posizione, serve anche il GPS dentro il raggio del punto vendita. Foto e selfie non sono attivati."
            style={supervisionStyle.copy}
          />
        </>
      ) : null}
      {isScanning ? (
        <CustomerQRScanner isPassing onClose={view.drop} onScan={view.scanned} title="QR del punto vendita" />
      ) : null}
    </View>
  );
}

/** The store, and all that stands in the way of clocking there. */
function Head({ view }: { view: TimeClockView }) {
  const { clock, isBusy, message, fresh, command, isScanning, preview, inRules } = view;
  return (
    <>
      <View style={styles.head}>
        <Written accessibilityRole="header" style={[supervisionStyle.heading, styles.store]}>
          {clock?.state.merchantName ?? ''}
        </Written>
        <SupervisionButton
          disabled={isBusy}
          label="Aggiorna timbratura"
          onPress={() => {
            command.hush();
            void view.read();
          }}
        />
      </View>
      {isBusy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={message} style={supervisionStyle.warning} />
      {fresh ? null : (
        <Text
          message="Stato non aggiornato. Nessuna nuova timbratura è consentita fino alla rilettura."
          style={supervisionStyle.warning}
        />
      )}
      <AttendanceRecovery command={command} isAsking={isScanning || preview !== undefined || inRules} />
      {clock?.state.reasons.map((reason) => (
        <Text key={reason} message={reason} style={supervisionStyle.warning} />
      ))}
    </>
  );
}

type TabsProps = {
  view: TimeClockView;
  clock: TimeClock;
  tab: Tab;
  onChoose(tab: Tab): void;
  onMission(registerId: string): void;
};

function Tabs({ view, clock, tab, onChoose, onMission }: TabsProps) {
  return (
    <>
      <View style={styles.tabs}>
        <SupervisionButton
          label="Timbro"
          narrow
          onPress={() => onChoose('clock')}
          selected={tab === 'clock'}
        />
        <SupervisionButton
          label="Storico completo"
          narrow
          onPress={() => onChoose('history')}
          selected={tab === 'history'}
        />
        <SupervisionButton label="Regole di condotta" narrow onPress={() => view.showRules(true)} />
      </View>
      {tab === 'clock' ? (
        <ClockTab clock={clock} onMission={onMission} view={view} />
      ) : (
        <ClockHistory history={clock.history} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  store: { flex: 1 },
  tabs: { flexDirection: 'row', gap: space.s },
});
