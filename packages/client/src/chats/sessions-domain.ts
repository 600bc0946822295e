// The calls about chats themselves: their list and search, their messages and history, and what they run on.

import type { SessionOrigin } from '@ruvo/protocol/account/account-events';
import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';
import {
  isPlainRecord,
  isRecord,
  isText,
  type JsonRecord,
  listOf,
  recordOf,
} from '@ruvo/protocol/values/json-record';
import { AccountDomain } from '../account/account-domain';
import { memoryApi } from '../account/memory-api';
import { workspacesApi } from '../account/workspaces-api';
import { HISTORY_REDIRECTED, OstrelApiError, transient } from '../calls/errors';
import { readRows } from '../calls/read-rows';
import { del, listIn, patch, path, post, put, withLimit } from '../calls/request-options';
import { WAKING_LIMIT_MS } from '../calls/time-limit';
import type { ClientOptions, RequestOptions } from '../client-options';
import { KNOW } from '../constants';
import { abortableSleep } from '../streams/abortable-sleep';
import type { ChangeRecord } from '../transcript/file-changes';
import { parseToolResult, type ToolResult } from '../transcript/tool-results';
import type { MessageRow, RunOutcome } from '../transcript/turns';
import type { StoredApproval } from './chat-events';
import { chatRuns } from './chat-runs';
import { chatStreams } from './chat-streams';
import { mergeSessionSources } from './session-merge';
import { cleanSession, fromControlRow, type SessionRow } from './session-rows';
import { type SessionSearchHit, searchHits } from './session-search';

const HELPER_SOURCES_MAX = 200;
const TOOL_OUTPUTS_MAX = 64;

export interface MessagesPage {
  rows: MessageRow[];
  /** Whether older messages exist. */
  more: boolean;
}

export interface SessionHistory {
  messages: MessageRow[];
  runs: RunOutcome[];
  /** The server can't tell of the runs now. */
  lacksRuns?: true;
  changes: ChangeRecord[];
  approvals?: StoredApproval[];
  more: boolean;
  /** Only the messages are there. This brings the rest as well. */
  whole?: Promise<SessionHistory>;
}

/** A long chat may take minutes to arrive. */
type Arrival = Pick<RequestOptions, 'signal' | 'onPiece'>;

interface HistoryOptions extends Arrival {
  limit?: number;
  changes?: boolean;
  approvals?: boolean;
  aloneMs?: number;
}

export interface BackgroundProcess {
  id: string;
  command: string;
  sessionId?: string;
}

/** The model that answers in a chat. */
export interface ModelState {
  tiers: { id: ModelTier; available: boolean }[];
  default: ModelTier;
  /** The chat's own choice. */
  choice: ModelTier | null;
  effective: ModelTier;
}

/** The computers that a chat may use. */
export interface SessionDevices {
  devices: { deviceId: string; state: 'connected' | 'disconnected'; isDefault: boolean }[];
  defaultDeviceId: string | null;
}

/** The account service lists no more at once. */
const CONTROL_MAX = 500;

type Runs = ReturnType<typeof chatRuns>;
type Streams = ReturnType<typeof chatStreams>;
type Memory = ReturnType<typeof memoryApi>;
type Workspaces = ReturnType<typeof workspacesApi>;

/** The calls that have files of their own. */
export interface SessionsDomain extends Runs, Streams, Memory, Workspaces {}

// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor assigns them all.
export class SessionsDomain extends AccountDomain {
  /** The chats that run in the background, as the account service last told. */
  backgroundIds: ReadonlySet<string> = new Set();
  /** Whether a chat is a helper's, by its id. */
  private readonly helperSources = new Map<string, boolean>();
  private readonly toolOutputs = new Map<string, Promise<ToolResult>>();

  constructor(opts: ClientOptions) {
    super(opts);
    const { api, edge, clock } = this;
    const { kicks, random } = opts;
    const limitMs = WAKING_LIMIT_MS;
    Object.assign(
      this,
      chatRuns(edge),
      chatStreams({ edge, clock, kicks, random, openStream: (...call) => this.openStream(...call) }),
      memoryApi(withLimit(edge, limitMs), (url) => this.raw('edge', url, { limitMs })),
      workspacesApi(api),
    );
  }

  // The list

