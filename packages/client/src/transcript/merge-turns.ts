// After a reload the server's turns take the place of those on the screen. They take over the ids that the screen
// knows, or the thread would jump and close what people had opened, and whatever only this phone has seen.

import { isOpen, joinSettled } from './approval-answers';
import { newId } from './new-id';
import { pairCalls } from './pair-calls';
import { sameOr } from './same-or';
import type { ToolStep, Turn, TurnAttachment } from './turns';
import { isElsewhere, isSameMessage } from './user-message';

/**
 * The reloaded turns under the ids of those on the screen, and the very same objects where nothing is new.
 * `ended` is the turn of a run that this phone followed to its end.
 */
export function mergeTurns(shown: Turn[], reloaded: Turn[], ended?: Turn | null): Turn[] {
  const turns = carryApprovals(shown, keepOutcome(shown, reloaded, ended));
  const known = knownTurns(shown, turns);
  const merged = turns.map((turn, index) => {
    const before = known[index];
    return before ? sameOr(before, mergeTurn(before, turn)) : turn;
  });
  const same = merged.length === shown.length && merged.every((turn, index) => turn === shown[index]);
  return same ? shown : merged;
}

/**
 * For each reloaded turn the one that shows it now: the turn with the server's id, else the next one that looks the
 * same. Both lists are in the same order, so the search never goes back.
 */
export function knownTurns(shown: Turn[], turns: Turn[]): (Turn | undefined)[] {
  const places = new Map<string, number>();
  for (const [place, { id, storedId = id }] of shown.entries()) places.set(id, place).set(storedId, place);
  const placesWithId = new Set(turns.map(({ id }) => places.get(id)));

  const nextSame = (turn: Turn, from: number, next?: Turn) => {
    for (let place = from; place < shown.length && !placesWithId.has(place); place++) {
      const candidate = shown[place];
      if (candidate && isSameTurn(candidate, turn))
        return isPartOf(next, candidate, turn) ? undefined : place;
      // An answer never stands behind a later message of the user.
      if (turn.role === 'assistant' && candidate?.role === 'user') return undefined;
    }
    return undefined;
  };

  let from = 0;
  let isNew = false;
  return turns.map((turn, index) => {
    // What answers the message before it on the screen is no answer to a new one.
    const isOther = isNew && turn.role === 'assistant' && shown[from - 1]?.role === 'user';
    const place = places.get(turn.id) ?? (isOther ? undefined : nextSame(turn, from, turns[index + 1]));
    isNew = place === undefined || place < from;
    if (place === undefined || place < from) return undefined;
    from = place + 1;
    return shown[place];
  });
}

function isSameTurn(a: Turn, b: Turn): boolean {
  if (a.role !== b.role) return false;
  // An answer is known by its place alone: its text may have grown.
  if (a.role === 'assistant') return true;
  if (a.storedId && b.storedId) return a.storedId === b.storedId;
  return isSameMessage(a, b) && !isElsewhere(a.fromDevice, b.fromDevice);
}

/** Whether what is shown are the words of the next answer, and not of this one. */
function isPartOf(next: Turn | undefined, shown: Turn, turn: Turn): boolean {
  if (next?.role !== 'assistant' || shown.role !== 'assistant') return false;
  const [said, its, nexts] = [shown, turn, next].map(({ text }) => text.replace(/\s+/g, ''));
  return Boolean(said && nexts?.startsWith(said) && !its?.startsWith(said));
}

