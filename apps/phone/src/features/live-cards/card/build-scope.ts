import { type CardValues, mergeValues } from '@ruvo/protocol/live-cards/card-values';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { uiActionText } from '@ruvo/protocol/live-cards/ui-action';
import { cardActions } from '@ruvo/protocol/live-cards/walk-nodes';
import { haptic } from '#/design/buttons/haptic';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { isWaiting } from '#/features/live-cards/thread/is-waiting';
import type { Live } from '#/features/live-cards/thread/live-context';
import { clock } from '#/platform/clock';
import type { CardScope } from './card-scope';
import { type CardWork, edited, refreshed, workOn } from './card-work';
import { keepWork, workOf } from './kept-work';
import { vetPress } from './vet-press';

interface Shown {
  card: FoldedCard;
  /** Under which its work is kept. */
  workKey: string;
  live: Live;
  /** Nothing can be changed or pressed now. */
  locked: boolean;
  waiting: boolean;
  pressed: string | null;
  compact: boolean;
  isStale: boolean;
}

/**
 * Whether the card waits for the assistant's answer to a press. One that waits for signal is sent in the end, so nothing else
 * may be pressed until then.
 */
export const awaitsAnswer = ({ cardId, version }: FoldedCard, { press }: CardWork, live: Live) =>
  live.thread.undelivered.has(`${cardId}:${version}`) ||
  isWaiting({
    cardId,
    version,
    answered: live.thread.answered,
    sentVersion: press?.version ?? null,
    sentAt: press?.at ?? 0,
    streaming: live.streaming,
    now: clock.elapsed(),
  });

const NO_VALUES: CardValues = new Map();

/** What the parts of a card know and can do, as long as nothing of this changes. */
export function buildScope({ card, workKey, live, ...shown }: Shown): CardScope {
  const { cardId, version, spec } = card;
  const { streaming, send } = live;
  // Asked at every press: the second of two quick ones comes before the first is drawn.
  const present = () => workOn(workOf(workKey), version);
  return {
    ...shown,
    spec,
    cardId,
    version,
    actions: new Map(cardActions(spec).map((action) => [action.id, action])),
    refresh: () => keepWork(workKey, refreshed(present(), spec, version)),
    setValue: (inputId, value) => keepWork(workKey, edited(present(), new Map([[inputId, value]]))),
    act(action, picked = NO_VALUES) {
      const now = edited(present(), picked);
      const vetted = vetPress({
        card,
        seen: now.seen,
        action,
        values: mergeValues(spec, now.edits),
        canSend: send !== undefined,
        waiting: awaitsAnswer(card, now, live),
        streaming,
      });
      if ('refusal' in vetted) {
        const { refusal, isNews, showsErrors = now.showsErrors } = vetted;
        // A locked card keeps no pick either: the second of two quick ones would hide what was sent.
        if (!isNews) return refusal;
        keepWork(workKey, { ...now, showsErrors });
        // A control that is held says by itself why it failed.
        if (!action.hold) {
          haptic.warn();
          toast(verbatim(refusal), 'alert-circle');
        }
        return refusal;
      }
      const press = { version, actionId: action.id, at: clock.elapsed(), edits: now.edits };
      keepWork(workKey, { ...now, press });
      const { id: action_id, label } = action;
      send?.(uiActionText({ card_id: cardId, version, action_id, label, values: vetted.sent }));
      if (!action.hold) haptic.success();
      return true;
    },
  };
}
