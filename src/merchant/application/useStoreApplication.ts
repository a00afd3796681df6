import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone, sentOnceMore } from '#/core/requests/mayBeDone';
import { arrivedBefore, oneCreation } from '#/core/requests/oneCreation';
import { newChatKey } from '#/core/requests/requestKey';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useLatest } from '#/core/screen/useLatest';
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
  pvReadMessage,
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
  const latest = useLatest([form, consents]);
  const [requestKey, setRequestKey] = useState(newChatKey);
  const [createOnce] = useState(oneCreation);
  /** What has arrived lacks the last changes. */
  const [isEarlier, setEarlier] = useState(false);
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

  /** One of its own: what was confirmed goes on when the screen closes. */
  async function withClient<T>(use: (own: Client) => Promise<T>): Promise<T> {
    const own = createPvApplicationApi(origin, getToken);
    try {
      return await use(own);
    } finally {
      own.close();
    }
  }

  const submit = () =>
    run(async (leaving) => {
      setRefusal('');
      let isAsWritten: boolean;
      try {
        const written = [form, consents];
        const isSent = await createOnce({
          form: written,
          send: () => withClient((own) => sentOnceMore(() => send(own, requestKey, form, consents))),
          isThere: () => withClient((own) => isIn(own, form, mine?.applications)),
        });
        // The way back is open meanwhile: what was changed there is not in it.
        isAsWritten = isSent && isSame(latest.current, written);
      } catch (failure) {
        setRefusal(pvApplicationMessage(mayBeDone(failure) ? new Error('RESULT_UNKNOWN') : failure));
        if (leaving.aborted) tellElsewhere(getToken, t, 'Candidatura non confermata', lostApplication);
        return;
      }
      setRequestKey(newChatKey());
      setEarlier(!isAsWritten);
      if (isAsWritten) {
        setForm(emptyApplication());
        setConsents({});
      }
      setStep('done');
      if (!leaving.aborted) void reading.read();
      // Whoever has come back meanwhile may be at an empty form, about to apply once more.
      else tellElsewhere(getToken, t, 'Candidatura inviata!', isAsWritten ? inReview : arrivedBefore);
    });

  return {
    step,
    mine,
    hasApplications,
    form,
    errors,
    consents,
    isEarlier,
    isSending,
    busy: isSending || reading.loading,
    /** The message is about the last sending. */
    isUnconfirmed: refusal !== '',
    // Beside "Candidatura inviata!" a list that can't be read would sound like a refusal.
    message: refusal || (reading.failure && step !== 'done' ? pvReadMessage(reading.failure) : ''),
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

export const inReview = 'La tua candidatura è in revisione. Lo stato resta visibile in «Le tue attività».';

type Client = ReturnType<typeof createPvApplicationApi>;

const send = (client: Client, requestKey: string, form: PvApplicationForm, consents: AcceptedConsents) =>
  client.submit(requestKey, withPlainNumbers(form), acceptedConsentIds(consents), 'ZEFO Android');

/** Another one may have come since the list was read. */
async function isIn(client: Client, form: PvApplicationForm, known: PvApplication[] = []): Promise<boolean> {
  const name = form.store_name.trim();
  return applicationsIn(await client.mine()).some(
    ({ id, store_name }) => store_name === name && !known.some((one) => one.id === id),
  );
}

/** What was typed went with the screen: the usual texts would offer to send it again. */
const lostApplication =
  'Controlla in «Le tue attività» se la candidatura è arrivata e, se manca, inviala di nuovo.';
