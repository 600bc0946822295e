// Finds files by words of their names, or by what people call their kind.

import { foldForSearch, searchTerms } from '@ruvo/protocol/values/fold-for-search';
import { type FileKind, fileKindLabel, knownKind } from './file-kinds';

/** Nothing beyond is read of a query. */
export const FILE_QUERY_MAX = 200;

export const KIND_SEARCH_WORDS: Readonly<Record<FileKind, string>> = {
  image: 'image photo picture',
  pdf: 'pdf',
  document: 'document doc',
  spreadsheet: 'spreadsheet sheet table',
  presentation: 'presentation slides deck',
  audio: 'audio sound music',
  video: 'video movie',
  archive: 'archive zip',
  model3d: '3d model',
  text: 'text',
  code: 'code',
  data: 'data',
  font: 'font',
  other: 'file',
};

export const fileQueryTerms = (query?: string | null): string[] =>
  searchTerms((query ?? '').slice(0, FILE_QUERY_MAX));

/** Whether every word is found. For many files, pass the terms of the query. */
export function fileMatchesQuery(name: string, kind: string, query: string | readonly string[]): boolean {
  const terms = typeof query === 'string' ? fileQueryTerms(query) : query;
  if (terms.length === 0) return true;
  const kindWords = `${KIND_SEARCH_WORDS[knownKind(kind)]} ${fileKindLabel(kind)}`;
  const places = [name, kindWords].map(foldForSearch);
  return terms.every((term) => places.some((place) => place.includes(term)));
}