  /**
   * The chats that both servers know, latest first, and those that people don't see among them. For a server that can't be
   * asked, `known` stands in, and `missed` hears why.
   */
  async sessions(
    limit = 50,
    known: SessionRow[] = [],
    missed?: (failure: unknown) => void,
  ): Promise<SessionRow[]> {
    const [instance, control] = await Promise.allSettled([
      this.instanceSessions(limit),
      this.controlSessions(limit),
    ]);
    const failures = [instance, control].flatMap((list) => (list.status === 'rejected' ? [list.reason] : []));
    if (failures.length === 2) throw failures[0];
    if (failures.length === 1) missed?.(failures[0]);
    return mergeSessionSources(
      instance.status === 'fulfilled' ? instance.value : known,
      control.status === 'fulfilled' ? control.value : known,
      this.backgroundIds,
    );
  }

  async instanceSessions(limit = 50): Promise<SessionRow[]> {
    const answer = await this.edge(`/u/api/sessions?limit=${limit}`);
    const { sessions, items, data } = recordOf(answer);
    const list = [answer, sessions, items, data].find(Array.isArray);
    return readRows(list, (row) => (hasId(row) ? (row as SessionRow) : null));
  }

  async controlSessions(limit = 50, deviceId?: string, workspaceId?: string): Promise<SessionRow[]> {
    const asked = Math.min(CONTROL_MAX, Math.max(1, limit));
    const device = deviceId ? path`&device=${deviceId}` : '';
    const workspace = workspaceId ? path`&workspace=${workspaceId}` : '';
    const answer = recordOf(await this.api(`/v1/sessions?limit=${asked}${device}${workspace}`));
    // A part of the list doesn't tell of all of them.
    if (!deviceId && !workspaceId) {
      this.backgroundIds = new Set(listOf(answer.background).filter((id) => typeof id === 'string'));
    }
    return readRows(answer.sessions, (row) => (hasId(row) ? fromControlRow(row as JsonRecord) : null));
  }

  async searchSessions(query: string, limit = 20): Promise<SessionSearchHit[]> {
    const answer = await this.edge(path`/u/api/sessions/search?q=${query}&limit=${limit}`);
    return searchHits(recordOf(answer).results);
  }

  async archivedSessions(): Promise<SessionRow[]> {
    const answer = await this.edge(`${KNOW}/sessions/archived`);
    return listIn<SessionRow>(answer, 'sessions').filter(hasId).map(cleanSession);
  }

  // One chat

  async session(id: string): Promise<SessionRow> {
    return unwrapSession(await this.edge(path`/u/api/sessions/${id}`));
  }

  /** One chat with all that the list tells of it. Where it belongs, only the account service's list can say. */
  async listedSession(id: string): Promise<SessionRow | undefined> {
    const [row, known] = await Promise.all([
      this.session(id),
      this.controlSessions(CONTROL_MAX).catch(() => []),
    ]);
    const about = known.filter((one) => one.id === id);
    return mergeSessionSources([row], about, this.backgroundIds)[0];
  }

  async createSession(title?: string): Promise<SessionRow> {
    return unwrapSession(await this.edge('/u/api/sessions', post(title ? { title } : {})));
  }

  /** `keepalive` lets the call outlive the page. */
  deleteSession(id: string, { keepalive }: { keepalive?: boolean } = {}): Promise<unknown> {
    return this.edge(path`/u/api/sessions/${id}`, { ...del(), ...(keepalive && { keepalive }) });
  }

  pinSession(id: string, pinned: boolean): Promise<SessionRow> {
    return this.patchSession(id, { pinned });
  }

  archiveSession(id: string, archived: boolean): Promise<SessionRow> {
    return this.patchSession(id, { archived });
  }

  renameSession(id: string, title: string): Promise<SessionRow> {
    return this.patchSession(id, { title });
  }

  /** Sets where the chat's runs execute. */
  setSessionOrigin(id: string, origin: SessionOrigin): Promise<unknown> {
    return this.edge(KNOW + path`/sessions/${id}/meta`, put({ origin }));
  }

  /** Lets a new chat take over what the account service knows of another. */
  inheritSession(id: string, from: string): Promise<unknown> {
    return this.api(path`/v1/sessions/${id}/inherit`, put({ from }));
  }