/** The server's turn, with what only the screen knows: its ids, the times that were heard here, local pictures. */
function mergeTurn(known: Turn, stored: Turn): Turn {
  const sameEnd = stored.status === known.status && stored.notice === known.notice;
  const turn = sameEnd ? withEndSeen(stored, known) : stored;
  const { startedAt = turn.startedAt, endedAt = turn.endedAt, runAt, thinking, attachments } = known;
  return {
    ...turn,
    id: known.id,
    startedAt,
    endedAt,
    runAt,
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
  const longer = (stored = '', shown = '') => (shown.startsWith(stored) ? shown : stored);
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
    const end = endSeen(step, before);
    const failed = (end.status ?? step.status) === 'failed' && error !== undefined;
    return sameOr(before, {
      ...step,
      ...end,
      id,
      preview: preview ?? step.preview,
      startedAt,
      endedAt: before.endedAt ?? step.endedAt,
      ...(failed && { error }),
    });
  });
}

/** How the step ended, if the history has only part of its result. */
function endSeen(step: ToolStep, before: ToolStep): Partial<ToolStep> {
  const { status, stopped, recovered, result = step.result } = before;
  const isTold = !step.result?.partial || step.stopped || status === 'running';
  return isTold ? {} : { status, stopped, recovered, result };
}

/**
 * Puts the approvals that were answered on the screen onto the reloaded turns: the server may not know of them yet.
 */
export function carryApprovals(shown: Turn[], reloaded: Turn[]): Turn[] {
  const known = shown.filter(({ role, status }) => role === 'assistant' && status !== 'streaming');
  const answers = reloaded.filter(({ role }) => role === 'assistant');
  if (known.length !== answers.length || !known.some(({ approvals }) => approvals?.length)) return reloaded;
  const carried = new Map<Turn, Turn>();
  answers.forEach((turn, index) => {
    const seen = known[index]?.approvals?.filter((approval) => !isOpen(approval));
    if (seen?.length) carried.set(turn, { ...turn, approvals: joinSettled(seen, turn.approvals) });
  });
  return carried.size > 0 ? reloaded.map((turn) => carried.get(turn) ?? turn) : reloaded;
}

/** Keeps how answers ended while the server can't tell. One that has grown since has gone on. */
export function keepEndings(shown: Turn[], turns: Turn[]): Turn[] {
  const known = knownTurns(shown, turns);
  return turns.map((turn, index) => {
    const { status = 'done', notice, stopReason, text = '' } = known[index] ?? {};
    const hasEnded = status === 'stopped' || status === 'error';
    const isUntold = turn.role === 'assistant' && turn.status === 'done' && !turn.resumed;
    return hasEnded && isUntold && text.startsWith(turn.text)
      ? { ...turn, status, notice, stopReason }
      : turn;
  });
}

/** Keeps a stop or failure that this phone saw and that the server's rows don't show yet. */
export function keepOutcome(shown: Turn[], turns: Turn[], ended?: Turn | null): Turn[] {
  const last = turns.at(-1);
  if (!last || (ended?.status !== 'stopped' && ended?.status !== 'error')) return turns;
  const seen = seenOfLast(shown, turns, ended);
  if (!seen) return turns;
  if (last.role === 'user') return [...turns, seen];
  if (last.notice && last.notice !== ended.notice) return turns;
  const { status, notice = last.notice, endedAt = last.endedAt } = ended;
  return [...turns.slice(0, -1), withEndSeen({ ...last, status, notice, endedAt }, seen)];
}

/** What the screen has of the last answer; undefined when that isn't the one that ended. */
function seenOfLast(shown: Turn[], turns: Turn[], ended: Turn): Turn | undefined {
  const known = knownTurns(shown, turns);
  const asked = turns.findLastIndex(({ role }) => role === 'user');
  // The chat has gone on since, on another device.
  if (asked !== -1 && !known[asked]) return undefined;
  const answers = known.slice(asked + 1);
  if (answers.at(-1)?.id === ended.id) return ended;
  if (answers.length > 1 || answers[0]) return undefined;
  // A message that steered the run cuts its answer in two, and the screen has it all in the first part.
  const isBegun = known.some((turn) => turn?.id === ended.id);
  return isBegun ? { ...ended, id: newId('a'), text: '', thinking: undefined, steps: [] } : ended;
}
