/*
 * Flattens markdown into one string: the reader's blocks become words one by one, with quotes,
 * callouts and lists going back through the same function for the blocks inside them. A block
 * without words gives an empty string, which still takes part in the join, so doubled or trailing
 * blanks can appear.
 */
import { CHART_LANG } from '@ruvo/protocol/charts/chart-spec';
import { GRAPH_LANG } from '@ruvo/protocol/learning/graph-spec';
import { latexToUnicode } from '../math/latex-to-unicode';
import { type Block, firstColumn } from './blocks';
import { plainText } from './plain-text';
import { markdownReader } from './read-markdown';

const DRAWN: readonly string[] = [GRAPH_LANG, CHART_LANG];

/** All that a markdown text says, as a screen reader may speak it. */
export const spokenText = (text: string): string =>
  markdownReader()(text)
    .blocks.map(({ block }) => wordsOf(block))
    .join(' ');

const wordsOfAll = (blocks: readonly Block[]): string => blocks.map(wordsOf).join(' ');

function wordsOf(block: Block): string {
  switch (block.type) {
    case 'heading':
    case 'paragraph':
      return plainText(block.tokens);
    case 'math':
      return latexToUnicode(block.tex);
    case 'code':
      // What is drawn from it has words of its own.
      return DRAWN.includes(block.lang.toLowerCase()) ? '' : block.text;
    case 'quote':
      return wordsOfAll(block.blocks);
    case 'callout':
      return [...(block.title ? [plainText(block.title)] : []), wordsOfAll(block.blocks)].join(' ');
    case 'list':
      return wordsOfAll(block.items.flatMap(({ blocks }) => blocks));
    case 'table':
      // The headings become the first row, so that one slice drops a column of mere row numbers
      // from headings and cells alike.
      return [block.columns.map(({ header }) => header), ...block.rows]
        .flatMap((cells) => cells.slice(firstColumn(block.columns)))
        .map(plainText)
        .join(' ');
    case 'hr':
      return '';
  }
}
