import { Lexer, type Links, type MarkedToken, type Token, Tokenizer } from 'marked';
import { comparisonsIn, isComparison } from './comparisons';
import { scriptIn } from './html-scripts';
import { isTag } from './html-tags';
import { withoutPlainStars } from './plain-stars';

export type { Links };

/** Deeper than anyone writes: each level costs a call within a call. */
const TOO_DEEP = /^(?:(?:[ \t]*(?:>|(?:[-*+]|\d{1,9}[.)])[ \t])){20}|[ \t]{120,}(?:[-*+]|\d{1,9}[.)])[ \t])/m;
/** So many marks within each other nobody means: each reads again what it holds. */
const DEEPEST = 8;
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
  private depth = 0;

  override inlineTokens(text: string, tokens: Token[] = []): Token[] {
    this.depth += 1;
    for (const piece of affordablePieces(text)) {
      if (this.depth > DEEPEST) tokens.push({ type: 'text', raw: piece, text: piece });
      else super.inlineTokens(piece, tokens);
    }
    this.depth -= 1;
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

/** "<host:port>" and "<std::string>" are no addresses. */
const NO_ADDRESS = /^<(?!tel:|sms:)\w+::?\w+>/;

/** What may stand right before a mailbox: dashes, or a word as in "all'info@example.com". */
const BEFORE_MAILBOX = /^(?:-+(?!-)|([a-z]+)')(?=[\w.+'-]+@)/i;

/** An address up to where a sentence in another script goes on: "https://example.com，然后", "https://example.com/help에서". */
const SITE =
  /^(?:(?:https?|ftp):\/\/|www\.)[a-z\d][^\s<]*?(?=(?![\0-\x7f]|[·’‘・׳״་]\p{L})[\p{Po}\p{Ps}\p{Pe}\p{Pi}\p{Pf}]|(?<=\p{Script=Latin})(?!\p{Script=Latin})\p{L})/iu;

const BOLD = /^\*\*(?![\s*])([^*]*[^\s*])\*\*(?!\*)/;

/** Reads marks as people write them, who have no markdown in mind. */
class WordwiseTokenizer extends Tokenizer {
  /** The last paragraph that was asked about, and its marks. */
  private asked: readonly [string, string] = ['', ''];

  /**
   * Many languages set no blank beside a bold word. The library then takes the stars for plain ones where a quotation mark or
   * a colon stands next to them, as in これは**「重要」**です.
   */
  override emStrong(text: string, masked: string, before = '') {
    if (!/^[*_]/.test(text)) return undefined;
    const asked = masked === this.asked[0] ? this.asked : ([masked, withoutPlainStars(masked)] as const);
    const token = this.emphasis(text, asked, before);
    // What stands between the marks has been asked about meanwhile.
    this.asked = asked;
    return token;
  }

  private emphasis(text: string, [masked, marks]: readonly [string, string], before: string) {
    const at = masked.length - text.length;
    if (marks.charAt(at) !== masked.charAt(at)) return undefined;
    const [raw] = BOLD.exec(marks.slice(at)) ?? [];
    if (!raw) return super.emStrong(text, marks, before);
    const words = text.slice(2, raw.length - 2);
    const tokens = this.lexer.inlineTokens(words);
    return { type: 'strong' as const, raw: text.slice(0, raw.length), text: words, tokens };
  }

  /** One alone says "about": "~20 min". */
  override del(text: string, masked: string, before?: string) {
    return text.startsWith('~~') ? super.del(text, masked, before) : undefined;
  }

  /** The library would begin a paragraph with each line of a comparison. */
  override blockquote(text: string) {
    const { top, lastToken } = this.lexer.state;
    if (!top && !lastToken && isComparison(text)) return undefined;
    const comparisons = comparisonsIn(text);
    if (!comparisons) return super.blockquote(text);
    const { raw, words } = comparisons;
    return { type: 'paragraph', raw, text: words, tokens: this.lexer.inline(words) } as never;
  }

  /** Addresses begin and end where people mean them to. "o'neil@example.com" has its apostrophe in its name. */
  override url(text: string) {
    const [before = '', word = ''] = BEFORE_MAILBOX.exec(text) ?? [];
    if (before && word.toLowerCase() !== 'o') return { type: 'text', raw: before, text: before } as never;
    const [site] = SITE.exec(text) ?? [];
    const link = super.url(site ?? text.slice(before.length));
    if (!link || !before) return link;
    const mailbox = before + link.text;
    return {
      ...link,
      raw: before + link.raw,
      text: mailbox,
      href: `mailto:${mailbox}`,
      tokens: [{ type: 'text', raw: mailbox, text: mailbox }],
    };
  }

  override autolink(text: string) {
    return NO_ADDRESS.test(text) ? undefined : super.autolink(text);
  }

  override tag(text: string) {
    const token = super.tag(text);
    const script = token && scriptIn(text);
    if (script) return { ...token, raw: script, text: script };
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
