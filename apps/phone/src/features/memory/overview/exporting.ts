// Memory leaves the app as a file, and comes back from one.

import { plainFileName } from '@ruvo/client/files/plain-file-name';
import type { ExportFormat } from '@ruvo/protocol/memory/memory-records';
import { exportFileName } from '#/features/memory/export-name';
import { whenAwake } from '#/features/memory/when-awake';
import { tr } from '#/i18n/lookup';
import { takeText, writeExport } from '#/platform/exports';
import { chooseFile } from '#/platform/file-pickers';
import { shareLocalFile } from '#/platform/share-file';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

const TYPES = { json: 'application/json', md: 'text/markdown' } as const;

export async function shareExport(format: ExportFormat) {
  const account = accountSignal();
  const [name, text] = await whenAwake(async () => {
    const answer = await ostrel.exportMemory(format);
    return [exportFileName(answer.headers.get('content-disposition'), format), await answer.text()] as const;
  });
  if (account.aborted) return;
  const file = fileName(name);
  await shareLocalFile(writeExport(file, text, TYPES[format]), file, TYPES[format], tr('Export memory'));
}

/** A name that can't lead out of its folder. */
const fileName = (name: string) => {
  const plain = plainFileName(name);
  return /^[ .]*$/.test(plain) ? 'ruvo-memory.txt' : plain;
};

/** Undefined when nobody chose anything. */
export async function pickExportFile(): Promise<object | undefined> {
  const file = await chooseFile();
  if (!file) return undefined;
  const content = parsed(await takeText(file));
  if (content === null) return undefined;
  if (typeof content !== 'object') throw new Error("That file isn't a Ruvo memory export (JSON).");
  return content;
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return '';
  }
}
