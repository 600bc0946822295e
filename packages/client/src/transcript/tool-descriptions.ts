// One tool call in plain words: "Reading" with a file's name, "Searched the web" with the query.

import { capitalized } from '@ruvo/protocol/values/capitalized';
import { fill } from '@ruvo/protocol/values/fill';
import { isText, type JsonRecord } from '@ruvo/protocol/values/json-record';
import { clip, firstText, previewText, quoted } from './arg-text';
import { type BrowserAction, type BrowserKind, browserAction } from './browser-steps';
import { maskIfSecret } from './mask-secret';
import { pastTense } from './past-tense';
import { recipientIn, type ToolUse } from './tool-targets';
import { toolWords } from './tool-words';
import { hostOf } from './web-host';

export type ToolCategory =
  | 'terminal'
  | 'code'
  | 'file'
  | 'files'
  | 'search'
  | 'web'
  | 'memory'
  | 'calendar'
  | 'todo'
  | 'automation'
  | 'agent'
  | 'plan'
  | 'schedule'
  | 'media'
  | 'music'
  | 'message'
  | 'email'
  | 'payment'
  | 'credential'
  | 'device'
  | 'github'
  | 'home'
  | 'meta'
  | 'other'
  | 'browser';

export type ToolIcon =
  | 'globe'
  | 'cursor'
  | 'keyboard'
  | 'scroll'
  | 'camera'
  | 'terminal'
  | 'code'
  | 'file'
  | 'file-edit'
  | 'search'
  | 'brain'
  | 'send'
  | 'mail'
  | 'calendar'
  | 'card'
  | 'image'
  | 'laptop'
  | 'list'
  | 'sparkle'
  | 'key'
  | 'clock'
  | 'home'
  | 'music'
  | 'github'
  | 'tabs'
  | 'download'
  | 'wrench'
  | 'chat'
  | 'eye'
  | 'undo'
  | 'link';

/** One tool call in plain words. A display shows the phrase and the target, in the order of its language. */
export interface ToolDescription {
  category: ToolCategory;
  icon: ToolIcon;
  running: string;
  done: string;
  /**
   * Undefined when there is nothing to name. It stays apart from the phrases because it can hold
   * text from the arguments, and summarizeCalls puts it behind `done`.
   */
  target?: string;
  /** The target is a stored file, which has a name of its own. */
  fileId?: string;
  /** Bookkeeping: left out of lists, counts and summaries. */
  quiet?: true;
  /** It only prepares other tools. */
  setup?: true;
  /** The phrase for an attempt that failed. */
  failed?: string;
}

/** Calls of internal tools never become steps. */
export const isInternalTool = (name: string) => name.startsWith('_');

/**
 * The server's part ends at the first underscore after “mcp_”, so “mcp_x1_make_tea” becomes
 * “make_tea”. Without this step the checks on how a name begins, such as “github_”, would miss
 * tools that come from a server.
 */
const SERVER_PREFIX = /^mcp_[a-z0-9]+_/;

/** The tool's name without that of the server it comes from. */
export const baseToolName = (name: string) => name.replace(SERVER_PREFIX, '');

/** The phrases are looked up where they show. What they are about may be somebody's own words: `say` words only ours. */
export function describeTool(
  name: string,
  args?: JsonRecord | null,
  preview?: string | null,
  say = fill,
): ToolDescription {
  // Missing or null arguments become an empty record here, so the functions below can read keys
  // without a check.
  const use: ToolUse = { name: baseToolName(name), args: args ?? {}, preview: previewText(preview), say };
  // The order matters from here on: browser steps first, then connected services, then the known
  // tools, and last a guess from the name.
  const action = browserAction(use.name, use.args);
  if (action) return describeBrowser(action, use);
  if (use.name === 'connected_api') return describeService(use);
  return toolWords(use) ?? describeByName(use);
}

/**
 * The first match wins, and the checks on how a name begins come before those on what it contains.
 * A name like “github_mail” therefore counts as GitHub, and one with both “mail” and “calendar”
 * counts as email.
 */
