// What the assistant touched today: apps, sites, files, payments, and the approvals that the user gave.

import { OSTREL_FILE_SCHEME } from '@ruvo/protocol/files/stored-file-link';
import { isRecord, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { firstText } from './arg-text';
import { browserAction } from './browser-steps';
import {
  baseToolName,
  describeTool,
  isInternalTool,
  type ToolCategory,
  type ToolDescription,
} from './tool-descriptions';
import { isFailedResult } from './tool-outcomes';
import type { ToolStep, Turn } from './turns';
import { hostOf } from './web-host';

export interface DigestChat {
  sessionId: string;
  title: string;
  /** The chat's steps of the day. */
  calls: ToolStep[];
  /**
   * A missing time becomes 0, which sorts the chat after those with a later one.
   */
  lastAt?: number;
}

interface LoggedApproval {
  id: string;
  ts: number;
  summary: string;
  choice: string;
}

/**
 * Calls are matched to a connection whatever its state, but the digest's access list takes only
 * those whose state is `connected`.
 */
interface DigestConnection {
  id: string;
  name: string;
  state: string;
  account?: string | null;
}

interface DigestInput {
  chats: DigestChat[];
  log: LoggedApproval[];
  connections: DigestConnection[];
  /** The start of the day. */
  since: number;
}

/**
 * The id is for display and differs from the tally's key: a site kept under `site:a.test` has the
 * id `a.test`.
 */
export interface DigestApp {
  id: string;
  label: string;
  kind: 'computer' | 'service' | 'site' | 'ruvo';
  count: number;
  /**
   * Each wording once, in the order of first use, so there can be fewer verbs than the count.
   */
  verbs: string[];
  connectionId?: string;
  ownBrowser?: true;
}

interface DigestFile {
  name: string;
  /** In how many chats. */
  chats: number;
}

export interface DigestApproval {
  id: string;
  ts: number;
  summary: string;
  choice: 'approved' | 'session' | 'always' | 'denied';
}

export interface TodayDigest {
  since: number;
  apps: DigestApp[];
  filesRead: DigestFile[];
  filesChanged: DigestFile[];
  commands: number;
  payments: number;
  approvals: DigestApproval[];
  /**
   * Everything that wasn't denied, so answers for the session and for always are included here
   * too.
   */
  approvedCount: number;
  deniedCount: number;
  alwaysCount: number;
  access: { connectionId: string; name: string; account: string | null; usedToday: boolean }[];
  chats: (Required<DigestChat> & { steps: number })[];
  /**
   * Looks at apps, approvals and files only. Chats and connections can be listed while this is
   * true.
   */
  empty: boolean;
}

type AppEntry = Pick<DigestApp, 'id' | 'label' | 'kind' | 'connectionId' | 'ownBrowser'>;

/**
 * Four categories share this entry, so their calls add up in a single row.
 */
const COMPUTER: AppEntry = { id: 'computer', label: 'Your computer', kind: 'computer' };
const WEB: AppEntry = { id: 'web', label: 'The web', kind: 'site' };

/**
 * A category without an entry here adds no row, though its call still counts as a step of the
 * chat.
 */
export const DIGEST_APPS: ReadonlyMap<ToolCategory, AppEntry> = new Map<ToolCategory, AppEntry>([
  ['email', { id: 'email', label: 'Email', kind: 'service' }],
  ['calendar', { id: 'calendar', label: 'Calendar', kind: 'service' }],
  ['message', { id: 'messages', label: 'Messages', kind: 'service' }],
  ['github', { id: 'github', label: 'GitHub', kind: 'service' }],
  ['music', { id: 'music', label: 'Music', kind: 'service' }],
  ['home', { id: 'home', label: 'Smart home', kind: 'service' }],
  ['payment', { id: 'payments', label: 'Payments', kind: 'service' }],
  ['terminal', COMPUTER],
  ['code', COMPUTER],
  ['file', COMPUTER],
  ['device', COMPUTER],
  ['search', WEB],
  ['memory', { id: 'memory', label: "Ruvo's memory", kind: 'ruvo' }],
]);

/**
 * These and the write tools are compared with what baseToolName returns, so prefixed names don't
 * belong here. A name in both sets would count as a read.
 */
export const DIGEST_READ_TOOLS: ReadonlySet<string> = new Set([
  'read_file',
  'file_read',
  'node_read_file',
  'vision_analyze',
  'file_inspect',
]);
export const DIGEST_WRITE_TOOLS: ReadonlySet<string> = new Set([
  'write_file',
  'node_write_file',
  'node_put_file',
  'patch',
  'edit_file',
  'document_create',
  'spreadsheet_create',
  'office_edit',
  'file_convert',
]);
const PAGE_READERS = new Set(['web_extract', 'web_fetch']);

/** What the calls of a day add up to while they are counted. */
interface Tally {
  /**
   * Keys carry a prefix for connections and sites, so that a connection's id can't run into a host
   * or a fixed entry.
   */
  apps: Map<string, DigestApp>;
  /**
   * File name to the ids of the chats that read it. The set makes repeated reads in one chat count
   * once.
   */
  read: Map<string, Set<string>>;
  changed: Map<string, Set<string>>;
  /** The connections that were used. */
  used: Set<string>;
  commands: number;
  payments: number;
}

/** A turn's steps without those that somebody denied. What merely failed was still tried. */
export function allowedSteps({ steps, approvals = [] }: Pick<Turn, 'steps' | 'approvals'>): ToolStep[] {
  const denied = new Set<ToolStep>();
  for (const { state, helper, after, command } of approvals) {
    // A helper asks about its own steps.
    if (state !== 'denied' || helper || !after) continue;
    // Only steps that had begun by the time of the question can be meant. Leaving out those
    // already denied makes two questions with the same position hit two steps: with ls, mail and
    // rm begun, the first takes rm and the second mail.
    const begun = steps.slice(0, after.tools).filter((step) => !denied.has(step));
    // It had just begun when the question came. Of several that begin together, the question may name one.
    const asked = begun.findLast(({ args }) => args?.command === command) ?? begun.at(-1);
    if (asked) denied.add(asked);
  }
  // Filtering by object identity keeps the order and the very same step objects, even if two steps
  // have equal ids.
  return steps.filter((step) => !denied.has(step));
}

export function summarizeToday({ chats, log, connections, since }: DigestInput): TodayDigest {
  const tally: Tally = {
    apps: new Map(),
    read: new Map(),
    changed: new Map(),
    used: new Set(),
    commands: 0,
    payments: 0,
  };
  // The filter also fills the tally as it goes, so this has to run before anything below reads
  // from it. The chats come out as copies with the quiet calls removed.
  const counted = chats.map((chat) => {
    const calls = chat.calls.filter((call) => countCall(tally, call, chat.sessionId, connections));
    return { ...chat, calls, steps: calls.length, lastAt: chat.lastAt ?? 0 };
  });
  const apps = [...tally.apps.values()].sort(byImportance);
  const filesRead = filesIn(tally.read);
  const filesChanged = filesIn(tally.changed);
  const approvals = approvalsSince(log, since);
  const count = (choice: DigestApproval['choice']) =>
    approvals.filter((approval) => approval.choice === choice).length;
  return {
    since,
    apps,
    filesRead,
    filesChanged,
    commands: tally.commands,
    payments: tally.payments,
    approvals,
    approvedCount: approvals.length - count('denied'),
    deniedCount: count('denied'),
    alwaysCount: count('always'),
    access: connections
      .filter(({ state }) => state === 'connected')
      .map(({ id, name, account = null }) => ({
        connectionId: id,
        name,
        account,
        usedToday: tally.used.has(id),
      })),
    chats: counted.sort((a, b) => b.lastAt - a.lastAt),
    empty: [apps, approvals, filesRead, filesChanged].every((list) => list.length === 0),
  };
}

/** Adds a call to the tally. Returns false for bookkeeping that people don't care about. */
function countCall(tally: Tally, call: ToolStep, chat: string, connections: DigestConnection[]): boolean {
  // The order of the checks matters. Bookkeeping leaves first, then calls that belong to a
  // connection, which count for that connection alone: they add no payment, command or file. What
  // is left is sorted by category, file and app.
  const { name, args, preview } = call;
  const words = describeTool(name, args, preview);
  if (isInternalTool(name) || words.quiet) return false;
  const connection = connectionOf(name, connections);
  if (connection) {
    const { id, name: label } = connection;
    tally.used.add(id);
    addApp(tally, `conn:${id}`, { id, label, kind: 'service', connectionId: id }, words.done);
    return true;
  }
  // Payments and commands count attempts: the step's status isn't looked at here, unlike for
  // files.
  if (words.category === 'payment') tally.payments++;
  if (words.category === 'terminal') tally.commands++;
  countFile(tally, call, chat);
  countApp(tally, baseToolName(name), args ?? {}, words);
  return true;
}

/**
 * The server part of the tool name ends at the next underscore. It is compared with the
 * connection's id, or with its name in lower case without spaces: `mcp_mynotion_search_pages`
 * gives `mynotion`, which finds "My Notion".
 */
function connectionOf(tool: string, connections: DigestConnection[]): DigestConnection | undefined {
  const server = /^mcp_([a-z0-9]+)_/.exec(tool)?.[1];
  return server === undefined
    ? undefined
    : connections.find(({ id, name }) => id === server || name.toLowerCase().replace(/\s+/g, '') === server);
}

function countFile(tally: Tally, { name, args, status, result }: ToolStep, chat: string): void {
  const tool = baseToolName(name);
  const reads = DIGEST_READ_TOOLS.has(tool);
  if (!reads && !DIGEST_WRITE_TOOLS.has(tool)) return;
  const file = fileName(args ?? {});
  // A failure can show in the status or only in the result's content, so both are checked. A file
  // that was never really read or changed isn't listed.
  if (!file || status === 'failed' || (result && isFailedResult(result))) return;
  const files = reads ? tally.read : tally.changed;
  // `add` returns the set itself, so a new set and an existing one are stored the same way.
  files.set(file, (files.get(file) ?? new Set()).add(chat));
}

function fileName(args: JsonRecord): string | undefined {
  const path = firstText(args, 'path', 'file_path', 'file');
  // A link to a stored file holds an id instead of a readable name. The name must then come from
  // another argument, and without one the file isn't listed.
  const stored = path?.replace(/^MEDIA:\s*/, '').startsWith(OSTREL_FILE_SCHEME);
  const named = stored ? firstText(args, 'filename', 'file_name', 'name') : path;
  // The last part that isn't empty, with either kind of slash: `x/notes.txt` gives `notes.txt` and
  // `docs/` gives `docs`. A path of nothing but slashes stays as it is. Files of the same name in
  // different folders therefore share one entry.
  return named?.split(/[\\/]/).findLast(Boolean) ?? named;
}

/**
 * Browser actions are tried first, then page readers, and only then the category, so a page that
 * was opened or read is credited to its site when the host is known.
 */
function countApp(tally: Tally, tool: string, args: JsonRecord, words: ToolDescription): void {
  const action = browserAction(tool, args);
  if (action) {
    const host = hostOf(action.url);
    // The user's own browser is one row whatever the site, so the host goes into the verb, as in
    // "Opened b.test". In the other browser each host gets a row of its own.
    if (action.where === 'user') {
      const own: AppEntry = { id: 'browser:own', label: 'Your own browser', kind: 'site', ownBrowser: true };
      addApp(tally, own.id, own, host ? `Opened ${host}` : words.done);
    } else if (host) {
      addApp(tally, `site:${host}`, { id: host, label: host, kind: 'site' }, 'Opened');
    } else {
      const cloud: AppEntry = { id: 'browser:cloud', label: "Ruvo's browser", kind: 'site' };
      addApp(tally, cloud.id, cloud, words.done);
    }
  } else if (PAGE_READERS.has(tool)) {
    // "a page" is wording for an unknown target, not a host. Such a read goes to the general web
    // row. A real target uses the same key form as an opened page, so both land in one row.
    const site = words.target && words.target !== 'a page' ? words.target : undefined;
    if (site) addApp(tally, `site:${site}`, { id: site, label: site, kind: 'site' }, 'Read');
    else addApp(tally, WEB.id, WEB, 'Read');
  } else {
    const app = DIGEST_APPS.get(words.category);
    if (app) addApp(tally, app.id, app, words.done);
  }
}

function addApp({ apps }: Tally, key: string, entry: AppEntry, verb: string): void {
  // The first call under a key fixes the label and kind. Spreading the entry makes a copy, so
  // counting never changes shared constants such as COMPUTER.
  const app = apps.get(key) ?? { ...entry, count: 0, verbs: [] };
  app.count++;
  if (!app.verbs.includes(verb)) app.verbs.push(verb);
  apps.set(key, app);
}

/**
 * The user's own browser has the kind `site`, which would rank 3, so it is checked first to come
 * right after the computer.
 */
const rankOf = ({ kind, ownBrowser }: DigestApp) =>
  ownBrowser ? 1 : { computer: 0, service: 2, site: 3, ruvo: 4 }[kind];

/**
 * Equal ranks go by the higher count, then by label, which keeps the order stable from one digest
 * to the next.
 */
const byImportance = (a: DigestApp, b: DigestApp) =>
  rankOf(a) - rankOf(b) || b.count - a.count || a.label.localeCompare(b.label);

const filesIn = (files: Map<string, Set<string>>): DigestFile[] =>
  [...files]
    .map(([name, chats]) => ({ name, chats: chats.size }))
    .sort((a, b) => a.name.localeCompare(b.name));

/**
 * Newest first, and an answer at exactly `since` belongs to the day. The filter makes a new array,
 * so sorting leaves the caller's log as it was.
 */
function approvalsSince(log: LoggedApproval[], since: number): DigestApproval[] {
  return log
    .filter(({ ts }) => ts >= since)
    .sort((a, b) => b.ts - a.ts)
    .map(({ id, ts, summary, choice }) => ({ id, ts, summary, choice: digestChoice(choice) }));
}

/**
 * Any choice other than these three counts as a single approval, so `once` becomes `approved`, and
 * so does a value that isn't known here.
 */
function digestChoice(choice: string): DigestApproval['choice'] {
  if (choice === 'deny') return 'denied';
  return choice === 'always' || choice === 'session' ? choice : 'approved';
}

/** The facts of that day in a tree of memory topics: those the assistant learned and those the user added. */
export function memoryToday(topics: unknown, date: string): { learned: number; added: number } {
  const today = { learned: 0, added: 0 };
  // The list of topics still to visit. It is a copy, because popping and pushing would otherwise
  // change the caller's tree.
  const open = [...listOf(topics)];
  while (open.length > 0) {
    const { facts, children } = recordOf(open.pop());
    open.push(...listOf(children));
    for (const fact of listOf(facts).filter(isRecord)) {
      // Dates are compared as text, so `date` must have the form that localISODate gives. Imported
      // facts count as neither learned nor added.
      if (fact.date !== date || fact.source === 'import') continue;
      if (fact.source === 'user') today.added++;
      else today.learned++;
    }
  }
  return today;
}

/**
 * Uses the local calendar fields, because toISOString would give the day in UTC, which near
 * midnight can be another one. Months start at 0, hence the 1 added: 1 May 2026 gives
 * `2026-05-01`.
 */
export function localISODate(time: number): string {
  const date = new Date(time);
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}
