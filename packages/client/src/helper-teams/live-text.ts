// Puts what a helper is writing in order. Pieces may come twice, overlap, change places or get lost.

import type { SwarmLivePos, TextPiece } from './records';
import { LIVE_LATE_MS, LIVE_TEXT_MAX } from './words';

interface LivePiece {
  /** Which of the helper's replies. */
  gen: number;
  /** Where in that reply. */
  at: number;
  delta: string;
  /** The server lost something before it. */
  dropped: boolean;
  now: number;
}

interface Placed {
  text: string;
  pos: SwarmLivePos;
}

const NOWHERE: SwarmLivePos = { gen: null, start: 0, tail: null, closed: null, closedAt: 0, gaps: 0 };

/** Null when the piece changes nothing. */
export function placeLive(
  text: string,
  position: SwarmLivePos | null | undefined,
  piece: LivePiece,
): Placed | null {
  const pos = position ?? NOWHERE;
  const gaps = pos.gaps + (piece.dropped ? 1 : 0);
  const ignored = piece.dropped ? { text, pos: { ...pos, gaps } } : null;
  if (isStale(pos, piece)) return ignored;
  if (piece.gen !== pos.gen) return newReply(pos, piece, gaps);
  if (piece.at + piece.delta.length <= pos.start) return ignored;
  return nextPiece({ text, pos }, piece, gaps);
}

function isStale({ gen: open, closed, closedAt }: SwarmLivePos, { gen, now }: LivePiece) {
  if (closed !== null && (gen < closed || (gen === closed && now - closedAt <= LIVE_LATE_MS))) return true;
  return open !== null && gen < open;
}

function newReply(pos: SwarmLivePos, { gen, at, delta }: LivePiece, gaps: number): Placed {
  const front = lastOf({ at, text: delta });
  // A reply that was closed, and goes on after all, is open again.
  const before = pos.closed !== null && pos.closed < gen ? pos.closed : null;
  const closed = pos.gen === null ? before : Math.max(pos.gen, pos.closed ?? 0);
  const missed = at > 0 ? 1 : 0;
  return { text: front.text, pos: { ...pos, gen, start: front.at, tail: null, closed, gaps: gaps + missed } };
}

function nextPiece({ text, pos }: Placed, { at, delta }: LivePiece, carried: number): Placed | null {
  const held = pos.tail ? 2 : 1;
  const runs = joinRuns([{ at: pos.start, text }, pos.tail, { at, text: delta }]).map(lastOf);
  const [front = { at: pos.start, text }] = runs;
  const tail = runs.length > 1 ? (runs.at(-1) ?? null) : null;
  const gaps = carried + (runs.length > held ? 1 : 0);
  const isSame =
    front.text === text &&
    front.at === pos.start &&
    tail?.at === pos.tail?.at &&
    tail?.text === pos.tail?.text &&
    gaps === pos.gaps;
  return isSame ? null : { text: front.text, pos: { ...pos, start: front.at, tail, gaps } };
}

const lastOf = ({ at, text }: TextPiece): TextPiece => {
  const kept = text.slice(-LIVE_TEXT_MAX);
  return { at: at + text.length - kept.length, text: kept };
};

/** The fewest unbroken runs of text. Where pieces overlap, the earlier one counts. */
export function joinRuns(pieces: readonly (TextPiece | null)[]): TextPiece[] {
  const sorted = pieces
    .filter((piece) => piece !== null)
    .filter(({ text }) => text !== '')
    .sort((a, b) => a.at - b.at || b.text.length - a.text.length);
  const runs: TextPiece[] = [];
  for (const { at, text } of sorted) {
    const last = runs.at(-1);
    const end = last ? last.at + last.text.length : -1;
    if (!last || at > end) runs.push({ at, text });
    else if (at + text.length > end)
      runs[runs.length - 1] = { ...last, text: last.text + text.slice(end - at) };
  }
  return runs;
}

/** The helper has finished what it was writing. */
export function closeLive(pos: SwarmLivePos, now: number): SwarmLivePos {
  if (pos.gen === null && pos.tail === null) return pos;
  const closed = pos.gen === null ? pos.closed : Math.max(pos.gen, pos.closed ?? 0);
  return { ...pos, gen: null, start: 0, tail: null, closed, closedAt: now };
}
