import { useEffect, useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { arrivedBefore, oneCreation } from '#/core/requests/oneCreation';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { type CampaignDraft, defaultCampaignDraft, stepError, submitBlocker } from '../campaign';
import { nbFromMinor } from '../campaignFigures';
import {
  type CampaignSummary,
  campaignErrorMessage,
  createCampaign,
  type MarketingContext,
  newestCampaigns,
  newRequestKey,
  readCampaigns,
} from '../campaignService';

export type WizardProps = {
  ctx: MarketingContext;
  /** The store's campaigns so far, as far as they could be read. */
  known: readonly CampaignSummary[] | undefined;
  onClose(): void;
  /** Not as written when it was sent before the last changes. */
  onCreated(isAsWritten: boolean): void;
};

/** A campaign that is being written, step by step, until the service has it. */
export function useCampaignWizard({ ctx, known, onClose, onCreated }: WizardProps) {
  const { t } = useAppPreferences();
  const [step, setStep] = useState(1);
  const [draft, setDraft] = useState(defaultCampaignDraft);
  const latest = useLatest(draft);
  const [requestKey] = useState(newRequestKey);
  const [createOnce] = useState(oneCreation);
  const [error, setError] = useState('');
  const { toast, raise } = useToast();
  const { busy, run } = useOneAction();

  function next() {
    const reason = stepError(draft, step);
    if (reason) raise(reason);
    else setStep(step + 1);
  }

  /** A colleague may have made another one meanwhile. In a list that was not read before, an older one may bear the name. */
  const isDraft = ({ id, name, status, budgetTotalMinor }: CampaignSummary) =>
    name === draft.name.trim() &&
    (known
      ? !known.some((one) => one.id === id)
      : status === 'draft' && nbFromMinor(budgetTotalMinor) === draft.budgetTotalNb);

  const tell = (text: string) => tellElsewhere(ctx.getToken, t, 'Crea Campagna Pubblicitaria', text);

  function created(isSent: boolean, isLeft: boolean) {
    // What was changed while it was on its way is not in it.
    const isAsWritten = isSent && isSame(latest.current, draft);
    if (isLeft && !isAsWritten) return tell(arrivedBefore);
    // Once it was closed, another one may be open in its place.
    if (!isLeft) onClose();
    onCreated(isAsWritten);
  }

  /** Goes to its end even if the wizard is closed meanwhile. */
  function create() {
    return run(async (leaving) => {
      setError('');
      try {
        const isSent = await createOnce({
          form: draft,
          send: () => createCampaign(ctx, draft, requestKey),
          isThere: async () => newestCampaigns(await readCampaigns(ctx)).some(isDraft),
        });
        created(isSent, leaving.aborted);
      } catch (failure) {
        const text = campaignErrorMessage(failure);
        setError(text);
        if (leaving.aborted) tell(mayBeDone(failure) ? lostCampaign : text);
      }
    });
  }

  return {
    step,
    draft,
    change: (part: Partial<CampaignDraft>) => setDraft((now) => ({ ...now, ...part })),
    next,
    back: () => setStep(Math.max(1, step - 1)),
    toast,
    askAI: () => raise('Funzione AI non ancora collegata su ZEFO.'),
    blocker: submitBlocker(draft, false),
    error,
    creating: busy,
    create,
  };
}

/** The draft went with the wizard, and its key: made anew at once, the campaign could be there twice. */
const lostCampaign =
  'Operazione non confermata. Controlla nell’elenco se la campagna c’è e, se manca, creala di nuovo.';

export type CampaignWizard = ReturnType<typeof useCampaignWizard>;

/** What a step shows and changes of the campaign. */
export type StepProps = Pick<CampaignWizard, 'draft' | 'change' | 'askAI'>;

/** A short notice that goes by itself. */
function useToast() {
  const [toast, setToast] = useState<{ text: string }>();
  useEffect(() => {
    if (!toast) return;
    const timer = setTimeout(() => setToast(undefined), 3_000);
    return () => clearTimeout(timer);
  }, [toast]);
  return { toast: toast?.text ?? '', raise: (text: string) => setToast({ text }) };
}
