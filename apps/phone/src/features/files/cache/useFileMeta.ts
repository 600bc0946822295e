import { fileMeta, knownMeta } from './file-cache';
import { useLookup } from './useLookup';

/** What the file service knows of a file. */
export const useFileMeta = (id: string | null | undefined) => useLookup(id, knownMeta, fileMeta);
