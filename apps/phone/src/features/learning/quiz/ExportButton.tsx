/*
 * Offers a button that exports a quiz as a PDF and shows itself busy until that has ended.
 */
import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { IconButton } from '#/design/buttons/IconButton';
import { colors } from '#/design/theme';
import { exportPdf } from '#/features/learning/exporting';
import { useExport } from '#/features/learning/kit/useExport';

/** Makes a file of the questions, without the answers. */
export function ExportButton({ quiz: { id, title, mode } }: { quiz: Quiz }) {
  // Only the mode 'test' is exported as a test, any other as a quiz. Presses during a running
  // export are ignored by useExport.
  const { exporting, start } = useExport(() => exportPdf(mode === 'test' ? 'test' : 'quiz', id, { title }));
  return (
    <IconButton
      icon="share-outline"
      label="Export PDF"
      color={colors.text}
      busy={exporting}
      onPress={start}
    />
  );
}