function describeByName({ name, args, preview }: ToolUse): ToolDescription {
  if (name.startsWith('ha_')) {
    return words(
      'home',
      'home',
      'Controlling your home',
      'Controlled your home',
      firstText(args, 'entity_id'),
    );
  }
  if (name.startsWith('spotify')) return words('music', 'music', 'Using Spotify', 'Used Spotify');
  if (/^(?:github|gh)_/.test(name)) {
    return words('github', 'github', 'Using GitHub', 'Used GitHub', firstText(args, 'repo'));
  }
  if (name.includes('mail')) {
    return words('email', 'mail', 'Working in your email', 'Worked in your email', recipientIn(args));
  }
  if (name.includes('calendar')) {
    return words('calendar', 'calendar', 'Checking your calendar', 'Checked your calendar');
  }
  // Nothing is known about the verb in such a name, so one phrase serves for both running and
  // done: “make_tea.now” gives “Make tea now” twice.
  const phrase = capitalized(name.replace(/[_.]/g, ' '));
  return words('other', 'wrench', phrase, phrase, preview && clip(preview, 48));
}

const words = (
  category: ToolCategory,
  icon: ToolIcon,
  running: string,
  done: string,
  target?: string,
): ToolDescription => ({ category, icon, running, done, target });

/**
 * Holds spellings that a capital first letter alone can't give, such as “GitHub”. A service that
 * isn't listed gets just that capital: “trello” becomes “Trello”. Being a Map, it finds nothing
 * for a service called “constructor”, where a plain object would return an inherited function.
 */
const SERVICES = new Map([
  ['google', 'Google'],
  ['gmail', 'Gmail'],
  ['calendar', 'Calendar'],
  ['drive', 'Drive'],
  ['slack', 'Slack'],
  ['github', 'GitHub'],
  ['spotify', 'Spotify'],
  ['notion', 'Notion'],
  ['linear', 'Linear'],
  ['microsoft', 'Microsoft'],
  ['duffel', 'Duffel'],
]);

/** A call to a connected service is described by that service and by what it does there. */
function describeService({ args, say }: ToolUse): ToolDescription {
  const service = firstText(args, 'service', 'provider', 'connection')?.toLowerCase() ?? '';
  const path = firstText(args, 'path', 'url') ?? '';
  // A call without a method counts as reading. Anything but GET counts as a change, so “post” to
  // Gmail gives “Updated your email”.
  const reads = (firstText(args, 'method')?.toUpperCase() ?? 'GET') === 'GET';
  // The service and the path are searched as one text, because the service may be as broad as
  // “google” while only the path contains “calendar”.
  const place = service + path;
  if (place.includes('mail')) {
    return reads
      ? words('email', 'mail', 'Reading your email', 'Read your email')
      : words('email', 'mail', 'Working in your email', 'Updated your email');
  }
  if (place.includes('calendar')) {
    return reads
      ? words('calendar', 'calendar', 'Checking your calendar', 'Checked your calendar')
      : words('calendar', 'calendar', 'Updating your calendar', 'Updated your calendar');
  }
  if (service === 'github') return words('github', 'github', 'Using GitHub', 'Used GitHub', clip(path, 40));
  if (service === 'spotify') return words('music', 'music', 'Using Spotify', 'Used Spotify');
  // `||` rather than `??`, because a call that names no service leaves an empty string here, not
  // undefined.
  const name = SERVICES.get(service) ?? (capitalized(service) || say('a connected app', {}));
  // The pattern and the name go to `say` separately, so that the pattern stays the same text for
  // every service.
  return words('other', 'globe', say('Using {name}', { name }), say('Used {name}', { name }));
}

/**
 * The function for the target gets `say` because some targets are words of ours, such as “a page”.
 * It runs only when no script label takes the place of the phrases.
 */
type BrowserWords = [
  icon: ToolIcon,
  running: string,
  done: string,
  target?: (action: BrowserAction, say: typeof fill) => string | undefined,
];

/**
 * Clips before it quotes, so the closing mark survives. Missing or empty text passes through
 * without quotes.
 */
const quote = (text: string | undefined, say: typeof fill) => text && quoted(clip(text, 40), say);
const opened: BrowserWords = [
  'globe',
  'Opening',
  'Opened',
  ({ url }, say) => hostOf(url) || say('a page', {}),
];
const read: BrowserWords = ['eye', 'Reading the page', 'Read the page'];

/**
 * The Record type makes the compiler ask for an entry for each BrowserKind, so describeBrowser can
 * destructure what it finds without a fallback. A click shows its selector only when it has no
 * ref.
 */
