import { useEffect, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { createStore, useStore } from '#/core/screen/store';
import {
  type EmployeeScope,
  employeeAccountId,
  previewEmployeeAccount,
} from '../../lifecycle/employeeClient';
import type { EmployeeAccountPreview } from '../../lifecycle/employeeRecords';

type Asked = {
  scope: EmployeeScope;
  getToken: GetToken;
  /** An account's code or its id, as scanned or typed. */
  text: string;
  onFound(account: EmployeeAccountPreview): void;
  onFailure(failure: unknown): void;
};

/** Asks the service who an account belongs to. Only the answer to the last question counts, until it is dropped. */
export function useAccountPreview() {
  const [preview] = useState(createPreview);
  const running = useStore(preview.state, (now) => now.running);
  useEffect(() => preview.drop, [preview]);
  return { running, ask: preview.ask, drop: preview.drop };
}

function createPreview() {
  const state = createStore({ running: false });
  let latest = 0;

  function drop() {
    latest++;
    state.change({ running: false });
  }

  async function ask({ scope, getToken, text, onFound, onFailure }: Asked) {
    const mine = ++latest;
    state.change({ running: true });
    let ended: () => void;
    try {
      const account = await previewEmployeeAccount(scope, getToken, employeeAccountId(text));
      ended = () => onFound(account);
    } catch (failure) {
      ended = () => onFailure(failure);
    }
    if (mine !== latest) return;
    state.change({ running: false });
    ended();
  }

  return { state, ask, drop };
}
