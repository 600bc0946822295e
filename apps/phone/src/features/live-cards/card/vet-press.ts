import type { CardAction, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { type CardValues, valuesToSend } from '@ruvo/protocol/live-cards/card-values';
import { actionState, type FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { type FormError, formErrors } from '@ruvo/protocol/live-cards/form-errors';
import { cardFields } from '@ruvo/protocol/live-cards/walk-nodes';
import { lt } from '#/i18n/live-texts';
import { tr } from '#/i18n/lookup';
import { mayBeThousands } from '#/i18n/with-point';
import { errorText } from './error-text';
import { pickersOf } from './tap-actions';

interface Press {
  card: FoldedCard;
  /** The version that whoever pressed had before them. */
  seen: number;
  action: CardAction;
  /** What the inputs hold. */
  values: CardValues;
  canSend: boolean;
  /** An earlier press waits for its answer. */
  waiting: boolean;
  /** The assistant is at work in this chat. */
  streaming: boolean;
}

interface Refusal {
  refusal: string;
  /** Nothing on screen says so already. */
  isNews: boolean;
  /** It is for what the inputs hold. */
  showsErrors?: true;
}

const known = (refusal: string): Refusal => ({ refusal, isNews: false });
const news = (refusal: string): Refusal => ({ refusal, isNews: true });

/** The values that a press takes along, or why it isn't sent. */
export function vetPress(press: Press): Refusal | { sent: CardValues } {
  const { card, action, canSend, waiting, streaming } = press;
  if (!canSend || action.disabled) return known(lt('fallback'));
  const state = actionState(card, press.seen);
  if (state === 'stale') return news(lt('changed'));
  if (state === 'done' || waiting || isPending(card)) return known(lt('waiting'));
  if (streaming) return news(tr('Wait for Ruvo to finish'));
  return vetValues(press);
}

/** The server hasn't named the card yet, and couldn't tell what was pressed. */
export const isPending = ({ cardId }: FoldedCard) => cardId.startsWith('pending:');

function vetValues({ card: { spec }, action, values }: Press): Refusal | { sent: CardValues } {
  const [error] = action.style === 'secondary' ? [] : formErrors(spec, values, mayBeThousands);
  if (error) return { ...news(namedError(spec, ...error)), showsErrors: true };
  // A tap brings its own pick. Where the action must be held, one has to be there.
  const pickers = pickersOf(spec).filter((node) => node.action === action.id);
  if (pickers.length > 0 && pickers.every(({ id }) => values.get(id) == null)) return news(lt('option'));
  // What wasn't checked, and could be another number, goes as it was typed.
  const sent = valuesToSend(spec, values, mayBeThousands);
  return sent ? { sent } : news(lt('tooMuch'));
}

/** The field may be out of sight. */
function namedError(spec: CardSpec, inputId: string, error: FormError): string {
  const field = cardFields(spec).find(({ id }) => id === inputId);
  const text = errorText(error, spec, inputId);
  return field ? `${field.label}: ${text}` : text;
}
