import { useState } from 'react';
import { orTell } from '#/features/learning/or-tell';

/** An export that ends in the phone's share sheet, and says when it fails. */
export function useExport(run: () => Promise<unknown>) {
  const [exporting, setExporting] = useState(false);
  async function start() {
    if (exporting) return;
    setExporting(true);
    await orTell("Couldn't export", run);
    setExporting(false);
  }
  return { exporting, start: () => void start() };
}
