import type { ExportDataset } from '#/core/checks/personalChecks';
import type { PersonalExportPage, PersonalPrivacyView, PersonalProfileView } from '#/member/accountViews';
import { pickFolder } from '#/platform/pickedFolder';

type ExportedDataset = Pick<PersonalExportPage, 'state'> & {
  id: ExportDataset;
  items: PersonalExportPage['items'][number][];
};

/** The whole content of the file, in this order. */
export type PersonalDataExport = {
  format: 'ZEFO_AVAILABLE_PERSONAL_DATA';
  version: 1;
  /** Always false: the file holds what the app can read, not all that the circuit has. */
  complete: false;
  startedAt: string;
  finishedAt: string;
  cutoff: string;
  profile: PersonalProfileView;
  datasets: ExportedDataset[];
  omitted: string[];
};

type ReadPage = (dataset: ExportDataset, asOf: string, beforeId?: string) => Promise<PersonalExportPage>;

/** The file is made in memory, so what was received is counted, also what is dropped afterwards. */
type Received = { items: number; characters: number };
const mostItems = 20_000;
const mostCharacters = 8_000_000 / 3;

const now = () => new Date().toISOString();

export async function collectPersonalExport(
  privacy: PersonalPrivacyView,
  signal: AbortSignal,
  readPage: ReadPage,
  progress?: (count: number) => void,
): Promise<PersonalDataExport> {
  const { profile, collectedAt, omitted } = privacy;
  const startedAt = now();
  const received: Received = { items: 0, characters: JSON.stringify(profile).length };

  async function readNext(dataset: ExportDataset, cursor?: string) {
    checkGoingOn(signal);
    const page = await readPage(dataset, collectedAt, cursor);
    checkGoingOn(signal);
    checkPage(page, dataset, profile.accountId, collectedAt);
    count(page, received);
    progress?.(received.items);
    return page;
  }

  const datasets: ExportedDataset[] = [];
  for (const { id, state } of privacy.datasets) {
    datasets.push(state === 'ready' ? await collect(id, readNext) : { id, state, items: [] });
  }
  checkGoingOn(signal);
  return {
    format: 'ZEFO_AVAILABLE_PERSONAL_DATA',
    version: 1,
    complete: false,
    startedAt,
    finishedAt: now(),
    cutoff: collectedAt,
    profile,
    datasets,
    omitted: [...omitted],
  };
}

async function collect(
  id: ExportDataset,
  readNext: (dataset: ExportDataset, cursor?: string) => Promise<PersonalExportPage>,
): Promise<ExportedDataset> {
  const items: ExportedDataset['items'] = [];
  const ids = new Set<string>();
  const cursors = new Set<string>();
  let cursor: string | undefined;
  do {
    const page = await readNext(id, cursor);
    if (page.state !== 'ready') return { id, state: page.state, items: [] };
    for (const item of page.items) note(item.id, ids);
    items.push(...page.items);
    cursor = page.nextCursor ?? undefined;
    if (cursor) note(cursor, cursors);
  } while (cursor);
  return { id, state: 'ready', items };
}

function count({ items }: PersonalExportPage, received: Received): void {
  received.items += items.length;
  for (const item of items) received.characters += JSON.stringify(item).length;
  if (received.items > mostItems || received.characters > mostCharacters) throw new Error('EXPORT_TOO_LARGE');
}

function checkGoingOn(signal: AbortSignal): void {
  if (signal.aborted) throw new Error('EXPORT_CANCELLED');
}

/** Refuses a page of anything else than was asked for. */
export function checkPage(
  page: PersonalExportPage,
  dataset: ExportDataset,
  accountId: string,
  asOf: string,
): void {
  if (page.accountId !== accountId || page.dataset !== dataset || page.asOf !== asOf) {
    throw new Error('EXPORT_IDENTITY_CHANGED');
  }
}

/** What comes a second time means that the pages don't fit together. */
function note(id: string, seen: Set<string>): void {
  if (seen.has(id)) throw new Error('EXPORT_INVALID_PAGE');
  seen.add(id);
}

/** Puts the data into a folder that the person picks. */
export async function savePersonalExport(
  data: PersonalDataExport,
  signal: AbortSignal,
): Promise<'saved' | 'cancelled'> {
  try {
    const folder = await pickFolder();
    if (!folder || signal.aborted) return 'cancelled';
    const name = `ZEFO-dati-personali-${now().replace(/[:.]/g, '-')}`;
    await folder.write(name, 'application/json', JSON.stringify(data, null, 2));
    return 'saved';
  } catch {
    throw new Error('EXPORT_SAVE_FAILED');
  }
}
