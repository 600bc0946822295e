import { clamp } from '@ruvo/protocol/values/clamp';
import type { Tokens } from 'marked';
import type { Block, Inline } from './blocks';
import { plainText } from './plain-text';

const ROW_NUMBERS = /^(?:|#|no\.?|n°)$/i;
const LONGEST_CELL = 40;
const SIDES = 32;
const NARROWEST = 72;
const WIDEST = 240;

type ToInline = (tokens: Tokens.TableCell['tokens']) => Inline[];

/** A table with columns as wide as their texts. A first column that only counts the rows is left out. */
export function toTable({ header, align, rows }: Tokens.Table, toInline: ToInline): Block {
  const heads = header.map(({ tokens }) => toInline(tokens));
  const cells = rows.map((row) => row.map(({ tokens }) => toInline(tokens)));
  const isNumbered =
    heads.length > 1 &&
    ROW_NUMBERS.test(plainText(heads[0] ?? []).trim()) &&
    cells.every(([first = []], index) => plainText(first).trim() === String(index + 1));
  const from = isNumbered ? 1 : 0;

  const columns = heads.map((head, column) => {
    const lengths = cells.map((row) => Math.min(plainText(row[column] ?? []).length, LONGEST_CELL));
    const width = Math.max(plainText(head).length * 7.8, Math.max(0, ...lengths) * 7.6) + SIDES;
    return {
      header: head,
      align: align[column] ?? null,
      width: Math.round(clamp(width, NARROWEST, WIDEST)),
    };
  });
  return { type: 'table', columns: columns.slice(from), rows: cells.map((row) => row.slice(from)) };
}
