import { useEffect, useEffectEvent, useState } from 'react';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { type DeliveryScope, deliveryRequest } from '#/drivers/runs/deliveryClient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { type DeliveryIssue, type IssueType, issueMessage, issueReady, keptIssue } from './deliveryIssue';

type Written = { requestKey: string; issueType?: IssueType; description: string };

/**
 * A driver's report about a delivery. The phone keeps it before it is sent and until the server has it, under the
 * key that the server knows it by: a report whose answer was lost is never recorded twice.
 */
export function useIssueReport(scope: DeliveryScope, deliveryId: string, onSent: () => void) {
  const { t } = useAppPreferences();
  const [issue, setIssue] = useState<Written>(() => ({ requestKey: newChatKey(), description: '' }));
  const [isRestored, setRestored] = useState(false);
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();

  const restore = useEffectEvent((kept: DeliveryIssue | null) => {
    if (kept && (kept.actorId ?? scope.actorId) === scope.actorId) {
      setIssue(kept);
      setMessage('Segnalazione non ancora inviata: puoi rimandarla.');
    }
    setRestored(true);
  });
  useEffect(() => {
    let isOpen = true;
    const reading = keptIssue(deliveryId)
      .read()
      .catch(() => null);
    void reading.then((kept) => isOpen && restore(kept));
    return () => {
      isOpen = false;
    };
  }, [deliveryId]);

  async function send() {
    const { requestKey, issueType } = issue;
    const { actorId } = scope;
    if (!issueType || !issueReady(issue)) return;
    const report = { requestKey, issueType, description: issue.description.trim() };
    await run(async (leaving) => {
      setMessage('');
      const kept = keptIssue(deliveryId);
      await kept.write({ ...report, actorId }).catch(() => undefined);
      try {
        await deliveryRequest(scope, { action: 'issueReport', deliveryId, ...report });
      } catch (failure) {
        const code = failure instanceof Error ? failure.message : '';
        // The server has another text under this key, and would refuse this one for ever.
        if (code === 'IDEMPOTENCY_CONFLICT') {
          const anew = { ...report, requestKey: newChatKey() };
          await kept.write({ ...anew, actorId }).catch(() => undefined);
          setIssue(anew);
        }
        const text = issueMessage(code);
        if (leaving.aborted) tellElsewhere(scope.getToken, t, 'Segnala un problema', text);
        else setMessage(text);
        return;
      }
      await kept.clear().catch(() => undefined);
      if (!leaving.aborted) onSent();
    });
  }

  return {
    ...issue,
    message,
    busy,
    /** What the phone kept is there: nothing that is written now gets lost under it. */
    isRestored,
    choose: (issueType: IssueType) => setIssue((now) => ({ ...now, issueType })),
    describe: (description: string) => setIssue((now) => ({ ...now, description })),
    send,
  };
}
