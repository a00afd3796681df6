import type { ReactNode } from 'react';
import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { space } from '#/ui/theme';
import { EmployeeCommandRecovery } from '../../onboarding/EmployeeCommandRecovery';
import { teamButtons, teamStyles } from '../../teamStyles';
import { ConfirmationCard } from './ConfirmationCard';
import { DecisionCard } from './DecisionCards';
import type { PeopleRegister } from './usePeopleRegister';

type Props = { register: PeopleRegister; children: ReactNode };

/** How things stand, and below it whatever is being decided, or else the given content. */
export function RegisterContent({ register, children }: Props) {
  const { decision, confirmation, person, view, isScanning } = register;
  const top = usePageTop([confirmation?.title, decision?.kind, person?.profileId, view].join());
  return (
    <View ref={top} style={styles.content}>
      <Standing register={register} />
      <EmployeeCommandRecovery
        command={register.command}
        isAsking={decision !== undefined || confirmation !== undefined}
      />
      {confirmation ? <ConfirmationCard confirmation={confirmation} register={register} /> : null}
      {decision ? (
        // Whoever goes back from the confirmation finds what they had typed.
        <View style={confirmation && styles.hidden}>
          <DecisionCard decision={decision} register={register} />
        </View>
      ) : null}
      {decision || confirmation ? null : children}
      {isScanning ? (
        <CustomerQRScanner
          onClose={() => register.setScanning(false)}
          onScan={register.scanned}
          title="UUID account ZEFO"
        />
      ) : null}
    </View>
  );
}

/** How far what shows can be relied on. */
function Standing({ register }: { register: PeopleRegister }) {
  const { roster, stale, waitsForReading, isBusy, message, changed, decision, confirmation } = register;
  const isToldBelow = confirmation !== undefined || decision?.kind === 'request';
  return (
    <>
      {isBusy ? <ActivityIndicator accessibilityMessage="Caricamento" style={roster && styles.busy} /> : null}
      {stale && !isBusy ? (
        <Text
          accessibilityRole="alert"
          message="Dati non aggiornati. Aggiorna prima di nuove modifiche."
          style={teamStyles.warning}
        />
      ) : null}
      <Notice message={isToldBelow ? '' : message} style={teamStyles.error} />
      {waitsForReading ? <RefreshButton register={register} /> : null}
      {roster && !roster.writable ? (
        <Text message="Elenco in sola lettura. Le modifiche non sono abilitate." style={teamStyles.warning} />
      ) : null}
      {changed ? <Outdated register={register} /> : null}
    </>
  );
}

function Outdated({ register }: { register: PeopleRegister }) {
  const { loading, command, reopen } = register;
  return (
    <View style={teamStyles.recovery}>
      <Text
        accessibilityRole="alert"
        message="La bozza usa dati precedenti. Riapri i dati aggiornati: le modifiche non inviate saranno scartate."
        style={teamStyles.warning}
      />
      <Button
        disabled={loading || command.busy}
        kind="secondary"
        look={teamButtons}
        message="Riapri con dati aggiornati"
        onPress={reopen}
      />
    </View>
  );
}

export function RefreshButton({ register }: { register: PeopleRegister }) {
  return (
    <Button
      disabled={register.isBusy}
      kind="secondary"
      look={teamButtons}
      message="Aggiorna persone"
      onPress={() => {
        register.command.hush();
        void register.refresh();
      }}
    />
  );
}

const styles = StyleSheet.create({
  content: { gap: space.m },
  hidden: { display: 'none' },
  // Takes no room of its own: what is under a finger stays where it is.
  busy: { position: 'absolute', right: 0, top: 0, zIndex: 1 },
});
