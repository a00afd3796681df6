/*
 * Leads a person from scanning a store's QR code to applying there. A single step value decides
 * what is shown: the scanner, a wait, a failure that offers another scan, or DriverQrSubmit. The
 * store comes from the code and the person from the service, and together they form the scope
 * under which the application is sent.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { ApplicationFailure, ApplicationWait } from '#/staff/onboarding/ApplicationSteps';
import { NB_QR_DIALOG_HINTS, NbQrDialog } from '#/staff/onboarding/NbQrDialog';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { readDriverContext } from '../lifecycle/driverClient';
import { driverReadMessage } from '../lifecycle/driverMessages';
import type { DriverCommandScope } from '../useDriverCommand';
import { DriverQrSubmit } from './DriverQrSubmit';
import { parseDriverStoreQr } from './driverRegistrationQr';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  /** Opens the driver’s area, once a store has accepted the person. */
  onOpenArea?(): void;
};

type Step = 'scan' | 'busy' | { error: string } | { scope: DriverCommandScope };

/** Who scans a store's code for drivers has applied there. */
export function DriverQrApply({ origin, getToken, onClose, onOpenArea }: Props) {
  const [step, setStep] = useState<Step>('scan');
  // This back handler is off while the scanner is shown and closes the whole flow from the other
  // steps.
  useNativeBack(step !== 'scan', onClose, backLevel.area);

  async function scan(text: string) {
    const merchantId = parseDriverStoreQr(text);
    if (merchantId === null) return setStep({ error: 'QR non valido' });
    setStep('busy');
    try {
      // The code names only a store, so the person's id has to be read before a scope can be
      // built.
      const { actorId } = await readDriverContext(origin, getToken);
      setStep({ scope: { origin, actorId, merchantId, manager: false } });
    } catch (failure) {
      setStep({ error: driverReadMessage(failure) });
    }
  }

  if (step === 'scan') {
    return (
      <NbQrDialog
        hint={NB_QR_DIALOG_HINTS.driver}
        icon="Bike"
        onClose={onClose}
        onScan={scan}
        title="Scansiona QR Driver del PV"
      />
    );
  }
  if (step === 'busy') return <ApplicationWait message="Invio candidatura…" onClose={onClose} />;
  // Both string steps must have returned by now: "in" throws on a string.
  if ('error' in step) {
    return <ApplicationFailure message={step.error} onClose={onClose} onScanAgain={() => setStep('scan')} />;
  }
  return (
    <DriverQrSubmit
      getToken={getToken}
      key={step.scope.merchantId}
      onClose={onClose}
      onOpenArea={onOpenArea}
      scope={step.scope}
    />
  );
}
