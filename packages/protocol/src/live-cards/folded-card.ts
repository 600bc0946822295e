import type { CardSpec } from './card-spec';

/** A card as it stands after all that was done to it. */
export interface FoldedCard {
  /** The server's id, or "pending:" and the call's id until the server has named it. */
  cardId: string;
  version: number;
  /** As the assistant wrote it: nobody has found it valid yet. */
  spec: CardSpec;
  /** The call that showed it. */
  callId: string;
  /** The same call as the server names it, if it does: its other name may change when the app starts again. */
  storedCall: string;
  /** The calls that changed it. */
  updates: string[];
}

/** How a card stands towards somebody who has seen its version `seen`. */
export function actionState(card: FoldedCard | undefined, seen: number): 'missing' | 'done' | 'stale' | 'ok' {
  if (!card) return 'missing';
  if (card.spec.done) return 'done';
  return card.version === seen ? 'ok' : 'stale';
}
