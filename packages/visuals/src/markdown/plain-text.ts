/*
 * Flattens inline tokens into a plain string, and finds a block's opening words by descending
 * through quotes and lists to the first block inside.
 */
import { latexToUnicode } from '../math/latex-to-unicode';
import type { Block, Inline } from './blocks';

/** The words of a line without their looks. */
export const plainText = (tokens: readonly Inline[]): string =>
  tokens
    .map((token) => {
      if (token.type === 'math') return latexToUnicode(token.tex);
      if (token.type === 'br') return ' ';
      // Asked before `text`, so a token that has both gives its nested words.
      if ('tokens' in token) return plainText(token.tokens);
      return 'text' in token ? token.text : '';
    })
    .join('');

/** The words with which a block begins. Code and formulas have none. */
export function openingWords(block: Block): string {
  switch (block.type) {
    case 'heading':
    case 'paragraph':
      // Filters the outermost tokens only; a formula nested in another token is still spelled out.
      return plainText(block.tokens.filter(({ type }) => type !== 'math' && type !== 'codespan'));
    case 'quote':
    case 'callout':
      return openingWordsOf(block.blocks);
    case 'list':
      return openingWordsOf(block.items[0]?.blocks ?? []);
    case 'table':
      return block.columns.map(({ header }) => plainText(header)).join(' ');
    default:
      return '';
  }
}

/**
 * If the first block is code, the result is empty even when words follow it.
 */
const openingWordsOf = (blocks: readonly Block[]): string => (blocks[0] ? openingWords(blocks[0]) : '');
