import { useState } from 'react';
import { isReason, reasonTooShort } from '../ReasonField';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import {
  keptInPlace,
  purchasesIn,
  type StockPurchaseRequest,
  stockDecisionMessage,
  stockPath,
} from './coinPurchases';

export type DecisionKind = 'approve' | 'reject';

/** What is to be decided, and where its request stands in the list. */
type Decision = { kind: DecisionKind; request: StockPurchaseRequest; place: number };

const done = {
  approve: 'Ricarica verificata, accreditata e registrata',
  reject: 'Richiesta rifiutata e registrata',
};

/** The state of a request once it is decided. */
const outcomes = { approve: 'approved', reject: 'rejected' };

/** What stores want to buy, and the decision that an administrator is about to make on one of them. */
export function useCoinPurchases(account: Account) {
  const reading = useToolReading(account, stockPath, 'admin_requests', purchasesIn);
  const command = useAdminCommand({
    ...account,
    tool: 'stock',
    path: stockPath,
    message: stockDecisionMessage,
  });
  const [decision, setDecision] = useState<Decision>();
  const [reason, setReason] = useState('');
  const [refusal, setRefusal] = useState('');
  const [notice, setNotice] = useState('');

  const listed = reading.value?.requests ?? [];
  const requests = decision ? keptInPlace(listed, decision) : listed;

  function begin(kind: DecisionKind, request: StockPurchaseRequest) {
    setReason('');
    setRefusal('');
    setDecision({ kind, request, place: requests.indexOf(request) });
  }

  function confirm() {
    if (!decision) return;
    if (!isReason(reason)) return setRefusal(reasonTooShort);
    const { kind, request } = decision;
    setRefusal('');
    setNotice('');
    const ended = async (failure: string) => {
      setRefusal(failure);
      // Somebody else may have been quicker.
      if (failure) return void reading.refresh();
      setNotice(done[kind]);
      setDecision(undefined);
      // It is so even if it can't be read again.
      reading.change((now) => ({
        ...now,
        requests: now.requests.map((one) =>
          one.id === request.id ? { ...one, status: outcomes[kind] } : one,
        ),
      }));
      await reading.read();
    };
    async function isDone() {
      const { value } = await reading.refresh();
      return value?.requests.find(({ id }) => id === request.id)?.status === outcomes[kind];
    }
    void command.send({ action: kind, purchaseId: request.id, reason: reason.trim() }, ended, { isDone });
  }

  return {
    reading,
    read() {
      setRefusal('');
      return reading.read();
    },
    requests,
    busy: reading.loading || command.busy,
    notice,
    decision,
    reason,
    setReason,
    refusal,
    begin,
    confirm,
    cancel: () => setDecision(undefined),
  };
}

export type CoinPurchases = ReturnType<typeof useCoinPurchases>;
