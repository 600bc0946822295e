// What a markdown text is made of, ready to be drawn: nothing in it is encoded, and nothing has to be looked up.

import type { CalloutKind } from './callout';

/** A piece of a line. */
export type Inline =
  | { type: 'text'; text: string }
  | { type: 'codespan'; text: string }
  | { type: 'strong' | 'em' | 'del'; tokens: readonly Inline[] }
  | { type: 'link'; href: string; text: string; tokens: readonly Inline[] }
  | { type: 'image'; href: string; text: string }
  | { type: 'math'; tex: string }
  /** A reference to a footnote, counted from 1. */
  | { type: 'footnote'; number: number }
  | { type: 'br' };

export interface ListItem {
  /** As it was written. */
  number?: number;
  /** Whether a task is done; undefined for any other item. */
  done?: boolean;
  blocks: readonly Block[];
}

export interface TableColumn {
  header: readonly Inline[];
  align: 'left' | 'center' | 'right' | null;
  /** In points, at the normal text size. */
  width: number;
  /** The first number of a column that only counts the rows. */
  countsFrom?: number;
}

/** Where the columns begin that say something: a first one that counts the rows from 1 doesn't. */
export const firstColumn = (columns: readonly TableColumn[]): number =>
  columns[0]?.countsFrom === 1 ? 1 : 0;

export type Block =
  | { type: 'heading'; depth: number; tokens: readonly Inline[] }
  | { type: 'paragraph'; tokens: readonly Inline[] }
  /** `closed` once the line has come that ends it. */
  | { type: 'code'; lang: string; text: string; closed: boolean }
  | { type: 'math'; tex: string }
  | { type: 'quote'; blocks: readonly Block[] }
  /** Without a title of its own, it has that of its kind. */
  | { type: 'callout'; kind: CalloutKind; title?: readonly Inline[]; blocks: readonly Block[] }
  /** Has `start` if it is numbered: `listNumbers` tells how. `marker` is what its items begin with, without their numbers. */
  | { type: 'list'; marker: string; start?: number; items: readonly ListItem[] }
  | { type: 'table'; columns: readonly TableColumn[]; rows: readonly (readonly (readonly Inline[])[])[] }
  | { type: 'hr' };
