// Reads the calls that drive a browser: what each does, in whose browser, and what the page looked like after
// it.

import { isText, type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { argText, clip, firstText, previewText, quoted } from './arg-text';
import type { ToolStep } from './turns';

/** The names of browser tools begin like this. */
export const BROWSER_TOOL_RE = /^(?:(?:user_)?browser_|browser\.)/;

const KIND_NAMES = [
  'open',
  'navigate',
  'back',
  'forward',
  'reload',
  'click',
  'type',
  'press',
  'select',
  'scroll',
  'snapshot',
  'read',
  'screenshot',
  'wait',
  'tabs',
  'activate',
  'close',
  'evaluate',
  'vision',
  'images',
  'console',
] as const;

export type BrowserKind = (typeof KIND_NAMES)[number] | 'other';

/** Most tools are named for what they do. */
const KINDS = new Map<string, BrowserKind>([
  ...KIND_NAMES.filter((kind) => kind !== 'read' && kind !== 'images').map((kind) => [kind, kind] as const),
  ['text', 'read'],
  ['get_text', 'read'],
  ['get_images', 'images'],
]);

export interface BrowserAction {
  kind: BrowserKind;
  /** The user's own browser, or the assistant's on the service's machines. */
  where: 'user' | 'cloud';
  /** Which browser on the user's computer. */
  browser?: string;
  url?: string;
  tab?: string;
  /** An element of the last page snapshot. */
  ref?: string;
  selector?: string;
  x?: number;
  y?: number;
  text?: string;
  key?: string;
  direction?: string;
  value?: string;
  submit?: boolean;
  /** The call is a script; the rest is what its first telling line does. */
  script?: true;
}

/** One browser step as the replay shows it. What the step itself doesn't tell of the page comes from earlier ones. */
export interface BrowserStepFrame {
  /** The step's own id. */
  callId: string;
  action: BrowserAction;
  status: ToolStep['status'];
  url?: string;
  title?: string;
  /** The last picture: an address, or a file on the assistant's machine that `imageCallId` made. */
  image?: string;
  imagePath?: string;
  imageCallId?: string;
  /** What the step acted on. */
  target?: string;
  at?: number;
}

export function browserAction(name: string, args?: JsonRecord | null): BrowserAction | null {
  const [, user, dot, ending = ''] = /^(user_)?browser(?:_|(\.))(.+)$/s.exec(name) ?? [];
  if (!ending) return null;
  const given = args ?? {};
  const where = user || dot ? 'user' : 'cloud';
  const browser = argText(given.browser);
  if (ending === 'exec' && typeof given.code === 'string') {
    return { where, ...(browser && { browser }), script: true, ...scriptActions(given.code) };
  }
  return {
    kind: kindOf(ending, given.action),
    where,
    browser,
    url: argText(given.url),
    tab: argText(given.tab),
    ref: argText(given.ref)?.replace(/^@/, ''),
    selector: argText(given.selector),
    x: finite(given.x),
    y: finite(given.y),
    text: typeof given.text === 'string' ? given.text : undefined,
    key: argText(given.key),
    direction: argText(given.direction) ?? directionOf(given.dy),
    value: firstText(given, 'value', 'label'),
    submit: given.submit === true,
  };
}

function kindOf(ending: string, action: unknown): BrowserKind {
  const kind = KINDS.get(ending) ?? 'other';
  // Going back, forward and reloading are calls of "navigate" too.
  const isMove = action === 'back' || action === 'forward' || action === 'reload';
  return kind === 'navigate' && isMove ? action : kind;
}

const finite = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : undefined);

function directionOf(dy: unknown): string | undefined {
  if (typeof dy !== 'number') return undefined;
  return dy > 0 ? 'down' : 'up';
}

type ScriptAction = Pick<
  BrowserAction,
  'kind' | 'url' | 'x' | 'y' | 'selector' | 'text' | 'key' | 'direction'
>;

