import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { onPvApplicationsChanged } from './applicationChanges';
import {
  applicationsIn,
  createPvApplicationApi,
  type PvApplication,
  pvApplicationMessage,
} from './applicationClient';
import {
  type ApplicationErrors,
  emptyApplication,
  type PvApplicationForm,
  validateApplication,
  withPlainNumbers,
  withVatNumber,
} from './applicationForm';
import { type AcceptedConsents, acceptedConsentIds } from './consents';

export type ApplicationStep = 'overview' | 'data' | 'contract' | 'confirm' | 'done';

type Mine = { applications: PvApplication[]; personalEmail?: string };

export type StoreApplication = ReturnType<typeof useStoreApplication>;

/** A member's applications with a store, and the one that they are filling in. */
export function useStoreApplication(origin: string, getToken: GetToken, onClose: () => void) {
  const { t } = useAppPreferences();
  const [step, setStep] = useState<ApplicationStep>('overview');
  const [form, setForm] = useState(() => emptyApplication());
  const [errors, setErrors] = useState<ApplicationErrors>({});
  const [consents, setConsents] = useState<AcceptedConsents>({});
  const [requestKey, setRequestKey] = useState(newChatKey);
  const [refusal, setRefusal] = useState('');
  const { busy: isSending, run } = useOneAction();

  const client = useAdminClient(createPvApplicationApi, origin, getToken);
  const reading = useReading<Mine>({
    about: [origin, getToken],
    async read(signal, held) {
      const reply = await client().mine();
      const applications = applicationsIn(reply);
      // Whoever has none yet came to make one.
      if (!held && applications.length === 0 && !signal.aborted) setStep('data');
      return { applications, personalEmail: (reply as Mine).personalEmail };
    },
    on: onPvApplicationsChanged,
    onReturn: 60_000,
  });
  const mine = reading.value;
  const hasApplications = mine !== undefined && mine.applications.length > 0;

  function change<Name extends keyof PvApplicationForm>(name: Name, value: PvApplicationForm[Name]) {
    const changed = (now: PvApplicationForm) =>
      name === 'vat_number' ? withVatNumber(now, String(value)) : { ...now, [name]: value };
    // The phone may fill in several fields at once.
    setForm(changed);
    const hasFollowed = changed(form).company_number !== form.company_number;
    setErrors((now) => ({ ...now, [name]: undefined, ...(hasFollowed && { company_number: undefined }) }));
  }

  function begin() {
    setErrors({});
    setStep('data');
  }

  function check() {
    const found = validateApplication(form, mine?.personalEmail);
    setErrors(found);
    if (Object.keys(found).length === 0) setStep('contract');
  }

  function goBack() {
    if (step === 'confirm') setStep('contract');
    else if (step === 'contract') setStep('data');
    else if (step === 'done' || (step === 'data' && hasApplications)) setStep('overview');
    else onClose();
  }

  function readAgain() {
    setRefusal('');
    return reading.read();
  }

  const submit = () =>
    run(async (leaving) => {
      setRefusal('');
      try {
        await send(origin, getToken, requestKey, form, consents);
      } catch (failure) {
        setRefusal(pvApplicationMessage(mayBeDone(failure) ? new Error('RESULT_UNKNOWN') : failure));
        if (leaving.aborted) tellElsewhere(getToken, t, 'Candidatura non confermata', lostApplication);
        return;
      }
      setRequestKey(newChatKey());
      setForm(emptyApplication());
      setConsents({});
      setStep('done');
      if (!leaving.aborted) void reading.read();
    });

  return {
    step,
    mine,
    hasApplications,
    form,
    errors,
    consents,
    isSending,
    busy: isSending || reading.loading,
    // Beside "Candidatura inviata!" a list that can't be read would sound like a refusal.
    message: refusal || (reading.failure && step !== 'done' ? pvApplicationMessage(reading.failure) : ''),
    change,
    toggleConsent: (id: string) => setConsents({ ...consents, [id]: !consents[id] }),
    begin,
    check,
    confirm: () => setStep('confirm'),
    showOverview: () => setStep('overview'),
    goBack,
    readAgain,
    submit,
  };
}

/** By a client of its own: what was confirmed goes on when the screen closes. */
async function send(
  origin: string,
  getToken: GetToken,
  requestKey: string,
  form: PvApplicationForm,
  consents: AcceptedConsents,
): Promise<void> {
  const sender = createPvApplicationApi(origin, getToken);
  try {
    await sender.submit(requestKey, withPlainNumbers(form), acceptedConsentIds(consents), 'ZEFO Android');
  } finally {
    sender.close();
  }
}

/** What was typed went with the screen: the usual texts would offer to send it again. */
const lostApplication =
  'Controlla in «Le tue attività» se la candidatura è arrivata e, se manca, inviala di nuovo.';
