// A hotel's network, or a firewall, may answer with a web page of its own, as if it were the file.

import { fileKindOf } from '@ruvo/client/files/file-kinds';

/** Whether a server may call a file of this name a web page. */
export const mayBePage = (name: string) => ['code', 'other'].includes(fileKindOf(name));

const PAGE = /^\W*<(!doctype html|html|head)\b/i;
/** Some programs write web pages under these names. */
const OLD_OFFICE = /\.(doc|xls)$/i;

/** Judges by how the file begins, for where nobody hears what the server calls it. */
export const isPageInstead = (name: string, start: Uint8Array) =>
  !mayBePage(name) &&
  fileKindOf(name) !== 'text' &&
  !OLD_OFFICE.test(name) &&
  PAGE.test(String.fromCharCode(...start));
