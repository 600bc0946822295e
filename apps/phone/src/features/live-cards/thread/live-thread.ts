import { sameOr } from '@ruvo/client/transcript/same-or';
import type { Turn } from '@ruvo/client/transcript/turns';
import { cardIndex, foldCards, isUiCall } from '@ruvo/protocol/live-cards/fold-cards';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import { shallow } from 'zustand/shallow';
import { type ConnectEntry, connectThread } from './connect-thread';

/** What a whole chat tells of its live cards. */
export interface LiveThread {
  cards: ReadonlyMap<string, FoldedCard>;
  /** The same by the steps that showed them. */
  byCall: ReadonlyMap<string, FoldedCard>;
  /** The messages of presses, but for those that were refused. */
  presses: ReadonlySet<string>;
  /** The cards that these presses were for, each as "id:version". */
  answered: ReadonlySet<string>;
  /** Those of them of which the server hasn't heard yet. */
  undelivered: ReadonlySet<string>;
  /** The services to connect, by the steps that asked for them. */
  connect: ReadonlyMap<string, ConnectEntry>;
}

export const EMPTY_THREAD: LiveThread = {
  cards: new Map(),
  byCall: new Map(),
  presses: new Set(),
  answered: new Set(),
  undelivered: new Set(),
  connect: new Map(),
};

/** `before`: what the chat told the last time. What is still the same stays the same object. */
export function liveThread(turns: readonly Turn[], before = EMPTY_THREAD): LiveThread {
  const cards = foldCards(turns.flatMap(cardSteps));
  const pressed = turns.flatMap(pressIn);
  const answered = new Set(pressed.map(({ card }) => card));
  const undelivered = new Set(pressed.flatMap(({ card, turn }) => (turn.delivery ? [card] : [])));
  const presses = new Set(pressed.map(({ turn }) => turn.text));
  const connect = connectThread(turns);
  if (cards.size + answered.size + connect.size === 0) return EMPTY_THREAD;
  for (const [id, entry] of connect) connect.set(id, sameOr(before.connect.get(id) ?? entry, entry));
  return kept(before, {
    cards: kept(before.cards, cards),
    byCall: kept(before.byCall, cardIndex(cards).byCall),
    presses: kept(before.presses, presses),
    answered: kept(before.answered, answered),
    undelivered: kept(before.undelivered, undelivered),
    connect: kept(before.connect, connect),
  });
}

const kept = <T>(before: T, after: T): T => (shallow(before, after) ? before : after);

/** What drew and changed cards. A refused card isn't there, but one that a stop cut off is. */
const cardSteps = ({ role, steps }: Turn) =>
  role === 'assistant'
    ? steps.filter(({ name, status, stopped }) => isUiCall(name) && (status !== 'failed' || stopped))
    : [];

/** A refused one is in its writer's hands again. */
function pressIn(turn: Turn): { card: string; turn: Turn }[] {
  const press = turn.role === 'user' && turn.delivery !== 'failed' ? parseUiAction(turn.text) : null;
  return press ? [{ card: `${press.card_id}:${press.version}`, turn }] : [];
}

/** Reads a chat over and over. While only the words of an answer grow, there is nothing new to read. */
export function liveThreadReader() {
  let thread = EMPTY_THREAD;
  let read: readonly Turn[] = [];
  return (turns: readonly Turn[]): LiveThread => {
    const isRead = turns.length === read.length && turns.every((turn, index) => tellsSame(turn, read[index]));
    if (!isRead) thread = liveThread(turns, thread);
    read = turns;
    return thread;
  };
}

const tellsSame = (turn: Turn, before: Turn | undefined) =>
  turn === before ||
  (turn.role === before?.role &&
    turn.steps === before.steps &&
    (turn.role === 'assistant' || (turn.text === before.text && turn.delivery === before.delivery)));
