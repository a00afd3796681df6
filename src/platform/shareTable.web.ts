import { openShareSheet } from './share.web';

const mostShown = 2_000;

/** The preview's share sheet shows how a long table begins. */
export async function shareTable(title: string, csv: string): Promise<void> {
  await openShareSheet(title, csv, csv.length > mostShown ? `${csv.slice(0, mostShown)}…` : csv);
}
