// A chat keeps only the calls with which the assistant drew its cards and changed them. Here they become the cards.

import { isPlainRecord, type JsonRecord, parseJson, recordOf } from '../values/json-record';
import { applyPatch } from './apply-patch';
import type { CardSpec } from './card-spec';
import type { FoldedCard } from './folded-card';
import { UI_TOOLS } from './ui-limits';

/** A tool call in a chat. It never changes: what becomes of it is a new object. */
export interface CardCall {
  id: string;
  /** The server's id of it. */
  callId?: string;
  name: string;
  args?: JsonRecord | null;
  result?: { json?: unknown; text?: string };
}

export const isUiCall = (name: string) => name === UI_TOOLS.show || name === UI_TOOLS.update;

/**
 * The cards after these calls, by their ids. While the calls of a card stay the same objects, so does the card: then it
 * need not be checked or drawn again.
 */
export function foldCards(calls: readonly CardCall[]): Map<string, FoldedCard> {
  const cards = new Map<string, FoldedCard>();
  for (const call of calls.filter(({ name }) => isUiCall(name))) {
    const card = cardAfter(call, cards);
    if (card) cards.set(card.cardId, card);
  }
  return cards;
}

/** The card that a call showed or changed; null when it did neither. */
function cardAfter(call: CardCall, cards: ReadonlyMap<string, FoldedCard>): FoldedCard | null {
  const result = resultOf(call);
  if (result.ok === false) return null;
  if (call.name === UI_TOOLS.show) return remembered(call, null, () => shownCard(call, result));
  const card = cards.get(textIn(call.args?.card_id, result.card_id) ?? '');
  return card ? remembered(call, card, () => changedCard(card, call, result)) : null;
}

const resultOf = ({ result }: CardCall) => recordOf(result?.json ?? parseJson(result?.text ?? ''));

const textIn = (...values: unknown[]) => values.find((value) => typeof value === 'string');
const specIn = (...values: unknown[]) => values.find(isPlainRecord) as CardSpec | undefined;
const versionIn = (version: unknown, otherwise: number) =>
  Number.isFinite(version) ? (version as number) : otherwise;

type MaybeCard = FoldedCard | null;

/** What each call made, and of which card. */
const made = new WeakMap<CardCall, { before: MaybeCard; after: MaybeCard }>();

function remembered(call: CardCall, before: MaybeCard, make: () => MaybeCard): MaybeCard {
  const known = made.get(call);
  if (known?.before === before) return known.after;
  const after = make();
  made.set(call, { before, after });
  return after;
}

function shownCard({ id, callId = id, args }: CardCall, result: JsonRecord): FoldedCard | null {
  const spec = specIn(result.spec, args?.spec);
  if (!spec) return null;
  const cardId = textIn(result.card_id) ?? `pending:${id}`;
  return { cardId, version: versionIn(result.version, 1), spec, callId: id, storedCall: callId, updates: [] };
}

function changedCard(card: FoldedCard, { id, args }: CardCall, result: JsonRecord): FoldedCard {
  const updates = [...card.updates, id];
  const whole = specIn(result.spec);
  if (whole) return { ...card, updates, spec: whole, version: versionIn(result.version, card.version + 1) };
  // Until the server has answered, the card shows what was asked for.
  const { spec, patch, state, tone } = recordOf(args);
  const base = specIn(spec) ?? card.spec;
  const patched = Array.isArray(patch) ? applyPatch(base, patch).spec : base;
  const news = Object.entries({ state, tone }).filter(([, text]) => typeof text === 'string');
  return { ...card, updates, spec: { ...patched, ...Object.fromEntries(news) } };
}

/** The cards by the calls that showed them, and the calls that only changed one. */
export function cardIndex(cards: ReadonlyMap<string, FoldedCard>) {
  const folded = [...cards.values()];
  return {
    byCall: new Map(folded.map((card) => [card.callId, card])),
    hidden: new Set(folded.flatMap(({ updates }) => updates)),
  };
}