const QUOTED = `["']([^"']{1,400})["']`;
const OPENS = new RegExp(
  `\\b(new_tab|goto|go_to|navigate|open_url|open|visit)\\(\\s*(?:url\\s*=\\s*)?${QUOTED}`,
);
const CLICKS = new RegExp(`\\bclick\\w*\\(\\s*(?:(?:selector|text)\\s*=\\s*)?${QUOTED}`);
const TYPES = new RegExp(`\\b(?:type_text|type|fill|insert_text)\\((?:[^,()]*,)?\\s*${QUOTED}`);
const PRESSES = new RegExp(`\\b(?:press|press_key|key)\\(\\s*${QUOTED}`);

/** The first test that finds something decides, wherever in the script it finds it. */
const SCRIPT_TESTS: [RegExp, (found: string[]) => ScriptAction][] = [
  [OPENS, ([, call = '', url]) => ({ kind: /^(?:new_tab|open)/.test(call) ? 'open' : 'navigate', url })],
  [/\b(?:go_back|back)\(\s*\)/, () => ({ kind: 'back' })],
  [/\b(?:reload|refresh)\(\s*\)/, () => ({ kind: 'reload' })],
  [
    /\bclick(?:_at)?\(\s*(\d+(?:\.\d+)?)\s*,\s*(\d+(?:\.\d+)?)/,
    ([, x, y]) => ({ kind: 'click', x: Number(x), y: Number(y) }),
  ],
  [CLICKS, ([, selector]) => ({ kind: 'click', selector })],
  [TYPES, ([, text]) => ({ kind: 'type', text })],
  [PRESSES, ([, key]) => ({ kind: 'press', key })],
  [
    /\bscroll\w*\(([^)]*)/,
    ([, how = '']) => ({ kind: 'scroll', direction: /up|-\s*\d/.test(how) ? 'up' : 'down' }),
  ],
  [/\b(?:capture_screenshot|screenshot)\(/, () => ({ kind: 'screenshot' })],
];
const WAITS = /\b(?:wait_for\w*|sleep)\(/;
const LOOKS = /\b(?:js|page_info|get_text|text)\(/;
const READS = /\b(?:js|page_info|get_text|text|html|snapshot)\(/;

/** The action that tells most about a script. */
export function scriptActions(code: string): ScriptAction {
  const script = code
    .split('\n')
    .map((line) => line.trim())
    .filter((line) => line !== '' && !line.startsWith('#'))
    .join('\n');
  for (const [test, read] of SCRIPT_TESTS) {
    const found = test.exec(script);
    if (found) return read(found);
  }
  if (WAITS.test(script) && !LOOKS.test(script)) return { kind: 'wait' };
  return { kind: READS.test(script) ? 'read' : 'other' };
}

/** The elements that a page snapshot marks, by their references. */
export function snapshotRefs(snapshot: string): Map<string, string> {
  const refs = new Map<string, string>();
  for (const line of snapshot.split('\n')) {
    const mark = /\[ref=@?([a-z0-9]+)\]/i.exec(line);
    if (!mark?.[1]) continue;
    const label = elementLabel(
      line
        .replace(mark[0], '')
        .replace(/^[\s*-]+/, '')
        .trim(),
    );
    if (label) refs.set(mark[1], label);
  }
  return refs;
}

function elementLabel(element: string): string {
  const from = element.indexOf('"') + 1;
  const name = oneLine(element.slice(from, Math.max(from, element.lastIndexOf('"'))));
  if (!name || from === 0) return (element.split('->', 1)[0] ?? '').trimEnd().slice(0, 60);
  const role = /^[a-z]+/i.exec(element)?.[0];
  const label = quoted(clip(name, 56));
  return role && role !== name ? `${role} ${label}` : label;
}

export function browserFrames(steps: ToolStep[]): BrowserStepFrame[] {
  const frames: BrowserStepFrame[] = [];
  let page: Pick<BrowserStepFrame, 'url' | 'title' | 'image' | 'imagePath' | 'imageCallId'> = {};
  let refs = new Map<string, string>();
  for (const step of steps) {
    const action = browserAction(step.name, step.args);
    if (!action) continue;
    const snapshot = snapshotOf(step, action);
    if (snapshot) refs = snapshotRefs(snapshot);
    page = { ...page, ...addressOf(step, action), ...pictureOf(step) };
    const { id: callId, status, startedAt: at } = step;
    frames.push({ callId, action, status, ...page, target: targetOf(step, action, refs), at });
  }
  return frames;
}

function addressOf(step: ToolStep, action: BrowserAction): Pick<BrowserStepFrame, 'url' | 'title'> {
  const json = recordOf(step.result?.json);
  const inner = recordOf(json.result);
  const output = typeof json.output === 'string' ? json.output : '';
  const opened = action.kind === 'open' || action.kind === 'navigate' ? action.url : undefined;
  const url = printedMember(output, 'url') ?? [json.url, inner.url].find(isText) ?? opened;
  const printedTitle = printedMember(output, 'title')
    ?.replace(/^[^\p{L}\p{N}]+/u, '')
    .trim();
  const title = printedTitle || [json.title, inner.title].find(isText);
  return { ...(url && { url }), ...(title && { title }) };
}

/** A member of an object that a script printed, in either kind of quotes. */
const printedMember = (output: string, name: string): string | undefined =>
  new RegExp(`["']${name}["']\\s*:\\s*["']([^"']*)["']`).exec(output)?.[1] || undefined;

/** The page in words, as it was after the step. */
export function snapshotOf({ result }: ToolStep, action: BrowserAction): string | undefined {
  const json = recordOf(result?.json);
  const snapshot = [json.snapshot, recordOf(json.result).snapshot].find(isText);
  if (snapshot) return snapshot;
  const text = result?.text;
  // JSON that was cut can't be parsed, but the lines in it can be read.
  if (result?.partial && text?.includes('"snapshot"')) {
    return text.replaceAll('\\n', '\n').replaceAll('\\"', '"');
  }
  return action.kind === 'snapshot' ? text : undefined;
}

function pictureOf({ id, result }: ToolStep): Pick<BrowserStepFrame, 'image' | 'imagePath' | 'imageCallId'> {
  if (result?.screenshotPath) {
    return { image: undefined, imagePath: result.screenshotPath, imageCallId: id };
  }
  const image = result?.images?.at(-1);
  return image ? { image, imagePath: undefined, imageCallId: undefined } : {};
}

function targetOf(step: ToolStep, action: BrowserAction, refs: Map<string, string>): string | undefined {
  const preview = action.script ? undefined : previewText(step.preview);
  const previewed = preview && !/^@?e\d+$/i.test(preview) ? quoted(preview) : undefined;
  if (action.ref) return refs.get(action.ref) ?? previewed;
  const named =
    ['click', 'type', 'select'].includes(action.kind) && /^[\p{L}\p{N} _-]+$/u.test(action.selector ?? '');
  return (named ? action.selector : undefined) ?? (action.kind === 'click' ? previewed : undefined);
}

export function browserLabel({ where, browser }: BrowserAction): string {
  if (where === 'cloud') return 'Ruvo’s browser';
  const name = browser?.toLowerCase();
  if (!name || name === 'chrome') return 'Your Chrome';
  return name === 'safari' ? 'Your Safari' : (browser ?? '');
}

export interface ComputerShot {
  /** The step's own id. */
  id: string;
  /** The stored file. */
  file: string;
  /** Which of the computer steps it was, from 1. */
  step: number;
}

export const computerShots = (steps: ToolStep[]): ComputerShot[] =>
  steps
    .filter(({ name }) => name === 'computer_use')
    .flatMap(({ id, result }, index) =>
      result?.screenshotFile ? [{ id, file: result.screenshotFile, step: index + 1 }] : [],
    );
