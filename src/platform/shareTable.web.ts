import { Share } from './share';

const mostShown = 2_000;

/** The preview's share sheet shows how a long table begins. */
export async function shareTable(title: string, csv: string): Promise<void> {
  const message = csv.length > mostShown ? `${csv.slice(0, mostShown)}…` : csv;
  await Share.share({ title, message });
}
