import { cachedFile, knownFile } from './file-cache';
import { useLookup } from './useLookup';

/** The address of the file's copy on this device. `name` saves a lookup when it is known. */
export const useCachedFile = (id: string | null | undefined, name?: string) =>
  useLookup(id, knownFile, (file) => cachedFile(file, { name }));

/** The same for the small picture of the file. */
export const useThumb = (id: string | null | undefined) =>
  useLookup(
    id,
    (file) => knownFile(file, true),
    (file) => cachedFile(file, { thumb: true }),
  );
