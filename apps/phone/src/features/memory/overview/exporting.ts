// Memory leaves the app as a file, and comes back from one.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { plainFileName } from '@ruvo/client/files/plain-file-name';
import { readText } from '@ruvo/client/streams/read-body';
import type { ExportFormat, ImportResult } from '@ruvo/protocol/memory/memory-records';
import { exportFileName } from '#/features/memory/export-name';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { takeText, writeExport } from '#/platform/exports';
import { chooseFile } from '#/platform/file-pickers';
import { shareLocalFile } from '#/platform/share-file';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';

/** Between two pieces of the file. */
const SILENCE_LIMIT_MS = 60_000;

const TYPES = { json: 'application/json', md: 'text/markdown' } as const;

/**
 * The whole text is read before anything is written, so a download that breaks off rejects without
 * reaching the share step.
 */
export async function shareExport(format: ExportFormat) {
  const account = accountSignal();
  const answer = await ostrel.exportMemory(format);
  const name = exportFileName(answer.headers.get('content-disposition'), format);
  // `goOn` goes to the reader so that the limit can measure silence and not the whole download: a
  // long export may take more than a minute while pieces keep coming.
  const read = (signal: AbortSignal, goOn: () => void) => readText(answer, goOn, signal);
  const text = await withTimeLimit(clock, SILENCE_LIMIT_MS, read, account);
  const file = fileName(name);
  await shareLocalFile(writeExport(file, text, TYPES[format]), file, TYPES[format], tr('Export memory'));
}

/** A name that can't lead out of its folder. */
const fileName = (name: string) => {
  const plain = plainFileName(name);
  // A name of nothing but dots and spaces, such as "..", is no use as a file name, so a fixed one
  // takes its place.
  return /^[ .]*$/.test(plain) ? 'ruvo-memory.txt' : plain;
};

/** Undefined when nobody chose anything. */
export async function pickExportFile(): Promise<object | undefined> {
  const file = await chooseFile();
  if (!file) return undefined;
  const content = parsed(await takeText(file));
  // `typeof null` is 'object', so null has to be caught before the next check or it would pass as
  // an export. A file that holds just `null` therefore ends like no choice at all.
  if (content === null) return undefined;
  if (typeof content !== 'object') throw new Error("That file isn't a Ruvo memory export (JSON).");
  return content;
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // A string fails the object check in `pickExportFile`, so text that isn't JSON gets the same
    // error as valid JSON such as 42.
    return '';
  }
}

const counted = async (): Promise<ImportResult> => {
  const [{ facts }, { learned }] = await Promise.all([ostrel.memory(), ostrel.skillsTree()]);
  return { facts, skills: learned };
};

/** Tells how much was new. What is there already isn't added twice. */
export async function importMemory(file: object): Promise<ImportResult> {
  // Has to be read before the import starts, or there would be nothing to measure the growth
  // against.
  const before = await counted();
  async function look() {
    const now = await counted();
    const added = { facts: now.facts - before.facts, skills: now.skills - before.skills };
    // From 40 facts and 3 skills to 45 and 3 gives 5 and 0. Unchanged counts give undefined, as
    // they can't tell a lost import from one that held nothing new.
    return added.facts > 0 || added.skills > 0 ? added : undefined;
  }
  return sure(() => ostrel.importMemory(file), look, { again: true });
}
