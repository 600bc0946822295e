import { printToFileAsync } from 'expo-print';
import { moveToExports } from './exports';
import { shareLocalFile } from './share-file';

/** Prints a page to a file and shares that under the title. */
export async function sharePdf(html: string, name: string, title: string): Promise<void> {
  const { uri } = await printToFileAsync({ html });
  await shareLocalFile(moveToExports(uri, name), name, 'application/pdf', title);
}
