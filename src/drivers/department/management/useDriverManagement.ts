import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { codeOf } from '#/core/requests/errorText';
import {
  changeDriver,
  type DriverConsoleScope,
  type PayMode,
  rateMinorOf,
  readStoreDrivers,
  type StoreDriver,
} from '../../storeDrivers';
import { useStoreDesk } from '../useStoreDesk';
import { policyTexts, policyUnconfirmed, previewStoreDriver } from './driverPolicies';

/** What is being written of one driver's pay, and how that was `seen` in the list. */
export type PolicyDraft = { driver: StoreDriver; seen: StoreDriver; mode: PayMode; rate: string };

export function useDriverManagement(scope: DriverConsoleScope) {
  const desk = useStoreDesk({
    scope,
    title: 'Driver del negozio',
    read: () => readStoreDrivers(scope),
    texts: policyTexts,
    unconfirmed: policyUnconfirmed,
  });
  const [draft, setDraft] = useState<PolicyDraft>();

  function edit(driver: StoreDriver, seen = driver) {
    desk.clear();
    setDraft({ driver, seen, mode: driver.pay_mode, rate: decimalEuros(driver.rate_minor) });
  }

  /** Whoever shows their code begins with the usual rate, whatever they had before. */
  function scanned(memberId: string) {
    return desk.look(async () => {
      const known = await previewStoreDriver(scope, memberId);
      const driver: StoreDriver = { ...known, pay_mode: 'per_km', rate_minor: 30, enabled: false };
      const seen = desk.value?.find(({ member_id }) => member_id === known.member_id);
      edit(driver, seen);
    });
  }

  function save(enabled: boolean) {
    if (!draft) return;
    const { seen, mode, rate } = draft;
    const done = enabled ? 'Driver abilitato e tariffa salvata.' : 'Driver disabilitato per questo negozio.';
    async function send() {
      const rateMinor = rateMinorOf(rate);
      if (rateMinor === null) throw new Error('INVALID_DRIVER_POLICY');
      const changed = { pay_mode: mode, rate_minor: rateMinor, enabled };
      await changeDriver(scope, seen, changed).catch(async (failure) => {
        if (codeOf(failure) === 'DRIVER_CHANGED') {
          // The list shows what a colleague has agreed, and whoever wants something else begins with that.
          await desk.readAgain();
          setDraft(undefined);
        }
        throw failure;
      });
    }
    return desk.change(send, done, () => setDraft(undefined));
  }

  return { ...desk, draft, setDraft, edit, scanned, save };
}

export type DriverManagement = ReturnType<typeof useDriverManagement>;
