import { useRef, useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { OUTCOME_OPEN } from '#/core/requests/mayBeDone';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useIsOpen } from '#/core/screen/useIsOpen';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { chatThreads } from '../chat/driverChat';
import { liveDrivers } from '../driverPositions';
import { readDriverRoster } from '../lifecycle/driverClient';
import {
  changeDriver,
  type PayMode,
  rateError,
  rateFor,
  rateMinorOf,
  readFigures,
  readStoreDrivers,
  removalError,
  type StoreDriver,
  writtenRate,
} from '../storeDrivers';

/** While the console is open, who is online is read again so often. */
export const PRESENCE_REFRESH_MS = 30_000;

type Options = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  canManage?: boolean;
  imported: readonly OperationsProfile[];
};

/** Something to say, on a driver's card or above all of them. */
type Said = { text: string; memberId?: string };

/** A store's drivers: who they are and what they did, who is online, and what they are paid. */
export function useDriverConsole(options: Options) {
  const { origin, getToken, actorId, merchantId, canManage, imported } = options;
  const { t } = useAppPreferences();
  const [said, setSaid] = useState<Said>();
  const [typed, setTyped] = useState<Record<string, string>>({});
  /** The driver whose rate somebody is typing. */
  const typing = useRef<string>(undefined);
  const changeInTurn = useChangesInTurn();

  const scope = { origin, getToken, actorId, merchantId };
  const about = [origin, actorId, merchantId];
  const list = useReading<StoreDriver[]>({ about, read: readList, onReturn: 60_000 });
  const figures = useReading({
    about,
    again: [list.readAt],
    read: list.value && (() => readFigures(scope, list.value ?? [])),
  });
  const presence = { about, every: PRESENCE_REFRESH_MS, onReturn: 0, enabled: canManage === true };
  const live = useReading({ ...presence, read: async () => byAccount(await liveDrivers(scope, merchantId)) });
  const roster = useReading({
    ...presence,
    async read() {
      const { drivers } = await readDriverRoster({ origin, actorId, merchantId, manager: true }, getToken);
      return byAccount(drivers);
    },
  });
  const phones = useReading({
    about,
    enabled: canManage === true,
    read: async () => byAccount((await chatThreads(scope, merchantId)).filter(({ phone }) => phone)),
  });

  async function readList(signal: AbortSignal, held: StoreDriver[] = []) {
    const drivers = await readStoreDrivers(scope);
    if (!signal.aborted) {
      // What is under the finger just now is not taken away.
      setTyped((rates) => {
        const kept = typing.current && rates[typing.current];
        return kept === undefined || !typing.current ? {} : { [typing.current]: kept };
      });
    }
    // A rate is typed over the driver as they were seen, whatever a colleague has agreed meanwhile.
    const isTyped = ({ member_id }: StoreDriver) => member_id === typing.current;
    return drivers.map((driver) => (isTyped(driver) && held.find(isTyped)) || driver);
  }

  function load() {
    void list.read();
    if (!canManage) return;
    for (const reading of [live, roster, phones]) void reading.refresh();
  }

  /** Shows what holds from now on, however long the reading takes. */
  function agree(next: StoreDriver) {
    list.change((drivers) => drivers.map((one) => (one.member_id === next.member_id ? next : one)));
    load();
  }

  /** Agrees something else with a driver. Whoever has left meanwhile hears `why` it was not done. */
  function put(
    driver: StoreDriver,
    changed: Partial<StoreDriver>,
    why: (failure: unknown) => string,
    done: () => void,
  ) {
    const { member_id: memberId, display_name: name } = driver;
    setSaid(undefined);
    changeInTurn(async (hasClosed) => {
      try {
        const next = await changeDriver(scope, driver, changed);
        done();
        agree(next);
      } catch (failure) {
        const text = why(failure);
        if (hasClosed()) tellElsewhere(getToken, t, name, text);
        if (codeOf(failure) === 'DRIVER_CHANGED') {
          // Whoever tries again sees first what a colleague has agreed, also in the field.
          if (typing.current === memberId) typing.current = undefined;
          await list.refresh();
        }
        setSaid({ memberId, text });
        // What holds now, only the service knows.
        if (codeOf(failure) === OUTCOME_OPEN) void list.refresh();
      }
    });
  }

  function save(driver: StoreDriver, mode: PayMode, text: string) {
    const memberId = driver.member_id;
    if (!canManage) return setSaid({ memberId, text: 'Solo il titolare può modificare le tariffe.' });
    const rate_minor = rateMinorOf(rateFor(driver, mode, text, imported));
    if (rate_minor === null) return setSaid({ memberId, text: 'Tariffa non valida.' });
    const why = (failure: unknown) => filled(t(rateError(failure)), { code: codeOf(failure).slice(0, 60) });
    put(driver, { pay_mode: mode, rate_minor }, why, () => {
      // What somebody has typed since is still to be saved.
      setTyped((rates) => (rates[memberId] === text ? without(rates, memberId) : rates));
    });
  }

  /** Somebody has typed a rate, and goes on to something else. */
  function leaveRate(driver: StoreDriver) {
    typing.current = undefined;
    const rate = typed[driver.member_id];
    if (rate !== undefined && rate !== writtenRate(driver.rate_minor)) save(driver, driver.pay_mode, rate);
  }

  /** The field goes with all that stood around it, and nothing tells that somebody has left it. */
  function closeRate(driver: StoreDriver) {
    if (typing.current === driver.member_id) leaveRate(driver);
  }

  function disable(driver: StoreDriver) {
    const { member_id: memberId, display_name: name } = driver;
    put(driver, { enabled: false }, removalError, () =>
      setSaid({ memberId, text: filled(t('{name} disabilitato per questo punto vendita.'), { name }) }),
    );
  }

  return {
    drivers: list.value ?? [],
    /** Nobody knows yet who they are. */
    isUnknown: list.value === undefined,
    /** They could not be read; those read before still show. */
    isUnread: list.failure !== undefined,
    figures: figures.value ?? {},
    loading: list.loading || figures.loading,
    live: live.value,
    roster: roster.value ?? {},
    phones: phones.value ?? {},
    canManage,
    said,
    say: (text: string, memberId?: string) => setSaid({ text, memberId }),
    rateOf: (driver: StoreDriver) => typed[driver.member_id] ?? writtenRate(driver.rate_minor),
    typeRate(driver: StoreDriver, rate: string) {
      typing.current = driver.member_id;
      setTyped((rates) => ({ ...rates, [driver.member_id]: rate }));
    },
    leaveRate,
    closeRate,
    save,
    disable,
    load,
  };
}

export type DriverConsole = ReturnType<typeof useDriverConsole>;

function without(rates: Record<string, string>, memberId: string): Record<string, string> {
  const { [memberId]: _, ...others } = rates;
  return others;
}

function byAccount<T extends { userId: string | null }>(rows: readonly T[]): Record<string, T> {
  return Object.fromEntries(rows.flatMap((row) => (row.userId ? [[row.userId, row]] : [])));
}

/** Leaving a rate by a press on something else makes two changes: the second builds on what the first has agreed. */
function useChangesInTurn() {
  const last = useRef(Promise.resolve());
  const isOpen = useIsOpen();

  return (change: (hasClosed: () => boolean) => Promise<void>) => {
    last.current = last.current.then(async () => {
      await change(() => !isOpen.current);
      if (!isOpen.current) emitEndedElsewhere();
    });
  };
}