  /** Takes the chat back to that message, to be written anew. */
  rewindSession(id: string, messageId: string): Promise<unknown> {
    return this.edge(KNOW + path`/sessions/${id}/rewind`, post({ message_id: messageId }));
  }

  /** Begins a new chat at that message, whose text comes back for the composer. */
  async branchSession(
    id: string,
    messageId: string,
    options: string | { title?: string; through?: boolean } = {},
  ): Promise<{ session: SessionRow; text: string }> {
    const { title, through } = typeof options === 'string' ? { title: options } : options;
    const body = { message_id: messageId, ...(title && { title }), ...(through && { through }) };
    const answer = await this.edge(KNOW + path`/sessions/${id}/branch`, post(body));
    const { text } = recordOf(answer);
    return { session: unwrapSession(answer), text: typeof text === 'string' ? text : '' };
  }

  // Messages and history

  async messagesPage(
    id: string,
    { limit, offset, ...arrival }: { limit?: number; offset?: number } & Arrival = {},
  ): Promise<MessagesPage> {
    const latest = limit ? `&limit=${limit}&order=latest` : '';
    const from = offset ? `&offset=${offset}` : '';
    const query = `?inline_images=false&include_compacted=true${latest}${from}`;
    const answer = await this.edge(path`/u/api/sessions/${id}/messages` + query, arrival);
    const { data, messages, items, session_id, pagination } = recordOf(answer);
    const list = [answer, data, messages, items].find(Array.isArray);
    const rows = readRows(list, (row) => (isText(recordOf(row).role) ? (row as MessageRow) : null));
    const redirected = typeof session_id === 'string' && session_id !== id;
    if (redirected && (await this.isHelperSession(session_id, rows))) {
      const message = "This chat's history could not be loaded right now. Try again in a moment.";
      throw new OstrelApiError(409, HISTORY_REDIRECTED, message);
    }
    return { rows, more: hasMore(listOf(list).length, recordOf(pagination), offset) };
  }

  async messages(id: string): Promise<MessageRow[]> {
    return (await this.messagesPage(id)).rows;
  }

  /** Whether the chat is one that the assistant holds with a helper. */
  async isHelperSession(id: string, rows: MessageRow[]): Promise<boolean> {
    const prompt = rows.find(({ role }) => role === 'user')?.content;
    if (typeof prompt === 'string' && prompt.trimStart().startsWith('RUN CONTEXT (run ')) return true;
    const known = this.helperSources.get(id);
    if (known !== undefined) return known;
    try {
      const isHelper = (await this.session(id)).source === 'subagent';
      if (this.helperSources.size > HELPER_SOURCES_MAX) this.helperSources.clear();
      this.helperSources.set(id, isHelper);
      return isHelper;
    } catch {
      return false;
    }
  }

  /** How the chat's runs ended; nothing when that can't be read. `missed` hears when it can be later. */
  async sessionRuns(id: string, missed?: () => void): Promise<RunOutcome[]> {
    const answer = await this.edge(KNOW + path`/sessions/${id}/runs`).catch((error) => {
      if (transient(error)) missed?.();
    });
    return listIn(answer, 'runs');
  }

  /** With `aloneMs`, the messages wait no longer than that for the rest. */
  async history(
    id: string,
    { limit, changes, approvals, aloneMs, ...arrival }: HistoryOptions = {},
  ): Promise<SessionHistory> {
    let lacksRuns = false;
    const asked = Promise.all([
      this.sessionRuns(id, () => {
        lacksRuns = true;
      }),
      changes ? this.sessionChanges(id) : [],
      approvals ? this.sessionApprovals(id) : undefined,
    ]);
    const { rows: messages, more } = await this.messagesPage(id, { limit, ...arrival });
    const whole = asked.then(([runs, changed, cards]) => ({
      messages,
      runs,
      ...(lacksRuns && { lacksRuns }),
      changes: changed,
      approvals: cards,
      more,
    }));
    if (aloneMs === undefined) return whole;
    const alone = { messages, runs: [], changes: [], more, whole };
    return Promise.race([whole, abortableSleep(aloneMs, undefined, this.clock).then(() => alone)]);
  }

