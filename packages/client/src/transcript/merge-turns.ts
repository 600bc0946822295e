// A reload brings the server's turns. What is on the screen keeps its identity, or the thread would jump, and
// lose what people had opened; and it keeps what only this phone saw.

import { isOpen } from './approval-answers';
import { pairCalls } from './pair-calls';
import { sameOr } from './same-or';
import { CLOCK_SLACK_MS } from './tool-calls';
import type { ToolStep, Turn, TurnAttachment } from './turns';

/**
 * The reloaded turns under the ids of those on the screen, and the very same objects where nothing is new.
 * `ended` is the turn of a run that this phone followed to its end.
 */
export function mergeTurns(shown: Turn[], reloaded: Turn[], ended?: Turn | null): Turn[] {
  const turns = carryApprovals(shown, keepOutcome(reloaded, ended));
  const known = knownTurns(shown, turns);
  const merged = turns.map((turn, index) => {
    const before = known[index];
    return before ? sameOr(before, mergeTurn(before, turn)) : turn;
  });
  const same = merged.length === shown.length && merged.every((turn, index) => turn === shown[index]);
  return same ? shown : merged;
}

/**
 * For each reloaded turn the one that shows it now: by the server's id, else by what it says and where it
 * stands.
 */
function knownTurns(shown: Turn[], turns: Turn[]): (Turn | undefined)[] {
  const byId = new Map(
    shown.flatMap(({ id, storedId = id }, at) => [[id, at] as const, [storedId, at] as const]),
  );
  const taken = new Set(turns.map(({ id }) => byId.get(id)));
  let from = 0;
  return turns.map((turn) => {
    let at = byId.get(turn.id);
    for (let next = from; at === undefined && next < shown.length && !taken.has(next); next++) {
      const candidate = shown[next];
      if (candidate && isSameTurn(candidate, turn)) at = next;
      // An answer stands behind its own message.
      else if (turn.role === 'assistant' && candidate?.role === 'user') break;
    }
    if (at === undefined || at < from) return undefined;
    from = at + 1;
    return shown[at];
  });
}

function isSameTurn(a: Turn, b: Turn): boolean {
  if (a.role !== b.role || a.role === 'assistant') return a.role === b.role;
  const files = (turn: Turn) => (turn.attachments ?? []).map(({ id }) => id).join();
  return a.text.trim() === b.text.trim() && files(a) === files(b);
}

/** The server's turn, with what only the screen knows: its ids, its own clock, local pictures. */
function mergeTurn(known: Turn, stored: Turn): Turn {
  const sameEnd = stored.status === known.status && stored.notice === known.notice;
  const turn = sameEnd ? withEndSeen(stored, known) : stored;
  const { startedAt = turn.startedAt, endedAt = turn.endedAt, thinking, attachments } = known;
  return {
    ...turn,
    id: known.id,
    startedAt,
    endedAt,
    thinking: turn.thinking ?? thinking,
    attachments: turn.attachments?.map((file) => withLocalPart(file, attachments)),
    steps: mergeSteps(known.steps, turn.steps),
  };
}

/**
 * Adds what the server doesn't tell of a run that was cut off: why, the message that the model was writing, and
 * the calls that had only begun.
 */
function withEndSeen(turn: Turn, seen: Turn): Turn {
  if (seen.status !== 'stopped' && seen.status !== 'error') return turn;
  const { error = turn.error, errorCode = turn.errorCode, stopCause = turn.stopCause } = seen;
  const longer = (text = '', all = '') => (all.startsWith(text) ? all : text);
  const known = pairCalls(seen.steps, turn.steps);
  const cut = seen.steps.filter((step, index) => !known[index] && (step.stopped || step.status === 'failed'));
  return {
    ...turn,
    error,
    errorCode,
    stopCause,
    thinking: longer(turn.thinking, seen.thinking) || undefined,
    text: longer(turn.text, seen.text),
    steps: [...turn.steps, ...cut],
  };
}

const withLocalPart = (file: TurnAttachment, known: TurnAttachment[] = []): TurnAttachment => ({
  ...known.find(({ id }) => id === file.id),
  ...file,
});

function mergeSteps(known: ToolStep[], steps: ToolStep[]): ToolStep[] {
  const partners = pairCalls(steps, known);
  return steps.map((step, index) => {
    const before = partners[index];
    if (!before) return step;
    const { id, preview, error, startedAt = step.startedAt } = before;
    const failed = step.status === 'failed' && error !== undefined;
    return sameOr(before, {
      ...step,
      id,
      preview: preview ?? step.preview,
      startedAt,
      endedAt: before.endedAt ?? step.endedAt,
      ...(failed && { error }),
    });
  });
}

/**
 * Puts the approvals that were answered on the screen onto the reloaded turns: the server's rows hold none.
 */
export function carryApprovals(shown: Turn[], reloaded: Turn[]): Turn[] {
  const known = shown.filter(({ role, status }) => role === 'assistant' && status !== 'streaming');
  const answers = reloaded.filter(({ role }) => role === 'assistant');
  if (known.length !== answers.length || !known.some(({ approvals }) => approvals?.length)) return reloaded;
  const carried = new Map<Turn, Turn>();
  answers.forEach((turn, index) => {
    const approvals = known[index]?.approvals?.filter((approval) => !isOpen(approval));
    if (!turn.approvals?.length && approvals?.length) carried.set(turn, { ...turn, approvals });
  });
  return carried.size > 0 ? reloaded.map((turn) => carried.get(turn) ?? turn) : reloaded;
}

/** Keeps a stop or failure that this phone saw and that the server's rows don't show yet. */
export function keepOutcome(turns: Turn[], ended?: Turn | null): Turn[] {
  const last = turns.at(-1);
  if (!last || (ended?.status !== 'stopped' && ended?.status !== 'error')) return turns;
  // The chat has gone on since, on another device.
  const { sentAt, startedAt: lastAt = sentAt } = last;
  if (lastAt && ended.endedAt && lastAt > ended.endedAt + CLOCK_SLACK_MS) return turns;
  if (last.role === 'user') return [...turns, ended];
  if (last.notice && last.notice !== ended.notice) return turns;
  const { status, notice = last.notice, endedAt = last.endedAt } = ended;
  return [...turns.slice(0, -1), withEndSeen({ ...last, status, notice, endedAt }, ended)];
}
