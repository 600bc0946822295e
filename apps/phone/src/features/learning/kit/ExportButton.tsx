import type { EduExportKind } from '@ruvo/protocol/learning/school-records';
import { IconButton } from '#/design/buttons/IconButton';
import { colors } from '#/design/theme';
import { exportPdf } from '#/features/learning/exporting';
import { useExport } from './useExport';

interface ExportButtonProps {
  kind: EduExportKind;
  id: string;
  /** Names the file, once it is known. */
  title?: string;
  label?: string;
}

/** Stands in a header, and makes a PDF of what the screen shows. */
export function ExportButton({ kind, id, title, label = 'Export PDF' }: ExportButtonProps) {
  const { exporting, start } = useExport(() => exportPdf(kind, id, { title }));
  return (
    <IconButton icon="share-outline" label={label} color={colors.text} busy={exporting} onPress={start} />
  );
}
