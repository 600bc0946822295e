// Decides for one tool call of an assistant whether it runs at once, needs a person's approval, is only proposed or
// is refused.

import { isRecord, type JsonRecord, recordOf } from '../values/json-record';
import { plainDigits } from '../values/plain-digits';
import type { ReviewMode } from './review-modes';
import {
  RISK_TABLE,
  type RiskAction,
  type RiskReach,
  type StageEffect,
  type ToolEntry,
  type ToolRule,
} from './tool-risk-table';

export interface ToolProfile {
  tool: string;
  action: RiskAction;
  reach: RiskReach;
  readOnly: boolean;
  egress: boolean;
  shadowSafe: boolean;
  recipients: string[];
  /** Whether the risk table lists the tool. */
  known: boolean;
}

/** Each from 0 to 3. */
export interface RiskScore {
  reversibility: number;
  money: number;
  reach: number;
  sensitivity: number;
  blast: number;
  score: number;
}

/** What the caller knows about the run. */
export interface RiskContext {
  /** The run has read content from outside the organization. */
  tainted?: boolean;
  orgDomains?: readonly string[];
  classification?: string;
  policy?: { deny?: readonly string[]; approve?: readonly string[]; mode?: string };
  stage?: string;
  userMode?: string;
  /** A safety rule that always applies has refused the call. */
  floorDenied?: boolean;
}

export interface RiskDecision {
  decision: 'allow' | 'approve' | 'propose' | 'deny';
  reason: string;
  risk: RiskScore;
  profile: ToolProfile;
}

interface ToolCall {
  tool: string;
  args?: unknown;
  ctx?: RiskContext;
}

const CONFIDENTIAL = RISK_TABLE.classifications.confidential;
const EXTERNAL = RISK_TABLE.reach.external;
const SENT = RISK_TABLE.actions.send;

/** The arguments whose elements are the records that a call affects. */
const RECORD_LISTS = [
  'to',
  'cc',
  'bcc',
  'recipients',
  'ids',
  'records',
  'users',
  'channels',
  'targets',
  'documents',
];

export function decide({ tool, args, ctx = {} }: ToolCall): RiskDecision {
  const profile = classifyTool(tool, args);
  const risk = scoreRisk(tool, args, ctx, profile);
  return { ...judge(profile, risk, ctx), risk, profile };
}

/** The first check that applies decides. All refusals come before the approvals. */
function judge(
  { tool, readOnly, shadowSafe }: ToolProfile,
  risk: RiskScore,
  { floorDenied, policy = {}, stage = '', tainted, userMode }: RiskContext,
): Pick<RiskDecision, 'decision' | 'reason'> {
  const effect: StageEffect | undefined = lookUp(RISK_TABLE.stages, stage);
  const isListed = (patterns: readonly string[] = []) => patterns.some((pattern) => globMatch(pattern, tool));

  if (floorDenied) {
    return { decision: 'deny', reason: 'Blocked by a safety rule that always applies.' };
  }
  if (isListed(policy.deny)) {
    return { decision: 'deny', reason: `Your organization's policy does not allow ${tool}.` };
  }
  if (effect === 'deny') {
    return { decision: 'deny', reason: `This teammate is ${stage} and cannot act.` };
  }
  if (effect === 'propose' && !readOnly && !shadowSafe) {
    return {
      decision: 'propose',
      reason: 'This teammate is in shadow mode: actions are proposed, not executed.',
    };
  }
  if (tainted && (risk.reversibility >= SENT || risk.reach === EXTERNAL)) {
    return {
      decision: 'approve',
      reason: 'This run read content from outside the organization, so this action needs approval.',
    };
  }
  if (risk.sensitivity >= CONFIDENTIAL && risk.reach === EXTERNAL) {
    return {
      decision: 'approve',
      reason: 'Confidential information would leave the organization, so this action needs approval.',
    };
  }
  if (isListed(policy.approve)) {
    return { decision: 'approve', reason: `Your organization requires approval for ${tool}.` };
  }
  if (effect === 'supervised' && !shadowSafe && risk.score >= RISK_TABLE.supervisedThreshold) {
    return { decision: 'approve', reason: 'This teammate is supervised: actions need approval.' };
  }
  const mode = effectiveMode(userMode, policy.mode);
  if (risk.score >= RISK_TABLE.modeThresholds[mode]) {
    return { decision: 'approve', reason: `Risk ${risk.score} needs approval in ${mode} mode.` };
  }
  return { decision: 'allow', reason: 'Within policy.' };
}

