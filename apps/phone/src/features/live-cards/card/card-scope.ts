import type { CardAction, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import type { FormError } from '@ruvo/protocol/live-cards/form-errors';
import { createContext, use } from 'react';
import type { CardPress } from './card-work';

/** What the parts of a card know of it. */
export interface CardScope {
  spec: CardSpec;
  card: FoldedCard;
  version: number;
  setValue: (inputId: string, value: unknown) => void;
  /** Nothing can be changed or pressed. */
  locked: boolean;
  /** Long lists show only how they begin. */
  compact: boolean;
  /** Sends a press, with `extra` laid over the values. Returns true, or why it wasn't sent. */
  act: (action: CardAction, extra?: CardValues) => true | string;
  actions: ReadonlyMap<string, CardAction>;
  /** What was pressed here, while its answer is awaited. */
  pressed: Pick<CardPress, 'actionId' | 'inputId'> | null;
  waiting: boolean;
  /** A new version came while somebody was at work on the one before. */
  isStale: boolean;
  /** Goes on with the new version. */
  refresh: () => void;
}

export const Scope = createContext<CardScope | null>(null);

/** What people fill in. It changes with every letter, and only what shows some of it is drawn again. */
export interface CardInputs {
  /** What every input holds: as the card brought it, or as somebody has changed it. */
  values: CardValues;
  /** Only what somebody has changed. */
  edits: CardValues;
  /** What is wrong with the inputs, once that has kept a press back. */
  errors: ReadonlyMap<string, FormError>;
}

export const Inputs = createContext<CardInputs>({
  values: new Map(),
  edits: new Map(),
  errors: new Map(),
});
export const useInputs = () => use(Inputs);

/** What one input holds, and what is wrong with it. */
export interface CardInput {
  value: unknown;
  error?: FormError;
}

/** For what draws an input: handed on to a memoized part, it is drawn again only for news of this input. */
export function useInput(inputId: string): CardInput {
  const { values, errors } = useInputs();
  return { value: values.get(inputId), error: errors.get(inputId) };
}

/** For everything that stands in a card. */
export function useCard(): CardScope {
  const scope = use(Scope);
  if (!scope) throw new Error('This belongs into a card.');
  return scope;
}
