import { Lexer, type Links, type MarkedToken, type Token, Tokenizer } from 'marked';
import { isTag } from './html-tags';

export type { Links };

/** Deeper than anyone writes: each level costs a call within a call. */
const TOO_DEEP = /^(?:(?:[ \t]*(?:>|(?:[-*+]|\d{1,9}[.)])[ \t])){20}|[ \t]{120,}(?:[-*+]|\d{1,9}[.)])[ \t])/m;
/** Everything but plain words. */
const MARKS = /[\n\\`*_~[\]!<&]/g;
const PIECE = 1000;
/** Up to as many characters, ending with a line or at least with a word. */
const PIECES = ['\\n|$', '\\s', ''].map((end) => `[^]{1,${PIECE}}(?:${end})`).join('|');

/**
 * The library copies the rest of a line for each mark that it reads. Where a paragraph holds thousands of them, which no
 * ordinary one does, that would take minutes on a phone, so such a paragraph is read piece by piece.
 */
class BoundedLexer extends Lexer {
  override inlineTokens(text: string, tokens: Token[] = []): Token[] {
    for (const piece of affordablePieces(text)) super.inlineTokens(piece, tokens);
    return tokens;
  }
}

function affordablePieces(text: string): string[] {
  if (text.length <= PIECE) return [text];
  const marks = text.match(MARKS)?.length ?? 0;
  if (marks * text.length <= PIECE ** 2) return [text];
  return text.match(new RegExp(PIECES, 'g')) ?? [];
}

/** Link definitions, the first of each name. Whoever looks for "constructor" must find nothing. */
export const mergeLinks = (all: readonly Links[]): Links =>
  Object.assign(Object.create(null), ...[...all].reverse());

/** A single star after a number or a bracket multiplies: "5*3 = 15 and 4*x = 8", "(1+2)*(3+4)". */
const TIMES = /(?<=[\d)])\*(?=[\w(])/g;
export const isTimes = (before: string, after: string) => /[\d)]$/.test(before) && /^[\w(]/.test(after);

/** "<host:port>" and "<std::string>" are no addresses. */
const NO_ADDRESS = /^<(?!tel:|sms:)\w+::?\w+>/;

const BOLD = /^\*\*(?![\s*])([^*]*[^\s*])\*\*(?!\*)/;

/** Reads marks as people write them, who have no markdown in mind. */
class WordwiseTokenizer extends Tokenizer {
  /**
   * Many languages set no blank beside a bold word. The library then takes the stars for plain ones where a quotation mark or
   * a colon stands next to them, as in これは**「重要」**です.
   */
  override emStrong(text: string, masked: string, before = '') {
    if (!/^[*_]/.test(text) || isTimes(before, text.charAt(1))) return undefined;
    const [raw] = BOLD.exec(masked.slice(-text.length)) ?? [];
    if (!raw) return super.emStrong(text, masked.replace(TIMES, ' '), before);
    const words = text.slice(2, raw.length - 2);
    const tokens = this.lexer.inlineTokens(words);
    return { type: 'strong' as const, raw: text.slice(0, raw.length), text: words, tokens };
  }

  /** One alone says "about": "~20 min". */
  override del(text: string, masked: string, before?: string) {
    return text.startsWith('~~') ? super.del(text, masked, before) : undefined;
  }

  override autolink(text: string) {
    return NO_ADDRESS.test(text) ? undefined : super.autolink(text);
  }

  override tag(text: string) {
    const token = super.tag(text);
    return token && isTag(token.raw, text) ? token : undefined;
  }

  override html(text: string) {
    const [opening] = /^ {0,3}<[^<>]*>/.exec(text) ?? [];
    return !opening || isTag(opening.trim(), text) ? super.html(text) : undefined;
  }
}

function lexerWith(links: Links) {
  const lexer = new BoundedLexer({ gfm: true, breaks: true, tokenizer: new WordwiseTokenizer() });
  lexer.tokens.links = links;
  return lexer;
}

/** Adds to `links` what the text defines. */
function lex(text: string, links: Links): MarkedToken[] {
  const asItStands: MarkedToken = { type: 'text', raw: text, text };
  if (TOO_DEEP.test(text)) return [asItStands];
  try {
    return lexerWith(links).lex(text) as MarkedToken[];
  } catch {
    return [asItStands];
  }
}

/** Reads markdown into tokens. `links` holds the definitions of the whole text. */
export const lexMarkdown = (text: string, links: Links): MarkedToken[] =>
  lex(text, text.includes(']:') ? mergeLinks([links]) : links);

/** Reads a single line, in which no block can begin. */
export const lexLine = (text: string, links: Links): Token[] => lexerWith(links).inlineTokens(text);

/** The links that a text defines. */
export function definitionsIn(text: string): Links | undefined {
  if (!text.includes(']:')) return undefined;
  const links = mergeLinks([]);
  lex(text, links);
  return Object.keys(links).length > 0 ? links : undefined;
}