export function classifyTool(tool: string, args: unknown): ToolProfile {
  const entry = lookUp(RISK_TABLE.tools, tool);
  const { egress = false, shadowSafe = false, recipients, rules, ...own } = entry ?? RISK_TABLE.default;
  const given = recordOf(args);
  const { action, reach } = rules?.find((rule) => applies(rule, given)) ?? own;
  const readOnly = action === 'read';
  return {
    tool,
    action,
    reach,
    readOnly,
    egress,
    shadowSafe,
    recipients: recipients && !readOnly ? findRecipients(given) : [],
    known: entry !== undefined,
  };
}

const applies = ({ when }: ToolRule, args: JsonRecord) =>
  Object.entries(when).every(([name, expected]) => meets(lookUp(args, name), expected));

function meets(value: unknown, expected: readonly string[] | string): boolean {
  if (typeof expected === 'string') return typeof value === 'string' && searchFor(expected).test(value);
  if (value === undefined || value === null) return expected.includes('*missing');
  if (typeof value === 'object') return false;
  const text = String(value).toLowerCase();
  return text !== '*missing' && expected.some((entry) => entry.toLowerCase() === text);
}

/**
 * A search for "\w+Delete" finds something exactly when one for "\wDelete" does. The shorter one reads a long
 * argument once, the other once for each of its characters.
 */
const searchFor = (pattern: string) => new RegExp(pattern.replace(/(^|\|)\\w\+/g, '$1\\w'), 'i');

export function scoreRisk(
  tool: string,
  args: unknown,
  ctx: RiskContext = {},
  profile = classifyTool(tool, args),
): RiskScore {
  const given = recordOf(args);
  const level = RISK_TABLE.actions[profile.action];
  const risk = {
    reversibility: profile.egress && ctx.tainted ? Math.max(level, SENT) : level,
    money: levelOf(
      amountMinor(lookUp(RISK_TABLE.tools, tool) ?? RISK_TABLE.default, given),
      RISK_TABLE.moneyMinorBreaks,
    ),
    reach: reachOf(profile, ctx.orgDomains),
    sensitivity: maxClassification(given, ctx.classification),
    blast: levelOf(recordsAffected(profile, given), RISK_TABLE.blastBreaks),
  };
  const weighted = (dimension: keyof typeof risk) => RISK_TABLE.weights[dimension] * risk[dimension];
  const effect = Math.max(weighted('reversibility'), weighted('reach'), weighted('money'));
  // What a call reads or drafts may be secret or plentiful: as long as it moves nothing, that is no risk.
  const moves = risk.reversibility >= 1 || risk.reach >= 1 || risk.money >= 1;
  const raw = moves ? Math.max(effect, weighted('sensitivity'), weighted('blast')) : effect;
  return { ...risk, score: Math.min(3, Math.max(0, Math.floor(raw + 0.5))) };
}

function reachOf({ reach, recipients }: ToolProfile, orgDomains?: readonly string[]): number {
  if (recipients.length === 0) return RISK_TABLE.reach[reach];
  const staysInside = recipients.every((address) => inOrg(address, orgDomains));
  return staysInside ? RISK_TABLE.reach.company : EXTERNAL;
}

function recordsAffected({ readOnly, recipients }: ToolProfile, args: JsonRecord): number {
  if (readOnly) return 0;
  const lists = RECORD_LISTS.map((name) => lookUp(args, name)).filter((value) => Array.isArray(value));
  return Math.max(1, recipients.length, ...lists.map((list) => list.length));
}

/** The level of a value: how many of the ascending breaks it reaches. */
const levelOf = (value: number, breaks: readonly number[]) => breaks.filter((least) => value >= least).length;

function amountMinor({ amountArg, amountMinorArg }: ToolEntry, args: JsonRecord): number {
  const minor = amountMinorArg && lookUp(args, amountMinorArg);
  if (typeof minor === 'number') return Math.max(0, minor);
  const major = amountArg && lookUp(args, amountArg);
  if (typeof major === 'number') return toMinor(major);
  if (typeof major !== 'string' || major.trim() === '') return 0;
  const amount = parseAmountText(major);
  // An amount that can't be read counts as the highest.
  return amount === null ? Number.MAX_SAFE_INTEGER : toMinor(amount);
}

const toMinor = (major: number) => (Number.isFinite(major) && major > 0 ? Math.floor(major * 100 + 0.5) : 0);

