import { useEffect, useEffectEvent, useState } from 'react';
import { letGo } from '#/core/kept/kept';
import { readKept } from '#/core/kept/readKept';
import { newChatKey } from '#/core/requests/requestKey';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { type DeliveryScope, deliveryRequest } from '#/drivers/runs/deliveryClient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import { type DeliveryIssue, type IssueType, issueMessage, issueReady, keptIssue } from './deliveryIssue';

type Written = { requestKey: string; issueType?: IssueType; description: string };

/**
 * A driver's report about a delivery. The phone keeps it before it is sent and until the server has it, under the
 * key that the server knows it by: a report whose answer was lost is never recorded twice.
 */
export function useIssueReport(scope: DeliveryScope, deliveryId: string, onSent: () => void) {
  const { t } = useAppPreferences();
  const [issue, setIssue] = useState<Written>(() => ({ requestKey: newChatKey(), description: '' }));
  /** What the phone kept from before, or null; undefined until it has told. */
  const [restored, setRestored] = useState<DeliveryIssue | null>();
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  /** The words that the phone keeps: they are there again at the next opening. */
  const [safe, setSafe] = useState('');
  useUnsaved(issue.description, backLevel.form, !busy && issue.description.trim() !== safe);

  const restore = useEffectEvent((kept: DeliveryIssue | null) => {
    const isBegun = issue.issueType !== undefined || issue.description !== '';
    const own = kept && !isBegun && (kept.actorId ?? scope.actorId) === scope.actorId ? kept : null;
    if (own) {
      setIssue(own);
      setSafe(own.description);
      setMessage('Segnalazione non ancora inviata: puoi rimandarla.');
    }
    setRestored(own);
  });
  /** What came back at the opening was still on its way, and has arrived. */
  const lookAgain = useEffectEvent((kept: DeliveryIssue | null) => {
    if (busy || kept || !restored) return;
    if (issue === restored) return onSent();
    setRestored(null);
    setIssue({ ...issue, requestKey: newChatKey() });
    setMessage('');
  });
  useEffect(() => {
    let isOpen = true;
    const found = (kept: DeliveryIssue | null) => isOpen && restore(kept);
    const reading = () => keptIssue(deliveryId).read();
    /** A phone that doesn't tell holds nobody up. */
    const asking = () =>
      reading().catch((failure) => {
        found(null);
        throw failure;
      });
    void readKept(asking, () => !isOpen).then(found, () => {});
    const end = onEndedElsewhere(
      () =>
        void reading().then(
          (kept) => isOpen && lookAgain(kept),
          () => {},
        ),
    );
    return () => {
      isOpen = false;
      end();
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
      const isKept = await kept.write({ ...report, actorId }).then(
        () => true,
        () => false,
      );
      setSafe(isKept ? report.description : '');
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
        const text = issueMessage(code, isKept);
        if (leaving.aborted) tellElsewhere(scope.getToken, t, 'Segnala un problema', text);
        else setMessage(text);
        return;
      }
      await letGo(kept, report);
      if (!leaving.aborted) onSent();
    });
  }

  return {
    ...issue,
    message,
    busy,
    /** What the phone kept is there: nothing that is written now gets lost under it. */
    isRestored: restored !== undefined,
    choose: (issueType: IssueType) => setIssue((now) => ({ ...now, issueType })),
    describe: (description: string) => setIssue((now) => ({ ...now, description })),
    send,
  };
}
