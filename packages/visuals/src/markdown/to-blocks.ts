// Turns the lexer's tokens into blocks: formulas and footnotes are put back into their places, and what only a browser
// would understand goes.

import type { MarkedToken, Token, Tokens } from 'marked';
import type { Block, Inline } from './blocks';
import { CALLOUT_TITLES, calloutOf } from './callout';
import { decodeEntities } from './decode-entities';
import { scriptIn, withScripts } from './html-scripts';
import { isTag } from './html-tags';
import { type Links, lexLine, lexMarkdown } from './lex-markdown';
import { otherSite } from './other-site';
import { plainText } from './plain-text';
import { INLINE_TOKEN_RE, MATH_LANG, type PreparedMarkdown } from './prepare-markdown';
import { toTable } from './to-table';

/** What placeholders and links in a text stand for. */
interface Meanings extends Pick<PreparedMarkdown, 'math' | 'written' | 'footnotes'> {
  /** The numbers of the footnotes by their names. */
  numbers: ReadonlyMap<string, number>;
  links: Links;
}

const CLOSED_CODE = /\n[ \t>]*(`{3,}|~{3,})[ \t]*\n*$/;

export function toBlocks(tokens: readonly Token[], meanings: Meanings): Block[] {
  return (tokens as MarkedToken[]).flatMap((token) => toBlock(token, meanings) ?? []);
}

function toBlock(token: MarkedToken, meanings: Meanings): Block | undefined {
  const inline = (tokens: readonly Token[]) => toInline(tokens, meanings);
  switch (token.type) {
    case 'heading':
      return { type: 'heading', depth: token.depth, tokens: inline(token.tokens) };
    case 'paragraph':
    case 'text':
      return {
        type: 'paragraph',
        tokens: withoutIndent(token.tokens ? inline(token.tokens) : withTokens(token.text, meanings)),
      };
    case 'code':
      if (token.lang === MATH_LANG) return { type: 'math', tex: decodeEntities(token.text) };
      return {
        type: 'code',
        lang: asWritten(token.lang ?? '', meanings),
        text: asWritten(token.text, meanings),
        closed: CLOSED_CODE.test(token.raw),
      };
    case 'blockquote':
      return toQuote(token, meanings);
    case 'list':
      return toList(token, meanings);
    case 'table':
      return toTable(token, inline);
    case 'hr':
      return { type: 'hr' };
    case 'html': {
      const text = withoutTags(token.text).trim();
      return text ? { type: 'paragraph', tokens: withTokens(text, meanings) } : undefined;
    }
  }
}

/** The library keeps what a paragraph of a list item is indented by beyond the item's first words. */
function withoutIndent(tokens: Inline[]): Inline[] {
  const [first, ...others] = tokens;
  if (first?.type !== 'text') return tokens;
  return [{ ...first, text: first.text.replace(/^ +/, '') }, ...others];
}

function toQuote({ tokens }: Tokens.Blockquote, meanings: Meanings): Block {
  const [first, ...others] = tokens;
  const callout = first?.type === 'paragraph' ? calloutOf(first.text) : null;
  if (!callout) return { type: 'quote', blocks: toBlocks(tokens, meanings) };
  const { kind, title, rest } = callout;
  return {
    type: 'callout',
    kind,
    title: title === CALLOUT_TITLES[kind] ? undefined : readLine(title, meanings),
    blocks: toBlocks([...lexMarkdown(rest, meanings.links), ...others], meanings),
  };
}

function toList({ raw, ordered, start, items }: Tokens.List, meanings: Meanings): Block {
  return {
    type: 'list',
    marker: /[^\s\d]/.exec(raw)?.[0] ?? '',
    start: ordered ? Number(start) : undefined,
    items: items.map(({ raw, task, checked, tokens }) => ({
      number: ordered ? Number.parseInt(raw, 10) : undefined,
      done: task ? checked === true : undefined,
      blocks: toBlocks(tokens, meanings),
    })),
  };
}

/** Reads a single line, in which no block can begin. */
export const readLine = (text: string, meanings: Meanings): Inline[] =>
  toInline(lexLine(text, meanings.links), meanings);

function toInline(tokens: readonly Token[], meanings: Meanings): Inline[] {
  return (tokens as MarkedToken[]).flatMap((token): Inline | Inline[] => {
    switch (token.type) {
      case 'strong':
      case 'em':
      case 'del':
        return { type: token.type, tokens: toInline(token.tokens, meanings) };
      case 'codespan':
        return { type: 'codespan', text: asWritten(token.text, meanings) };
      case 'link': {
        const href = addressOf(token, meanings);
        const inside = toInline(token.tokens, meanings);
        const text = plainText(inside);
        // Words may lie, and a phone shows no address before it is opened.
        const site = otherSite(text, href);
        return {
          type: 'link',
          href,
          text,
          // Set apart, so that no sign in the words turns it around.
          tokens: site ? [...inside, { type: 'text', text: ` (\u2066${site}\u2069)` }] : inside,
        };
      }
      case 'image':
        return {
          type: 'image',
          href: addressOf(token, meanings),
          text: plainText(toInline(token.tokens, meanings)),
        };
      case 'br':
        return { type: 'br' };
      case 'html':
        if (/^<br\b/i.test(token.text)) return { type: 'br' };
        return scriptIn(token.text) ? { type: 'text', text: withScripts(token.text) } : [];
      case 'checkbox':
        return [];
      case 'text':
        return token.tokens ? toInline(token.tokens, meanings) : withTokens(token.text, meanings);
      case 'escape':
        return { type: 'text', text: token.text };
      default:
        return { type: 'text', text: token.raw };
    }
  });
}

/** Reads a text in which placeholders stand for formulas and footnotes. */
export function withTokens(text: string, { math, footnotes, numbers }: Meanings): Inline[] {
  const inline: Inline[] = [];
  let from = 0;
  const pushText = (to: number) => {
    if (to > from) inline.push({ type: 'text', text: decodeEntities(text.slice(from, to)) });
  };
  for (const { 0: token, 1: formula, 2: footnote, index } of text.matchAll(INLINE_TOKEN_RE)) {
    pushText(index);
    if (formula) inline.push({ type: 'math', tex: decodeEntities(math[Number(formula)] ?? '') });
    else inline.push({ type: 'footnote', number: numbers.get(footnotes[Number(footnote)]?.id ?? '') ?? 0 });
    from = index + token.length;
  }
  pushText(text.length);
  return inline;
}

/** Code and addresses may hold what looked like a formula or a footnote: there it was none. */
const asWritten = (text: string, { written, footnotes }: Meanings) =>
  text.replace(INLINE_TOKEN_RE, (_, formula, footnote) =>
    formula ? (written[Number(formula)] ?? '') : `[^${footnotes[Number(footnote)]?.id}]`,
  );

const addressOf = ({ href }: { href: string }, meanings: Meanings) =>
  decodeEntities(asWritten(href, meanings));

/** Tags go, and a comment with everything in it. */
const withoutTags = (html: string) =>
  withScripts(html)
    .replace(/<!--[\s\S]*?(?:-->|$)/g, '')
    .replace(/<br\b[^<>]*>/gi, '\n')
    .replace(/<[^<>]*>/g, (written, at: number, all: string) =>
      isTag(written, all.slice(at)) ? '' : written,
    );
