// What the whole chat tells of its live cards. It is asked for with every frame of a growing answer, so whatever stays the
// same stays the same object.

import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { cardIndex, foldCards, isUiCall } from '@ruvo/protocol/live-cards/fold-cards';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import { shallow } from 'zustand/shallow';
import { type ConnectEntry, connectThread } from './connect-thread';

export interface LiveThread {
  cards: ReadonlyMap<string, FoldedCard>;
  /** The same by the steps that showed them. */
  byCall: ReadonlyMap<string, FoldedCard>;
  /** The cards on which somebody pressed something, each as "id:version". */
  answered: ReadonlySet<string>;
  /** The services to connect, by the steps that asked for them. */
  connect: ReadonlyMap<string, ConnectEntry>;
}

export const EMPTY_THREAD: LiveThread = {
  cards: new Map(),
  byCall: new Map(),
  answered: new Set(),
  connect: new Map(),
};

const kept = <T>(before: T | undefined, after: T): T =>
  before !== undefined && shallow(before, after) ? before : after;

/** `before`: what the chat told the last time. */
export function liveThread(turns: readonly Turn[], before = EMPTY_THREAD): LiveThread {
  const cards = foldCards(turns.flatMap(cardSteps));
  const answered = new Set(turns.flatMap((turn) => answeredCard(turn) ?? []));
  const connect = connectThread(turns);
  if (cards.size + answered.size + connect.size === 0) return EMPTY_THREAD;
  for (const [id, entry] of connect) connect.set(id, kept(before.connect.get(id), entry));
  return kept(before, {
    cards: kept(before.cards, cards),
    byCall: kept(before.byCall, cardIndex(cards).byCall),
    answered: kept(before.answered, answered),
    connect: kept(before.connect, connect),
  });
}

const cardStepsIn = new WeakMap<ToolStep[], ToolStep[]>();

/** What drew and changed cards. A refused card isn't there, but one that a stop cut off is. */
function cardSteps({ role, steps }: Turn): ToolStep[] {
  if (role !== 'assistant') return [];
  const known = cardStepsIn.get(steps);
  if (known) return known;
  const found = steps.filter(
    ({ name, status, stopped }) => isUiCall(name) && (status !== 'failed' || stopped),
  );
  cardStepsIn.set(steps, found);
  return found;
}

const answeredIn = new WeakMap<Turn, string | null>();

function answeredCard(turn: Turn): string | null {
  if (turn.role !== 'user') return null;
  const known = answeredIn.get(turn);
  if (known !== undefined) return known;
  const press = parseUiAction(turn.text);
  const card = press && `${press.card_id}:${press.version}`;
  answeredIn.set(turn, card);
  return card;
}