const BROWSER_WORDS: Record<BrowserKind, BrowserWords> = {
  open: opened,
  navigate: opened,
  back: ['globe', 'Going back', 'Went back'],
  forward: ['globe', 'Going forward', 'Went forward'],
  reload: ['globe', 'Reloading the page', 'Reloaded the page'],
  click: [
    'cursor',
    'Clicking',
    'Clicked',
    ({ ref, selector }) => (ref ? undefined : selector && clip(selector, 32)),
  ],
  type: ['keyboard', 'Typing', 'Typed', typedText],
  press: ['keyboard', 'Pressing', 'Pressed', ({ key }) => key],
  select: ['cursor', 'Choosing', 'Chose', ({ value }, say) => quote(value, say)],
  scroll: ['scroll', 'Scrolling', 'Scrolled', ({ direction }, say) => direction && say(direction, {})],
  snapshot: read,
  read,
  screenshot: ['camera', 'Taking a screenshot', 'Took a screenshot'],
  vision: ['camera', 'Looking at the page', 'Looked at the page'],
  wait: ['clock', 'Waiting for the page', 'Page ready', ({ text }, say) => quote(text, say)],
  tabs: ['tabs', 'Checking open tabs', 'Checked open tabs'],
  activate: ['tabs', 'Switching tabs', 'Switched tabs'],
  close: ['tabs', 'Closing a tab', 'Closed a tab'],
  evaluate: ['code', 'Running a script on the page', 'Ran a script on the page'],
  images: ['image', 'Collecting images', 'Collected images'],
  console: ['terminal', 'Reading the console', 'Read the console'],
  other: ['globe', 'Using the browser', 'Used the browser'],
};

function typedText({ text, selector }: BrowserAction, say: typeof fill): string | undefined {
  // Masking comes before clipping, because maskIfSecret has to judge the whole text: a clipped one
  // could lose the part that gives it away or the digits that may stay visible.
  return text ? quoted(clip(maskIfSecret(text, selector), 32), say) : undefined;
}

function describeBrowser(action: BrowserAction, use: ToolUse): ToolDescription {
  const [icon, running, done, targetOf] = BROWSER_WORDS[action.kind];
  // Only a script can bring its own label. An empty one, left by a comment of nothing but dots,
  // falls through to the words of the action's kind.
  const label = action.script && scriptLabel(use);
  if (label) return { category: 'browser', icon, running: label, done: pastTense(label) };
  return { category: 'browser', icon, running, done, target: targetOf?.(action, use.say) };
}

/** A script may say itself what it does: in the server's line about it, or in its first comment. */
function scriptLabel({ args, preview }: ToolUse): string | undefined {
  // Takes the first line that has nothing but blanks before its “#”; a comment behind code on the
  // same line doesn't count. `[^\S\n]` is white space without the line break, which keeps the
  // match on one line.
  const comment = isText(args.code) ? /^[^\S\n]*#[^\S\n]*(.*)/m.exec(args.code)?.[1] : undefined;
  const label = preview && !looksLikeCode(preview) ? preview : comment;
  // “Checking the price...” becomes “Checking the price”, ready for pastTense. The lookbehind lets
  // a match start only at the first dot of a run, so a long run inside the text isn't tried again
  // from each of its dots.
  return label?.trim().replace(/(?<![.…])[.…]+$/, '');
}

/**
 * A word directly followed by a bracket counts as code: “page.goto(x)” does, “Page (2)” with its
 * space doesn't.
 */
export const looksLikeCode = (text: string) => /\b[a-z_]\w*\(/i.test(text);

/** One line that sums up several calls. */
export function summarizeCalls(
  calls: { name: string; args?: JsonRecord | null; preview?: string | null }[],
): string {
  const shown = calls
    .map(({ name, args, preview }) => describeTool(name, args, preview))
    .filter(({ quiet }) => !quiet);
  if (shown.length === 0) return calls.length > 0 ? 'Got tools ready' : '';
  // The Set merges equal lines and keeps the order in which they first came. `others` therefore
  // counts different lines, not calls.
  const [first = '', second, ...others] = new Set(
    shown.map(({ done, target }) => (target ? `${done} ${target}` : done)),
  );
  if (second === undefined) return first;
  // Only the first letter is lowered, so names and quotes further on keep their capitals. “Read
  // a”, “Read b” and two more lines give “Read a, read b and 2 more”.
  const then = second.charAt(0).toLowerCase() + second.slice(1);
  return others.length > 0 ? `${first}, ${then} and ${others.length} more` : `${first} and ${then}`;
}
