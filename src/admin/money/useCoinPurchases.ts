import { useState } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import { isReason, reasonTooShort } from '../ReasonField';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import {
  keptInPlace,
  purchasesIn,
  type StockPurchaseRequest,
  stockMessage,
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
    message: stockMessage,
  });
  const [decision, setDecision] = useState<Decision>();
  const newest = useLatest(decision);
  const [reason, setReason] = useState('');
  const [refusal, setRefusal] = useState('');
  const [notice, setNotice] = useState('');

  const listed = reading.value?.requests ?? [];
  const requests = decision ? keptInPlace(listed, decision) : listed;

  function begin(kind: DecisionKind, request: StockPurchaseRequest) {
    setReason('');
    setRefusal('');
    setNotice('');
    setDecision({ kind, request, place: requests.indexOf(request) });
  }

  function confirm() {
    if (!decision) return;
    if (!isReason(reason)) return setRefusal(reasonTooShort);
    const { kind, request } = decision;
    setRefusal('');
    setNotice('');
    void command.send({ action: kind, purchaseId: request.id, reason: reason.trim() }, async (failure) => {
      if (failure) {
        setRefusal(failure);
        return void look(decision);
      }
      decided(decision);
      await reading.read();
    });
  }

  function decided({ kind }: Decision) {
    setNotice(done[kind]);
    setDecision(undefined);
  }

  /** The answer may have got lost, or somebody else was quicker: the list tells. */
  async function look(open: Decision) {
    const { value } = await reading.refresh();
    const status = value?.requests.find(({ id }) => id === open.request.id)?.status;
    if (status === outcomes[open.kind] && newest.current === open) decided(open);
  }

  return {
    reading,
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
