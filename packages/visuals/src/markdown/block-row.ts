import type { Block, ListItem } from './blocks';
import type { EduCard } from './card-owners';

/** A block with the study cards that stand under it. */
export interface TextBlock {
  readonly block: Block;
  readonly cards: readonly EduCard[];
}

/** Blocks in a row. The items of a list, which are read one by one, come together again. */
export class BlockRow {
  readonly blocks: TextBlock[];
  /** Whether the list at the end may go on. */
  private isOpen: boolean;
  /** The items of the last list, once they are this row's own to add to. */
  private items?: ListItem[];

  constructor(before?: BlockRow) {
    this.blocks = [...(before?.blocks ?? [])];
    this.isOpen = before?.isOpen ?? false;
  }

  /** What shows nothing, such as a comment, is null: it ends a list as well. */
  add(next: TextBlock | null) {
    const list = this.isOpen ? this.blocks.at(-1) : undefined;
    this.isOpen = next?.block.type === 'list';
    if (!next) return;
    if (
      list?.block.type !== 'list' ||
      next.block.type !== 'list' ||
      list.block.marker !== next.block.marker
    ) {
      this.blocks.push(next);
      return;
    }
    if (list.block.items !== this.items) this.items = [...list.block.items];
    this.items.push(...next.block.items);
    const block = { ...list.block, items: this.items };
    this.blocks[this.blocks.length - 1] = { block, cards: [...list.cards, ...next.cards] };
  }
}
