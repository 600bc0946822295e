// Study material and grades leave the app as files.

import { plainFileName } from '@ruvo/client/files/plain-file-name';
import type { EduExportKind } from '@ruvo/protocol/learning/school-records';
import { tr } from '#/i18n/lookup';
import { forExcel } from '#/platform/csv';
import { writeExport } from '#/platform/exports';
import { shareLocalFile } from '#/platform/share-file';
import { sharePdf } from '#/platform/share-pdf';
import { edu } from './edu';

/** A name that can't lead out of its folder. */
export const exportName = (name: string, extension: string) =>
  `${plainFileName(name).slice(0, 60) || 'grades'}.${extension}`;

interface PdfOptions {
  /** With the answers. */
  key?: boolean;
  title?: string;
}

export async function exportPdf(kind: EduExportKind, id: string, { key = false, title }: PdfOptions = {}) {
  const html = await edu.exportText(kind, id, 'html', key);
  // Of a title in another alphabet nothing would be left.
  const name = title && /[A-Za-z0-9]/.test(title) ? title : kind;
  await sharePdf(html, exportName(name, 'pdf'), title ?? tr('Export PDF'));
}

export async function exportGradesCsv(assignmentId: string, name: string) {
  const text = forExcel(await edu.exportText('grades', assignmentId, 'csv'));
  const file = exportName(name, 'csv');
  await shareLocalFile(writeExport(file, text, 'text/csv'), file, 'text/csv', tr('Export grades'));
}
