import { shareAsync } from 'expo-sharing';
import { fileAddress, remove, writeText } from './files';
import { Share } from './share';

/** Android hands no text between apps that is much longer. */
const mostInText = 100_000;

/** Opens the share sheet for an exported table: with its text, or with a file of the same where it is too long. */
export async function shareTable(title: string, csv: string): Promise<void> {
  if (csv.length <= mostInText) {
    await Share.share({ title, message: csv });
    return;
  }
  // They are full of people's data: no more than the last one stays on the phone, until the sign-out.
  await remove('cache/exports');
  const file = `cache/exports/${title.replace(/[^\w-]+/g, '-')}.csv` as const;
  await writeText(file, csv);
  await shareAsync(await fileAddress(file), { dialogTitle: title, mimeType: 'text/csv' });
}