/** The largest amount in the text, whichever way its decimals and groups are marked; null when it has no digit. */
export function parseAmountText(text: string): number | null {
  const runs = plainDigits(text)
    .replace(/[\s']/g, '')
    .match(/\d[\d.,]*/g);
  if (!runs) return null;
  return runs
    .map(readAmount)
    .filter(Number.isFinite)
    .reduce((a, b) => Math.max(a, b), 0);
}

function readAmount(run: string): number {
  const point = decimalPoint(run);
  const plain = (part: string) => part.replace(/[.,]/g, '');
  return Number(point < 0 ? plain(run) : `${plain(run.slice(0, point))}.${run.slice(point + 1)}`);
}

/** Where the decimals begin, or -1: a single mark before exactly three digits groups thousands, as in "1.500". */
function decimalPoint(run: string): number {
  const last = Math.max(run.lastIndexOf('.'), run.lastIndexOf(','));
  if (last < 0 || (run.includes('.') && run.includes(','))) return last;
  const isRepeated = run.indexOf(run.charAt(last)) < last;
  const groupsThousands = run.length - last - 1 === 3 && run.slice(0, last) !== '0';
  return isRepeated || groupsThousands ? -1 : last;
}

/** The highest classification that the run or any part of the arguments carries. */
function maxClassification(args: JsonRecord, ofRun = ''): number {
  let highest = lookUp(RISK_TABLE.classifications, ofRun) ?? 0;
  for (const { name, value, isListed } of valuesIn(args)) {
    if (name !== 'classification' || typeof value !== 'string' || isListed) continue;
    highest = Math.max(highest, lookUp(RISK_TABLE.classifications, value.toLowerCase()) ?? 0);
  }
  return highest;
}

/** The distinct e-mail addresses anywhere in the arguments, those in an encoded message ("raw") among them. */
export function findRecipients(args: unknown): string[] {
  const addresses = new Set<string>();
  for (const { name, value } of valuesIn(recordOf(args))) {
    if (typeof value !== 'string') continue;
    for (const text of name === 'raw' ? [value, decoded(value)] : [value]) {
      for (const address of addressesIn(text)) addresses.add(address);
    }
  }
  return [...addresses].sort();
}

function* addressesIn(text: string) {
  // The part from "@" on is optional, so that a long run without it is matched and skipped as a whole instead of
  // being tried again from each of its characters.
  const runs = /[\w.%+-]+(@(?:[a-z\d-]+\.)+[a-z]{2,})?/gi;
  for (const [run, domain] of text.matchAll(runs)) {
    if (domain) yield run.toLowerCase();
  }
}

/** Decodes base64url into one character for each byte. Empty when the text is no base64url. */
function decoded(text: string): string {
  const data = /^([\w+/-]+)=*$/.exec(text)?.[1] ?? '';
  if (data.length % 4 === 1) return '';
  return atob(data.replaceAll('-', '+').replaceAll('_', '/'));
}

interface NestedValue {
  /** The name that the value stands under; elements of a list go by the list's. */
  name: string;
  value: unknown;
  isListed: boolean;
}

/** Every value inside the arguments at any depth. It keeps its own stack: arguments may be nested without end. */
function* valuesIn(args: JsonRecord): Generator<NestedValue> {
  const open: NestedValue[] = [{ name: '', value: args, isListed: false }];
  for (let next = open.pop(); next; next = open.pop()) {
    yield next;
    const { name, value } = next;
    if (Array.isArray(value)) {
      for (const element of value) open.push({ name, value: element, isListed: true });
    } else if (isRecord(value)) {
      for (const [key, member] of Object.entries(value))
        open.push({ name: key, value: member, isListed: false });
    }
  }
}

/** Whether the address belongs to one of the domains or to a subdomain of one. */
export function inOrg(address: string, domains: readonly string[] = []): boolean {
  const host = address.slice(address.lastIndexOf('@') + 1).toLowerCase();
  return domains.some((domain) => {
    const own = domain.toLowerCase().replace(/^\.+/, '');
    return own !== '' && (host === own || host.endsWith(`.${own}`));
  });
}

/** "*" stands for any run of characters. */
export function globMatch(pattern: string, name: string): boolean {
  const [start = '', ...parts] = pattern.split('*');
  const end = parts.pop();
  if (end === undefined) return name === start;
  if (!name.startsWith(start)) return false;
  let at = start.length;
  for (const part of parts) {
    const found = name.indexOf(part, at);
    if (found < 0) return false;
    at = found + part.length;
  }
  return name.length - end.length >= at && name.endsWith(end);
}

/** The stricter of the two modes; one that nobody knows doesn't count. */
export const effectiveMode = (userMode?: string, policyMode?: string): ReviewMode =>
  RISK_TABLE.modeStrictness.find((mode) => mode === userMode || mode === policyMode) ?? 'smart';

/** Reads a table by a name from outside, which may be "constructor". */
const lookUp = <T>(table: Readonly<Record<string, T>>, name: string): T | undefined =>
  Object.hasOwn(table, name) ? table[name] : undefined;
