/*
 * Turns the lexer's table into a block with column widths, reading headings and cells into inline
 * tokens first, as widths are measured on their plain text. The first column is also tested for
 * being a mere count of the rows, and joinColumns keeps that finding only where the count runs on
 * into the part below.
 */
import { clamp } from '@ruvo/protocol/values/clamp';
import type { Tokens } from 'marked';
import type { Block, Inline, TableColumn } from './blocks';
import { plainText } from './plain-text';

type Table = Extract<Block, { type: 'table' }>;

const ROW_NUMBERS = /^(?:|#|no\.?|n°)$/i;
const LONGEST_CELL = 40;
const SIDES = 32;
const NARROWEST = 72;
const WIDEST = 240;

type ToInline = (tokens: Tokens.TableCell['tokens']) => Inline[];

/** A table with columns as wide as their texts. */
export function toTable({ header, align, rows }: Tokens.Table, toInline: ToInline): Table {
  const heads = header.map(({ tokens }) => toInline(tokens));
  const cells = rows.map((row) => row.map(({ tokens }) => toInline(tokens)));
  const columns = heads.map((head, column) => {
    const lengths = cells.map((row) => Math.min(plainText(row[column] ?? []).length, LONGEST_CELL));
    const width = Math.max(plainText(head).length * 7.8, Math.max(0, ...lengths) * 7.6) + SIDES;
    return {
      header: head,
      align: align[column] ?? null,
      width: Math.round(clamp(width, NARROWEST, WIDEST)),
      countsFrom: column === 0 && heads.length > 1 ? countsFrom(head, cells) : undefined,
    };
  });
  return { type: 'table', columns, rows: cells };
}

function countsFrom(head: Inline[], cells: Inline[][][]): number | undefined {
  if (!ROW_NUMBERS.test(plainText(head).trim())) return undefined;
  const numbers = cells.map(([first = []]) => plainText(first).trim());
  const from = Number(numbers[0] ?? 1);
  // Compared as strings, so "01" breaks the count. Rows 4, 5, 6 give 4, and a table without rows
  // gives 1.
  return numbers.every((number, index) => number === String(from + index)) ? from : undefined;
}

/** The columns of a table that goes on, where `rows` rows stand above the others. */
export const joinColumns = (
  above: readonly TableColumn[],
  rows: number,
  below: readonly TableColumn[],
): TableColumn[] =>
  above.map((column, index) => {
    const { width = 0, countsFrom = Number.NaN } = below[index] ?? {};
    // With 3 rows above that count from 1, the part below must count from 4. A missing column or
    // count there never matches.
    const goesOn = column.countsFrom !== undefined && column.countsFrom + rows === countsFrom;
    return {
      ...column,
      width: Math.max(column.width, width),
      countsFrom: goesOn ? column.countsFrom : undefined,
    };
  });
