import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { previewEmployeeQr, readEmployeeContext } from '../lifecycle/employeeClient';
import { employeeMessage } from '../lifecycle/employeeMessages';
import type { EmployeeContext } from '../lifecycle/employeeRecords';
import { ApplicationFailure, ApplicationWait } from './ApplicationSteps';
import { EmployeeQrSubmit } from './EmployeeQrSubmit';
import { NB_QR_DIALOG_HINTS, NbQrDialog } from './NbQrDialog';
import { type ChosenStore, heldStore } from './useTeamApplication';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

type Step = 'scan' | 'busy' | { error: string } | { store: ChosenStore };

/** The quick way into a store's team: who scans its code has applied. */
export function EmployeeQrApply({ origin, getToken, onClose }: Props) {
  const { step, scan, scanAgain } = useScannedStore(origin, getToken);
  useNativeBack(step !== 'scan', onClose, backLevel.area);

  if (step === 'scan') {
    return (
      <NbQrDialog
        hint={NB_QR_DIALOG_HINTS.employee}
        onClose={onClose}
        onScan={scan}
        title="Scansiona QR Dipendente"
      />
    );
  }
  if (step === 'busy') return <ApplicationWait message="Registrazione in corso..." onClose={onClose} />;
  if ('error' in step) {
    return <ApplicationFailure message={step.error} onClose={onClose} onScanAgain={scanAgain} />;
  }
  return (
    <EmployeeQrSubmit
      getToken={getToken}
      key={step.store.merchantId}
      onClose={onClose}
      onScanAgain={scanAgain}
      origin={origin}
      store={step.store}
    />
  );
}

function useScannedStore(origin: string, getToken: GetToken) {
  const [step, setStep] = useState<Step>('scan');
  const context = useRef<EmployeeContext>(undefined);

  /** Who scans, and the store of an application that the phone still keeps: as long as it does, no other can go on. */
  async function lookUp() {
    const known = context.current ?? (await readEmployeeContext(origin, getToken));
    context.current = known;
    // One that can't be read any more is told of where the next one is sent.
    const store = await heldStore(origin, known).catch(() => undefined);
    return { actorId: known.actorId, store };
  }

  const begin = useEffectEvent(async () => {
    // What fails here fails at the scan, which tells it.
    const found = await lookUp().catch(() => undefined);
    if (found?.store) setStep({ store: found.store });
  });
  useEffect(() => void begin(), []);

  async function scan(text: string) {
    setStep('busy');
    try {
      const { actorId, store } = await lookUp();
      if (store) return setStep({ store });
      const preview = await previewEmployeeQr(origin, getToken, actorId, text);
      const { merchantId, merchantName } = preview;
      setStep({ store: { actorId, merchantId, merchantName, preview } });
    } catch (failure) {
      setStep({ error: employeeMessage(failure, unread) });
    }
  }

  return { step, scan, scanAgain: () => setStep('scan') };
}
