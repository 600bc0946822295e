import type { Block, ListItem } from './blocks';
import type { EduCard } from './card-owners';
import { joinColumns } from './to-table';

/** A block with the study cards that stand under it. */
export interface TextBlock {
  readonly block: Block;
  readonly cards: readonly EduCard[];
}

type Row = Extract<Block, { type: 'table' }>['rows'][number];

/** Blocks in a row. Long lists and tables, which are read part by part, come together again. */
export class BlockRow {
  readonly blocks: TextBlock[];
  /** Whether the list at the end may go on. */
  private isOpen: boolean;
  /** The items of the last list, or the rows of the last table, once they are this row's own to add to. */
  private own?: readonly (ListItem | Row)[];

  constructor(before?: BlockRow) {
    this.blocks = [...(before?.blocks ?? [])];
    this.isOpen = before?.isOpen ?? false;
  }

  /** What shows nothing, such as a comment, is null: it ends a list as well. `goesOn`: a table does. */
  add(next: TextBlock | null, goesOn = false) {
    const last = this.blocks.at(-1);
    const isOpen = this.isOpen || goesOn;
    this.isOpen = next?.block.type === 'list';
    if (!next) return;
    const block = isOpen && last ? this.joined(last.block, next.block) : undefined;
    if (block && last) this.blocks[this.blocks.length - 1] = { block, cards: [...last.cards, ...next.cards] };
    else this.blocks.push(next);
  }

  private joined(last: Block, next: Block): Block | undefined {
    if (last.type === 'list' && next.type === 'list' && last.marker === next.marker)
      return { ...last, items: this.withMore(last.items, next.items) };
    if (last.type !== 'table' || next.type !== 'table') return undefined;
    const columns = joinColumns(last.columns, last.rows.length, next.columns);
    return { ...last, columns, rows: this.withMore(last.rows, next.rows) };
  }

  private withMore<T extends ListItem | Row>(items: readonly T[], more: readonly T[]): T[] {
    const own = this.own === items ? (items as T[]) : [...items];
    own.push(...more);
    this.own = own;
    return own;
  }
}
