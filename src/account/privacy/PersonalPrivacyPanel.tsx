import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { type PersonalPrivacyView, readPersonalPrivacy } from '#/member/accountViews';
import { openPhoneSettings } from '#/platform/phoneSettings';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { MenuGroup, MenuRow } from '../MenuRow';
import { ConsentsView } from './ConsentsView';
import { DeleteAccountPanel } from './DeleteAccountPanel';
import { usePersonalExport } from './usePersonalExport';

type Props = {
  origin: string;
  getToken: GetToken;
  onBack(): void;
  /** Leaves an account that was erased; without it none can be erased from here. */
  onSignedOut?(): void;
};

/** What the circuit knows of the member: to be looked at, taken along and erased. */
export function PersonalPrivacyPanel({ origin, getToken, onBack, onSignedOut }: Props) {
  const privacy = useReading({
    about: [origin, getToken],
    read: (signal) => readPersonalPrivacy(origin, getToken, signal),
    afterFailure: 'drop',
  });
  const { value, loading, failure } = privacy;
  const download = usePersonalExport(origin, getToken, value);
  const [showsConsents, setShowsConsents] = useState(false);
  const [settingsFailed, setSettingsFailed] = useState(false);

  function readAgain() {
    download.clear();
    setSettingsFailed(false);
    void privacy.read();
  }

  function openSettings() {
    setSettingsFailed(false);
    openPhoneSettings().catch(() => setSettingsFailed(true));
  }

  if (showsConsents && value) {
    return (
      <ConsentsView
        getToken={getToken}
        onBack={() => setShowsConsents(false)}
        origin={origin}
        privacy={value}
      />
    );
  }
  return (
    <>
      <SectionHead
        busy={loading || download.busy}
        onBack={onBack}
        onRead={readAgain}
        title="Privacy e sicurezza"
      />
      {loading && !value ? <Spinner accessibilityMessage="Caricamento privacy" /> : null}
      <Notice message={failure ? apiMessage(failure) : ''} />
      {value ? (
        <>
          <Datasets datasets={value.datasets} />
          {value.datasets.some(({ id, state }) => id === 'consents' && state === 'ready') ? (
            <Card title="Consensi e versioni">
              <TextLink
                disabled={loading || download.busy}
                message="Apri consensi →"
                onPress={() => setShowsConsents(true)}
              />
            </Card>
          ) : null}
          <ExportCard download={download} disabled={loading} />
        </>
      ) : null}
      <MenuGroup>
        <MenuRow
          icon="Shield"
          onPress={openSettings}
          subtitle="Apri le impostazioni Android per fotocamera, microfono, posizione e notifiche."
          title="Permessi del dispositivo"
        />
      </MenuGroup>
      <Notice message={settingsFailed ? 'Impossibile aprire le impostazioni del dispositivo.' : ''} />
      <Text
        message="La rettifica dei dati si fa dalla scheda Profilo. La revoca dei consensi non è ancora disponibile in questa versione."
        style={smallPrint}
      />
      {onSignedOut ? <DeleteAccountPanel getToken={getToken} onDone={onSignedOut} origin={origin} /> : null}
    </>
  );
}

const datasetNames = {
  consents: 'Consensi registrati',
  transactions: 'Movimenti del wallet',
  orders: 'Ordini contabili personali',
  audit: 'Attività del tuo account',
};

const stateNames = {
  ready: 'Disponibile',
  not_migrated: 'Non ancora migrato',
  not_provisioned: 'Non ancora collegato',
  unavailable: 'Non leggibile',
};

function Datasets({ datasets }: Pick<PersonalPrivacyView, 'datasets'>) {
  return (
    <Card title="I tuoi dati in ZEFO">
      <Text
        message="Puoi consultare i dati personali disponibili e salvarne una copia sul telefono."
        style={prose}
      />
      {datasets.map(({ id, state }) => (
        <View key={id} style={styles.dataset}>
          <Text message={datasetNames[id]} style={styles.name} />
          <Text message={stateNames[state]} style={[styles.state, state === 'ready' && styles.ready]} />
        </View>
      ))}
    </Card>
  );
}

type ExportProps = { download: ReturnType<typeof usePersonalExport>; disabled: boolean };

function ExportCard({ download: { busy, count, outcome, exportData }, disabled }: ExportProps) {
  const { t } = useAppPreferences();
  return (
    <Card title="Esporta dati disponibili">
      <Text
        message="Il file include profilo e dati personali leggibili in ZEFO. Indica le categorie mancanti; non è un’esportazione completa di tutti i dati Nubix."
        style={prose}
      />
      <Text
        message="Non include documenti contrattuali, storico non migrato della piattaforma precedente, dettagli del catalogo degli ordini, dati di supporto e social. Nessun file viene inviato automaticamente."
        style={smallPrint}
      />
      <Button
        disabled={busy || disabled}
        message={busy ? 'Preparazione esportazione…' : 'Salva JSON sul telefono'}
        onPress={exportData}
      />
      {busy ? (
        <View style={styles.progress}>
          <ActivityIndicator />
          <Text style={smallPrint}>{counted(t, '{count} record raccolti', count)}</Text>
        </View>
      ) : null}
      <Notice kind={outcome?.kind} message={outcome?.text ?? ''} />
    </Card>
  );
}

const styles = StyleSheet.create({
  dataset: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
  state: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  ready: { color: colours.good },
  progress: { alignItems: 'center', flexDirection: 'row', gap: space.s },
});