  /** The whole output of a tool call that the history holds only in part. */
  toolOutput({ sessionId, messageId }: { sessionId: string; messageId: string }): Promise<ToolResult> {
    const key = `${sessionId}\0${messageId}`;
    const known = this.toolOutputs.get(key);
    if (known) return known;
    const output = this.edge(KNOW + path`/sessions/${sessionId}/tool-output/${messageId}`).then((answer) =>
      parseToolResult(recordOf(answer).content),
    );
    const [oldest] = this.toolOutputs.keys();
    if (this.toolOutputs.size > TOOL_OUTPUTS_MAX && oldest !== undefined) this.toolOutputs.delete(oldest);
    this.toolOutputs.set(key, output);
    output.catch(() => this.toolOutputs.delete(key));
    return output;
  }

  // Background work of the instance

  async backgroundProcesses(): Promise<BackgroundProcess[]> {
    return (await this.backgroundTasks()).running;
  }

  async backgroundTasks(): Promise<{ running: BackgroundProcess[]; finished: BackgroundProcess[] }> {
    const { processes, finished } = recordOf(await this.edge(`${KNOW}/background`));
    return {
      running: listOf(processes).filter(isProcess),
      finished: listOf(finished).filter(isProcess),
    };
  }

  stopBackgroundProcess(id: string): Promise<unknown> {
    return this.edge(KNOW + path`/background/${id}/stop`, post());
  }

  // What a chat runs on

  /** Without a chat, what new chats get. */
  async sessionModel(id?: string | null): Promise<ModelState> {
    const state = await this.edge<ModelState>(KNOW + (id ? path`/sessions/${id}/model` : '/model'));
    return { ...state, tiers: listOf(recordOf(state).tiers).filter(isPlainRecord) as ModelState['tiers'] };
  }

  /** Null returns the chat to the default. */
  setSessionModel(id: string, tier: ModelTier | null): Promise<ModelState> {
    return this.edge(KNOW + path`/sessions/${id}/model`, put({ tier }));
  }

  /** Doesn't wake a sleeping instance. */
  sessionContext(id: string): Promise<unknown> {
    return this.edge(KNOW + path`/sessions/${id}/context`, { headers: { 'x-ostrel-no-wake': '1' } });
  }

  setSessionCompactionLimit(id: string, tokens: number): Promise<unknown> {
    return this.edge(KNOW + path`/sessions/${id}/context`, put({ compact_at_tokens: tokens }));
  }

  async sessionDevices(id: string): Promise<SessionDevices> {
    return readDevices(await this.edge(KNOW + path`/sessions/${id}/devices`));
  }

  async connectSessionDevice(
    id: string,
    deviceId: string,
    options: { default?: boolean } = {},
  ): Promise<SessionDevices> {
    const body = { default: options.default };
    return readDevices(await this.edge(KNOW + path`/sessions/${id}/devices/${deviceId}`, put(body)));
  }

  async disconnectSessionDevice(id: string, deviceId: string): Promise<SessionDevices> {
    return readDevices(await this.edge(KNOW + path`/sessions/${id}/devices/${deviceId}`, del()));
  }

  private async patchSession(id: string, changes: object): Promise<SessionRow> {
    return unwrapSession(await this.edge(path`/u/api/sessions/${id}`, patch(changes)));
  }
}

/** Some answers carry the chat as their `session`, some are the chat. */
export function unwrapSession(answer: unknown): SessionRow {
  const { session } = recordOf(answer);
  return (isRecord(session) ? session : answer) as SessionRow;
}

const hasId = (row: unknown) => typeof recordOf(row).id === 'string';

type SessionDevice = SessionDevices['devices'][number];

function readDevices(answer: unknown): SessionDevices {
  const { devices, defaultDeviceId } = recordOf(answer);
  return {
    devices: readRows(devices, (row) => (isText(recordOf(row).deviceId) ? (row as SessionDevice) : null)),
    defaultDeviceId: isText(defaultDeviceId) ? defaultDeviceId : null,
  };
}

const isProcess = (value: unknown): value is BackgroundProcess => {
  const { id, command } = recordOf(value);
  return typeof id === 'string' && typeof command === 'string';
};

function hasMore(rows: number, pagination: Record<string, unknown>, askedOffset = 0): boolean {
  const { total, offset, limit } = pagination;
  const start = typeof offset === 'number' ? offset : askedOffset;
  if (typeof total === 'number') return start + rows < total;
  return typeof limit === 'number' && limit > 0 && rows >= limit;
}
