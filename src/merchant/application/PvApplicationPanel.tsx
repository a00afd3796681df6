import type { GetToken } from '#/core/requests/exchange';
import { arrivedBefore } from '#/core/requests/oneCreation';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { Failure, Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { ApplicationData } from './ApplicationData';
import { ApplicationSummary } from './ApplicationSummary';
import { ContractStep } from './ContractStep';
import { OwnApplications } from './OwnApplications';
import {
  type ApplicationStep,
  inReview,
  type StoreApplication,
  useStoreApplication,
} from './useStoreApplication';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

const titles: Record<ApplicationStep, string> = {
  overview: 'Le tue attività',
  data: 'Candidatura Negozio',
  contract: 'Contratto e consensi',
  confirm: 'Conferma',
  done: 'Candidatura inviata!',
};

/** A member applies to open a store, in three steps, and follows what becomes of it. */
export function PvApplicationPanel({ origin, getToken, onClose }: Props) {
  const leaving = useLeaving();
  const close = () => leaving(onClose);
  const application = useStoreApplication(origin, getToken, close);
  const { step, mine, form, isSending, busy, goBack } = application;
  useNativeBack(true, goBack, backLevel.page);
  // Below the steps, which drop nothing of it: only what closes the panel asks.
  useUnsaved({ ...form, legal_form: '', category: '', accepts_delivery: '' }, backLevel.shell, !isSending);
  const top = usePageTop(step);

  return (
    <View ref={top} style={styles.panel}>
      <SectionHead onBack={goBack} title={titles[step]} />
      {step === 'confirm' ? null : <Failing application={application} />}
      {busy && step !== 'confirm' ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {step === 'overview' && mine ? (
        <OwnApplications application={application} applications={mine.applications} onClose={close} />
      ) : null}
      {step === 'data' ? <ApplicationData application={application} /> : null}
      {step === 'contract' ? <ContractStep application={application} /> : null}
      {step === 'confirm' ? <ApplicationSummary application={application} /> : null}
      {step === 'done' ? <Done application={application} onClose={close} /> : null}
    </View>
  );
}

/** “Riprova” reads the list: beside an application that was not confirmed it would seem to send that. */
function Failing({ application }: { application: StoreApplication }) {
  const { step, message, isUnconfirmed, readAgain } = application;
  if (isUnconfirmed && step !== 'overview') return <Notice message={message} />;
  return <Failure message={message} onRetry={readAgain} />;
}

function Done({ application, onClose }: { application: StoreApplication; onClose(): void }) {
  const { busy, isEarlier, showOverview } = application;
  return (
    <Card>
      {isEarlier ? <Notice kind="info" message={arrivedBefore} /> : null}
      <Text message={inReview} style={prose} />
      <Button disabled={busy} message="Le tue attività" onPress={showOverview} />
      <Button disabled={busy} kind="quiet" message="Chiudi" onPress={onClose} />
    </Card>
  );
}

const styles = StyleSheet.create({ panel: { gap: space.l } });
