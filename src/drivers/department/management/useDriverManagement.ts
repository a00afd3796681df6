import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import {
  type DriverConsoleScope,
  type PayMode,
  rateMinorOf,
  readStoreDrivers,
  type StoreDriver,
  saveDriver,
} from '../../storeDrivers';
import { useStoreDesk } from '../useStoreDesk';
import { policyTexts, policyUnconfirmed, previewStoreDriver } from './driverPolicies';

/** What is being written of one driver's pay. */
export type PolicyDraft = { driver: StoreDriver; mode: PayMode; rate: string };

export function useDriverManagement(scope: DriverConsoleScope) {
  const desk = useStoreDesk({
    scope,
    title: 'Driver del negozio',
    read: () => readStoreDrivers(scope),
    texts: policyTexts,
    unconfirmed: policyUnconfirmed,
  });
  const [draft, setDraft] = useState<PolicyDraft>();

  function edit(driver: StoreDriver) {
    desk.clear();
    setDraft({ driver, mode: driver.pay_mode, rate: decimalEuros(driver.rate_minor) });
  }

  /** Whoever shows their code begins with the usual rate, whatever they had before. */
  function scanned(memberId: string) {
    return desk.look(async () => {
      const driver = await previewStoreDriver(scope, memberId);
      edit({ ...driver, pay_mode: 'per_km', rate_minor: 30, enabled: false });
    });
  }

  function save(enabled: boolean) {
    if (!draft) return;
    const { driver, mode, rate } = draft;
    const done = enabled ? 'Driver abilitato e tariffa salvata.' : 'Driver disabilitato per questo negozio.';
    async function send() {
      const rateMinor = rateMinorOf(rate);
      if (rateMinor === null) throw new Error('INVALID_DRIVER_POLICY');
      await saveDriver(scope, { ...driver, pay_mode: mode, rate_minor: rateMinor, enabled });
    }
    return desk.change(send, done, () => setDraft(undefined));
  }

  return { ...desk, draft, setDraft, edit, scanned, save };
}

export type DriverManagement = ReturnType<typeof useDriverManagement>;
