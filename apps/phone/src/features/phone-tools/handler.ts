// Runs the tool calls that the server sends to this phone: finds the verb, asks the phone's owner where it reaches further
// than the phone, and answers in time. It knows no screen and no socket.

import { type Clock, systemClock } from '@ruvo/client/clock';
import {
  isPlainRecord,
  isRecord,
  type JsonRecord,
  recordOf,
  textOf,
} from '@ruvo/protocol/values/json-record';
import type { PhoneApprovalRequest } from '#/state/account/phone-approvals';
import { fitResult } from './fit-result';
import { approvalFor, VERB_BY_TOOL } from './verbs';

/** The error codes of JSON-RPC. A tool that fails isn't one: that is a result. */
export const ONP_ERRORS = {
  parse: -32700,
  invalid: -32600,
  method: -32601,
  params: -32602,
  internal: -32603,
} as const;

type PhoneToolResult =
  | { call_id: string; ok: true; result: unknown; truncated: boolean }
  | { call_id: string; ok: false; error: string; truncated: false };

/** Throws once the call has ended. A verb asks after each wait, right before it changes or opens anything. */
export type Proceed = () => void;

export type RunVerb = (args: JsonRecord, proceed: Proceed) => Promise<unknown>;

interface PhoneAuditEntry {
  tool: string;
  tier: string;
  ok: boolean;
  /** Absent for what nobody is asked about. */
  approved?: boolean;
  error?: string;
  ms: number;
}

export interface OnpHandlerOptions {
  platform: string;
  verbs: ReadonlyMap<string, RunVerb>;
  send: (message: object) => unknown;
  approve: (request: PhoneApprovalRequest) => Promise<boolean>;
  audit?: (entry: PhoneAuditEntry) => void;
  clock?: Clock;
  approvalTimeoutMs?: number;
  /** In characters. */
  maxResultBytes?: number;
}

const RUN_LIMIT_MS = 30_000;
const NEVER = new AbortController().signal;

interface Call {
  id: string;
  tool: string;
  args: JsonRecord;
  limitMs: number;
  account: AbortSignal;
}

export function createOnpHandler({
  platform,
  verbs,
  send,
  approve,
  audit,
  clock = systemClock,
  approvalTimeoutMs = 60_000,
  maxResultBytes = 65_536,
}: OnpHandlerOptions) {
  /** Ends a running verb, saying why. */
  const running = new Map<string, (why: string) => void>();
  /** A call that is sent again is the same call: the event must not be created twice. */
  const open = new Map<string, Promise<PhoneToolResult>>();

  /** Settles when a call has been answered. When `account` ends, its calls end unanswered. */
  async function handle(message: unknown, account = NEVER): Promise<void> {
    if (account.aborted || !isPlainRecord(message) || message.jsonrpc !== '2.0') return;
    const { id, method } = message;
    const respond = (answer: object) => {
      if (id !== undefined && id !== null) send({ jsonrpc: '2.0', id, ...answer });
    };
    if (method === 'tool.invoke') {
      const result = await resultOf(callIn(message, account));
      if (account.aborted) return;
      send({ jsonrpc: '2.0', method: 'tool.result', params: result });
      respond({ result });
    } else if (method === 'tool.cancel') {
      running.get(textOf(recordOf(message.params).call_id))?.('cancelled');
    } else if (method === 'node.ping') {
      respond({ result: { ok: true } });
    } else if (typeof method === 'string') {
      respond({ error: { code: ONP_ERRORS.method, message: `Method not found: ${method}` } });
    }
  }

  function resultOf(call: Call): Promise<PhoneToolResult> {
    const before = open.get(call.id);
    if (before) return before;
    const result = run(call);
    if (call.id) open.set(call.id, result);
    return result.finally(() => open.delete(call.id));
  }

  async function run(call: Call): Promise<PhoneToolResult> {
    const startedAt = clock.elapsed();
    const { id: call_id, tool } = call;
    let approved: boolean | undefined;
    const report = (ending: { ok: boolean; error?: string }) =>
      audit?.({
        tool,
        tier: VERB_BY_TOOL.get(tool)?.tier ?? 'read',
        ...(approved !== undefined && { approved }),
        ...ending,
        ms: clock.elapsed() - startedAt,
      });
    try {
      const { verb, runVerb, consent } = find(call);
      if (consent !== 'none') {
        approved = await isApproved({
          callId: call_id,
          tool,
          tier: verb.tier,
          summary: verb.summary,
          preview: verb.preview?.(call.args) ?? verb.summary,
          args: call.args,
          biometric: consent === 'hold+biometric',
          deadline: clock.now() + approvalTimeoutMs,
        });
        if (!approved) throw new Error('declined: the user did not approve on the phone');
      }
      const { result, truncated } = fitResult(await inTime(call, runVerb), maxResultBytes);
      report({ ok: true });
      return { call_id, ok: true, result, truncated };
    } catch (failure) {
      const error = failure instanceof Error ? failure.message : String(failure);
      report({ ok: false, error });
      return { call_id, ok: false, error, truncated: false };
    }
  }

  function find({ id, tool }: Call) {
    if (!id || !tool) throw new Error('invalid: call_id and tool are required');
    const verb = VERB_BY_TOOL.get(tool);
    if (!verb) throw new Error(`unknown_tool: ${tool}`);
    if (!verb.platforms.includes(platform)) throw new Error(`unsupported_on_${platform}: ${tool}`);
    const consent = approvalFor(verb.tier);
    if (consent === 'refuse') throw new Error(`forbidden: ${tool} is never allowed from the agent`);
    const runVerb = verbs.get(tool);
    if (!runVerb) throw new Error(`not_implemented: ${tool}`);
    return { verb, runVerb, consent };
  }

  // While a dialog of the phone covers the app, its timers stand still: an answer may come before a timer that was due long
  // ago. So the clock has the last word.
  const isApproved = (request: PhoneApprovalRequest) =>
    new Promise<boolean>((settle) => {
      const end = clock.elapsed() + approvalTimeoutMs;
      const cancel = clock.after(approvalTimeoutMs, () => settle(false));
      approve(request)
        .then(
          (allowed) => settle(allowed === true && clock.elapsed() < end),
          () => settle(false),
        )
        .finally(cancel);
    });

  function inTime({ id, args, limitMs, account }: Call, runVerb: RunVerb): Promise<unknown> {
    let ended: Error | undefined;
    let tidy = () => {};
    return new Promise((resolve, reject) => {
      const stop = (why: string) => {
        ended ??= new Error(why);
        reject(ended);
      };
      const end = () => stop('cancelled');
      if (account.aborted) return end();
      running.set(id, stop);
      const due = clock.elapsed() + limitMs;
      const proceed = () => {
        if (clock.elapsed() >= due) stop('timeout');
        if (ended) throw ended;
      };
      const cancel = clock.after(limitMs, () => stop('timeout'));
      account.addEventListener('abort', end);
      tidy = () => {
        cancel();
        account.removeEventListener('abort', end);
        running.delete(id);
      };
      runVerb(args, proceed).then(resolve, reject);
    }).finally(() => tidy());
  }

  return { handle, inflightCount: () => running.size };
}

function callIn({ id, params }: JsonRecord, account: AbortSignal): Call {
  const { call_id, tool, args, timeout_s: limit } = recordOf(params);
  return {
    id: typeof call_id === 'string' ? call_id : String(id ?? ''),
    tool: textOf(tool),
    args: isRecord(args) ? args : {},
    limitMs: typeof limit === 'number' && limit > 0 ? limit * 1000 : RUN_LIMIT_MS,
    account,
  };
}
