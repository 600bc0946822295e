/*
 * Draws the rows that export memory as Markdown or JSON and import it from a file. The owner says
 * through `moving` what is under way. That rewords the matching row and keeps presses on the three
 * rows without effect until it is null again.
 */
import type { ExportFormat } from '@ruvo/protocol/memory/memory-records';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';

/** What of memory is on its way at the moment. */
export type Moving = ExportFormat | 'import' | 'undo' | null;

interface MovingRowsProps {
  moving: Moving;
  onExport: (format: ExportFormat) => void;
  onImport: () => void;
}

export function MovingRows({ moving, onExport, onImport }: MovingRowsProps) {
  // `??` calls `run` only when `moving` is null. With 'json' a press just returns 'json', and
  // 'undo' blocks the rows as well, though none of them changes its title.
  const unlessBusy = (run: () => void) => () => moving ?? run();
  return (
    <>
      <SectionTitle>Export and import</SectionTitle>
      <Card>
        <Row
          icon="document-text-outline"
          title={moving === 'md' ? 'Exporting…' : 'Export as Markdown'}
          onPress={unlessBusy(() => onExport('md'))}
        />
        <Row
          icon="code-slash-outline"
          title={moving === 'json' ? 'Exporting…' : 'Export as JSON'}
          onPress={unlessBusy(() => onExport('json'))}
        />
        <Row
          icon="download-outline"
          title={moving === 'import' ? 'Importing…' : 'Import from a file'}
          onPress={unlessBusy(onImport)}
        />
      </Card>
    </>
  );
}
