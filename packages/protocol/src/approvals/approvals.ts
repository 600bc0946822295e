// What a run asks the user to approve. Servers send terse requests; `shapeApprovalRequest` turns them into ones that
// a person can read and decide safely.

import { isPlainRecord, type JsonRecord, recordOf, textOf } from '../values/json-record';
import { approvalNeedsHold, withoutCommand } from './approval-hold';
import { approvalSensitivity, type SensitiveKind } from './approval-sensitivity';
import { type ApprovalWhat, approvalWhat } from './approval-what';
import { AUTO_ACTIONS } from './auto-actions';
import { deleteTargets } from './command-line';

export const APPROVAL_AUTO_KEYS = AUTO_ACTIONS;

export type ApprovalChoice = 'once' | 'session' | 'always' | 'deny';

/** A request as servers send it, unchecked: treat a field of the wrong type as if it were missing. */
export interface ApprovalRequest {
  command?: string;
  description?: string;
  choices?: ApprovalChoice[];
  tool_name?: string;
  pattern_key?: string;
  sensitive?: boolean;
  kind?: SensitiveKind;
  auto_key?: string;
  ask_key?: string;
  what?: ApprovalWhat;
  /** Confirm by pressing and holding. */
  hold?: boolean;
  /** On a helper's request: its description without the label that names the helper. */
  swarm?: { raw_description?: string; [field: string]: unknown };
  [field: string]: unknown;
}

/**
 * Returns a copy that says plainly what is asked, how risky it is and which answers are possible. Fields that need no
 * change are left as they came, or missing. What isn't a request at all comes back itself.
 */
export function shapeApprovalRequest(request: JsonRecord): ApprovalRequest {
  if (!isPlainRecord(request)) return request;
  const ask = readAsk(request);
  const shaped = { ...request } as ApprovalRequest;
  if (ask.command !== textOf(request.command)) shaped.command = ask.command;
  if (ask.askKey) shaped.ask_key = ask.askKey;
  if (ask.autoKey) shaped.auto_key = ask.autoKey;
  if (typeof request.sensitive !== 'boolean') {
    Object.assign(shaped, approvalSensitivity({ ...ask, tool: textOf(request.tool_name) }));
  }

  const what = whatOf(request, ask);
  if (what) shaped.what = what;
  else delete shaped.what;

  const description = what?.id === 'deleteAt' ? plainDeletion(ask) : ask.description;
  if (description !== textOf(request.description)) shaped.description = description;

  if (typeof request.hold !== 'boolean') {
    const node = textOf(recordOf(request.swarm).node);
    if (approvalNeedsHold({ ...ask, description, what, node, kind: textOf(shaped.kind) })) shaped.hold = true;
    else delete shaped.hold;
  }

  if (Array.isArray(request.choices)) {
    const isKeyed = ask.autoKey || ask.askKey || PLUGIN_ASK.test(ask.patternKey);
    const refused = new Set<unknown>();
    if (shaped.sensitive || isKeyed || shaped.hold) refused.add('always');
    if (shaped.hold) refused.add('session');
    shaped.choices = request.choices.filter((choice) => !refused.has(choice));
  }
  return shaped;
}

/** Splits off the first line when it is an ask header, such as "[[ruvo-ask:install]]". */
export function parseAskDescription(description = ''): { key: string | null; body: string } {
  const header = /^\[\[ruvo-ask:(\w+)\]\]\r?\n/.exec(description);
  return { key: header?.[1] ?? null, body: description.slice(header?.[0].length ?? 0) };
}

interface Ask {
  command: string;
  description: string;
  patternKey: string;
  /** The automatic action behind the ask. */
  autoKey: string;
  askKey: string;
}

const AUTO_KEYS: ReadonlySet<unknown> = new Set(APPROVAL_AUTO_KEYS);
const PLUGIN_ASK = /^plugin_rule:ruvo_ask:\w+:[\w.]+$/;

function readAsk(request: JsonRecord): Ask {
  const { key, body } = parseAskDescription(textOf(request.description));
  const patternKey = textOf(request.pattern_key);
  const pluginKey = /^plugin_rule:ruvo_ask:(\w+):/.exec(patternKey)?.[1];
  const autoKey = [pluginKey, key].find((candidate) => AUTO_KEYS.has(candidate)) ?? textOf(request.auto_key);
  const { command, description } = realCommand(textOf(request.command), body);
  return {
    command,
    description: autoKey ? withoutAutoNote(description) : description,
    patternKey,
    autoKey,
    askKey: key ?? textOf(request.ask_key),
  };
}

/**
 * When a plugin's rule asks, `command` only names the rule, as in "<rule> (plugin approval rule)". The real command
 * then stands at the end of the description.
 */
function realCommand(command: string, body: string): Pick<Ask, 'command' | 'description'> {
  if (!/^<[\w.]+> \(plugin approval rule\)$/.test(command)) return { command, description: body };
  const description = withoutCommand(body);
  return { command: body.slice(description.length + '\n$ '.length), description };
}

const AUTO_NOTE = 'Not allowed in Auto yet';

function withoutAutoNote(description: string): string {
  const sentence = description.trimEnd().replace(/\.$/, '');
  return sentence.endsWith(AUTO_NOTE) ? sentence.slice(0, -AUTO_NOTE.length).trimEnd() : description;
}

/**
 * For a helper's request, the helper's own description counts: the other begins with a label that names the helper.
 */
function whatOf(request: JsonRecord, ask: Ask): ApprovalWhat | null {
  const ownDescription = recordOf(request.swarm).raw_description;
  if (typeof ownDescription !== 'string') return approvalWhat(ask);
  return approvalWhat(readAsk({ ...request, description: ownDescription }));
}

/**
 * Servers say "delete in root path" about any absolute path. It frightens people, so it stays only where it is true.
 */
function plainDeletion({ description, command }: Ask): string {
  if (description.trim().toLowerCase() !== 'delete in root path') return description;
  const targets = deleteTargets(command);
  if (targets.length === 0 || targets.some((target) => target === '/' || target === '/*')) return description;
  return /(?:^|\s)-[A-Za-z]*[rR]|--recursive\b/.test(command) ? 'recursive delete' : 'delete files';
}
