// What was scanned, on its way into a composer. The first that can be seen takes it.

import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { PickedFile } from '#/platform/picked-file';

/** Something that Ruvo could do with it. */
export interface ScanSuggestion {
  id: string;
  label: string;
  prompt: string;
}

export interface ScanDraft {
  files: PickedFile[];
  text: string;
  suggestions: ScanSuggestion[];
}

const slot = createStore<{ draft: ScanDraft | null }>(() => ({ draft: null }));

/** The latest takes the place of one that still waits. */
export const setScanDraft = (draft: ScanDraft) => slot.setState({ draft });

export const peekScanDraft = (): ScanDraft | null => slot.getState().draft;

export function takeScanDraft(): ScanDraft | null {
  const draft = peekScanDraft();
  if (draft) slot.setState({ draft: null });
  return draft;
}

export const useHasScanDraft = (): boolean => useStore(slot, ({ draft }) => draft !== null);
