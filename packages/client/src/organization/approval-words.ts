// How an approval is told: how risky it is, who asks, and what came of it.

import { approvalView } from '@ruvo/protocol/approvals/approval-preview';
import type { WorkApproval, WorkRisk } from '@ruvo/protocol/organization/work-records';
import { formatMoney } from '@ruvo/protocol/payments/money';
import { capitalized } from '@ruvo/protocol/values/capitalized';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { fill } from '@ruvo/protocol/values/fill';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { amountText } from './money-words';

export type WorkTone = 'ok' | 'warn' | 'bad' | 'accent' | 'dim';

export const isMoneyApproval = ({ requiresPasskey, risk }: WorkApproval) =>
  requiresPasskey === true || (risk?.money ?? 0) > 0;

export type Outcome = 'approved' | 'denied';

/** Null while nobody has decided, and when it is too late for that. */
export const outcomeOf = ({ status }: Pick<WorkApproval, 'status'>): Outcome | null =>
  status === 'approved' || status === 'denied' ? status : null;

export function riskLevel(score: number): { label: string; tone: WorkTone } {
  if (score >= 3) return { label: 'High risk', tone: 'bad' };
  if (score === 2) return { label: 'Medium risk', tone: 'warn' };
  return score === 1 ? { label: 'Low risk', tone: 'ok' } : { label: 'No risk', tone: 'dim' };
}

/** The levels from 0 to 3 of each way in which an action can be risky. */
const DIMENSIONS = [
  {
    key: 'reversibility',
    icon: 'arrow-undo',
    labels: ['Read only', 'Changes something', 'Sends or posts', "Can't be undone"],
  },
  { key: 'money', icon: 'cash', labels: ['No money', 'Under $50', 'Under $500', '$500 or more'] },
  {
    key: 'reach',
    icon: 'people',
    labels: ['Just you', 'Your team', 'Whole company', 'Outside the company'],
  },
  {
    key: 'sensitivity',
    icon: 'lock-closed',
    labels: ['Public', 'Internal', 'Confidential', 'Restricted'],
  },
  { key: 'blast', icon: 'layers', labels: ['One item', 'One item', '10+ items', '100+ items'] },
] as const;

const LEVEL_TONES: WorkTone[] = ['dim', 'dim', 'warn', 'bad'];

interface RiskChip {
  key: string;
  label: string;
  tone: WorkTone;
  icon: (typeof DIMENSIONS)[number]['icon'];
}

/** What makes an action risky, the worst first. */
export function riskChips(risk: WorkRisk): RiskChip[] {
  const levels = DIMENSIONS.map((dimension) => ({
    ...dimension,
    level: Math.min(3, Math.max(0, Math.round(risk[dimension.key] ?? 0))),
  }));
  return levels
    .filter(({ key, level }) => level > (key === 'blast' ? 1 : 0))
    .sort((a, b) => b.level - a.level)
    .map(({ key, labels, level, icon }) => ({
      key,
      label: labels[level] ?? '',
      tone: LEVEL_TONES[level] ?? 'dim',
      icon,
    }));
}

const isTeammates = ({ requesterKind }: WorkApproval) => requesterKind === 'agent';

/** Who asks, and for whom. */
export function requesterLine(approval: WorkApproval, userId: string | null, say = fill): string {
  const name = approval.requesterName?.trim() || say('Someone', {});
  if (!isTeammates(approval)) return name;
  const { onBehalfOf, onBehalfOfName } = approval;
  if (onBehalfOf && onBehalfOf === userId) return say('{name} · AI teammate for you', { name });
  return onBehalfOfName
    ? say('{name} · AI teammate for {person}', { name, person: onBehalfOfName })
    : say('{name} · AI teammate', { name });
}

export interface PreviewLine {
  k: string;
  v: string;
}

/** All that an action is given, a line for each thing. */
export const previewRows = (argsPreview: unknown, maxRows = Number.POSITIVE_INFINITY): PreviewLine[] =>
  approvalView({ argsPreview }, maxRows, { whole: true }).rows.map(({ label, value }) => ({
    k: label,
    v: value,
  }));

const SHORT_ROWS = 3;
const SHORT_LENGTH = 60;

/** What a small card has room for. `hidden` counts the lines that it shows only in part, or not at all. */
export function shortPreview(argsPreview: unknown): { rows: PreviewLine[]; hidden: number } {
  const all = previewRows(argsPreview).map(({ k, v }) => ({ k, v: oneLine(v) }));
  const rows = all.slice(0, SHORT_ROWS).map(({ k, v }) => ({ k, v: clipText(v, SHORT_LENGTH) }));
  return { rows, hidden: all.filter(({ v }, index) => v !== rows[index]?.v).length };
}

const sendsSomething = (tool: string) => /send|post|email|mail|message|share/i.test(tool);

/** What happens now that it is decided. */
export function decisionSentence(
  approval: WorkApproval,
  outcome: Outcome,
  say = fill,
  money = formatMoney,
): string {
  const actor = isTeammates(approval) ? approval.requesterName?.trim() || say('Your teammate', {}) : 'Ruvo';
  const sends = sendsSomething(approval.tool);
  if (outcome === 'denied') {
    if (isTeammates(approval)) return say("Denied. {actor} won't do this.", { actor });
    return sends ? say('Denied. Nothing was sent.', {}) : say("Denied. Ruvo won't do this.", {});
  }
  const { target } = approvalView(approval);
  const amount = amountText(approval, money);
  if (amount && target) {
    return say('Approved. {actor} will pay {amount} to {target}.', { actor, amount, target });
  }
  if (sends && target) return say('Approved. {actor} will send it to {target}.', { actor, target });
  return say('Approved. {actor} will go ahead.', { actor });
}

/** "crm.create_deal" reads "Crm: create deal". */
export function toolLabel(tool: string): string {
  const dot = tool.indexOf('.');
  const operation = capitalized(
    tool
      .slice(dot + 1)
      .replace(/[_-]+/g, ' ')
      .trim(),
  );
  if (dot < 0) return operation;
  return `${capitalized(tool.slice(0, dot))}: ${operation.charAt(0).toLowerCase()}${operation.slice(1)}`;
}

/** Those that wait now and weren't there before. Nobody is told of what the first load brings. */
export const newApprovals = (earlier: readonly WorkApproval[] | null, list: readonly WorkApproval[]) =>
  earlier === null
    ? []
    : list.filter(({ id, status }) => status === 'pending' && !earlier.some((known) => known.id === id));
