import { useState } from 'react';
import { isReason, reasonTooShort } from '../ReasonField';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import { purchasesIn, stockMessage, stockPath } from './coinPurchases';

export type DecisionKind = 'approve' | 'reject';

const done = {
  approve: 'Ricarica verificata, accreditata e registrata',
  reject: 'Richiesta rifiutata e registrata',
};

/** What stores want to buy, and the decision that an administrator is about to make on one of them. */
export function useCoinPurchases(account: Account) {
  const reading = useToolReading(account, stockPath, 'admin_requests', purchasesIn);
  const command = useAdminCommand({ ...account, path: stockPath, message: stockMessage });
  const [decision, setDecision] = useState<{ kind: DecisionKind; purchaseId: string }>();
  const [reason, setReason] = useState('');
  const [refusal, setRefusal] = useState('');
  const [notice, setNotice] = useState('');

  function begin(kind: DecisionKind, purchaseId: string) {
    setReason('');
    setRefusal('');
    setDecision({ kind, purchaseId });
  }

  function confirm() {
    if (!decision) return;
    if (!isReason(reason)) return setRefusal(reasonTooShort);
    const { kind, purchaseId } = decision;
    setRefusal('');
    setNotice('');
    void command.send({ action: kind, purchaseId, reason: reason.trim() }, async (failure) => {
      setRefusal(failure);
      // The answer may have got lost, or somebody else was quicker.
      if (failure) return void reading.refresh();
      setNotice(done[kind]);
      setDecision(undefined);
      await reading.read();
    });
  }

  return {
    reading,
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
