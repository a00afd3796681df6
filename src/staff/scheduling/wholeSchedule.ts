import { distinct } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import {
  readSchedulingRequests,
  readSchedulingSchedule,
  readSwapOptions,
  type SchedulingScope,
} from './scheduling';
import type { ScheduleSnapshot, SwapOption } from './schedulingRecords';

type Period = { fromDate: string; toDate: string };

/** A period's schedule with the requests of all days and the plans that the person may exchange in the period. */
export type WholeSchedule = Omit<ScheduleSnapshot, 'legacyRequests'> & { options: SwapOption[] };

const mostCursors = 100;

/** `canSwap` is false for whoever exchanges nothing: the options are not read then. */
export async function readWholeSchedule(
  scope: SchedulingScope,
  getToken: GetToken,
  { fromDate, toDate }: Period,
  canSwap: boolean,
  stillWanted: () => boolean,
): Promise<WholeSchedule> {
  const schedule = await readSchedulingSchedule(scope, getToken, fromDate, toDate);
  const pages = await everyPage((cursor) => readSchedulingRequests(scope, getToken, cursor), stillWanted);
  const swaps = canSwap
    ? await everyPage((cursor) => readSwapOptions(scope, getToken, fromDate, toDate, cursor), stillWanted)
    : [];
  const requests = pages.flatMap((page) => page.requests);
  const options = swaps.flatMap(({ plans }) => plans);
  const isSound =
    distinct(requests.map(({ requestId }) => requestId)) && distinct(options.map(({ planId }) => planId));
  if (!isSound) throw unverified();
  const writable = schedule.writable && pages.every((page) => page.writable);
  return { ...schedule, writable, requests, options };
}

/** The pages of a list one after the other, as long as somebody waits for them. */
async function everyPage<Page extends { nextCursor: string | null }>(
  read: (cursor?: string) => Promise<Page>,
  stillWanted: () => boolean,
): Promise<Page[]> {
  const pages: Page[] = [];
  const cursors = new Set<string>();
  let next: string | undefined;
  while (stillWanted()) {
    const page = await read(next);
    pages.push(page);
    if (page.nextCursor === null) break;
    next = page.nextCursor;
    if (cursors.has(next) || cursors.size === mostCursors) throw unverified();
    cursors.add(next);
  }
  return pages;
}

function unverified(): Error {
  return new Error('INVALID_SCHEDULING_RESPONSE');
}
