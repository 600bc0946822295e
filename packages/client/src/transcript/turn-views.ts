// What screens show of turns.

import { fill } from '@ruvo/protocol/values/fill';
import type { ContinueMaterial } from './markers';
import { describeTool } from './tool-descriptions';
import type { ToolStep, Turn, TurnPart, TurnStatus } from './turns';

/** What the assistant is doing right now. */
export function statusLine({ status, approvals, steps, text }: Turn, say = fill): string | null {
  if (status !== 'streaming') return null;
  if (approvals?.some(({ state }) => state === 'pending')) return say('Waiting for you', {});
  const step = steps.findLast((running) => running.status === 'running');
  if (!step) return say(/\S/.test(text) && !text.endsWith('\n\n') ? 'Writing…' : 'Thinking…', {});
  const { running, target } = describeTool(step.name, step.args, step.preview, say);
  const phrase = say(running, {});
  return target ? say('{phrase} {target}', { phrase, target }) : phrase;
}

/**
 * Text and tool calls in reading order. The text may be shorter than the turn's: it is revealed bit by bit.
 */
export function turnParts({ text, steps }: Pick<Turn, 'text' | 'steps'>): TurnPart[] {
  const parts: TurnPart[] = [];
  let calls: ToolStep[] = [];
  let from = 0;
  const closeGroup = () => {
    const [first] = calls;
    if (first) parts.push({ kind: 'tools', key: `g${first.id}`, calls });
    calls = [];
  };
  for (const step of steps) {
    const cut = Math.min(Math.max(step.textOffset ?? 0, from), text.length);
    const between = text.slice(from, cut);
    if (between.trim() !== '') {
      closeGroup();
      parts.push({ kind: 'text', key: `x${from}`, text: between });
      from = cut;
    }
    calls.push(step);
  }
  closeGroup();
  if (from < text.length) parts.push({ kind: 'text', key: `x${from}`, text: text.slice(from) });
  return parts;
}

const WORKED_LIMIT_MS = 6 * 3_600_000;

export function workedMs({ status, startedAt, endedAt }: Turn): number | null {
  if (status === 'streaming' || startedAt === undefined || endedAt === undefined) return null;
  const worked = endedAt - startedAt;
  return worked > 0 && worked < WORKED_LIMIT_MS ? worked : null;
}

/** What a new chat needs to go on where this one stood at that turn. */
export function continueFrom(turns: Turn[], turnId: string): ContinueMaterial | null {
  const at = turns.findIndex(({ id }) => id === turnId);
  const before = at === -1 ? turns : turns.slice(0, at);
  const asks = before.filter(({ role }) => role === 'user').map(({ text }) => text.trim());
  const ask = asks.pop();
  if (!ask) return null;
  const summary =
    before.findLast(({ contextBefore }) => contextBefore?.summary)?.contextBefore?.summary ?? null;
  return { ask, summary, recent: asks.filter(Boolean) };
}

/** The messages that should show their device: those of other devices, or all once there are several. */
export function deviceMarks(turns: Turn[], thisDeviceId: string | null): Set<string> {
  const sent = turns.filter(({ role, fromDevice }) => role === 'user' && fromDevice);
  const several = new Set(sent.map(({ fromDevice }) => fromDevice)).size > 1;
  return new Set(sent.filter(({ fromDevice }) => several || fromDevice !== thisDeviceId).map(({ id }) => id));
}

export const browserCalls = (turns: Turn[], isBrowserTool: (name: string) => boolean): ToolStep[] =>
  turns
    .filter(({ role }) => role === 'assistant')
    .flatMap(({ steps }) => steps.filter(({ name }) => isBrowserTool(name)));

/** Once a turn is over, nothing in its plan may still be shown as in progress. */
export function settlePlan<Item extends { status: string }>(items: Item[], status: TurnStatus): Item[] {
  if (status === 'streaming') return items;
  const settled = status === 'done' ? 'completed' : 'pending';
  return items.map((item) => (item.status === 'in_progress' ? { ...item, status: settled } : item));
}

type OrbFace = 'listening' | 'speaking' | 'thinking' | 'error' | 'done' | 'idle';

export function orbFor(
  turn: Turn | null | undefined,
  { listening, speaking }: { listening?: boolean; speaking?: boolean },
): OrbFace {
  if (listening) return 'listening';
  if (speaking) return 'speaking';
  if (turn?.status === 'streaming') return turn.text ? 'speaking' : 'thinking';
  return turn?.status === 'error' || turn?.status === 'done' ? turn.status : 'idle';
}
