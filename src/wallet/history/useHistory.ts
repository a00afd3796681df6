import { useDeferredValue, useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import type { WalletMovement, WalletPage } from '#/member/memberFormat';
import { type WalletFilter, walletVisible, wholeHistory } from '../movementFilter';
import { readFurther } from './pages';
import { shareCSV } from './walletCsv';

export type HistorySubject = {
  origin: string;
  getToken: GetToken;
  /** Only the movements of this order. */
  orderId?: string;
  /** A first page that was read already. */
  initial?: WalletPage;
};

const none: WalletMovement[] = [];
const firstPage = 50;

/** The member's movements, page by page, and what of them is shown. */
export function useHistory({ origin, getToken, orderId, initial }: HistorySubject) {
  // Each fresh start holds nothing of the pages before it.
  const [start, setStart] = useState(0);
  const [filter, setFilter] = useState(wholeHistory);
  const [openId, setOpenId] = useState<string>();
  const [isShareLost, setShareLost] = useState(false);
  const {
    value: page,
    failure,
    loading,
    read,
  } = useReading<WalletPage>({
    about: [origin, getToken, orderId, start],
    initial,
    read: (signal, held) => readFurther(origin, getToken, signal, held, orderId),
  });

  const today = new Date(useNow()).setHours(0, 0, 0, 0);
  const movements = page?.items ?? none;
  // Whoever types sees each letter at once, the long list a moment later.
  const shown = walletVisible(movements, useDeferredValue(filter), today);

  function readAnew() {
    setOpenId(undefined);
    setShareLost(false);
    setStart((starts) => starts + 1);
  }

  async function share() {
    setShareLost(false);
    try {
      await shareCSV(shown);
    } catch {
      setShareLost(true);
    }
  }

  const problem = failure ? apiMessage(failure) : '';
  let error = page ? '' : problem;
  if (isShareLost) error = 'Condivisione non completata.';

  return {
    page,
    movements,
    shown,
    loading,
    error,
    /** Why there are no more movements than those held. */
    moreError: page ? problem : '',
    filter,
    choose: (choice: Partial<WalletFilter>) => setFilter((now) => ({ ...now, ...choice })),
    /** The movement whose detail is open, as long as there are movements. */
    openId: page?.state === 'ready' ? openId : undefined,
    /** There is something here that a fresh start would undo. */
    isInUse: openId !== undefined || filter !== wholeHistory || movements.length > firstPage,
    open: setOpenId,
    close: () => setOpenId(undefined),
    readAnew,
    readMore: read,
    share,
  };
}

export type History = ReturnType<typeof useHistory>;
