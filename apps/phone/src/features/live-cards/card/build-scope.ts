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
import { type CardPress, type CardWork, edited, refreshed, shownEdits, workOn } from './card-work';
import { changeWork, keepPress, pressOf, workOf } from './kept-work';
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
export const awaitsAnswer = ({ cardId, version }: FoldedCard, press: CardPress | undefined, live: Live) =>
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
  const change = (next: (work: CardWork) => CardWork) =>
    changeWork(workKey, (work) => next(workOn(work, version)));
  return {
    ...shown,
    spec,
    card,
    version,
    actions: new Map(cardActions(spec).map((action) => [action.id, action])),
    refresh: () => change((work) => refreshed(work, spec, version)),
    setValue: (inputId, value) => change((work) => edited(work, new Map([[inputId, value]]))),
    act(action, picked = NO_VALUES) {
      // Asked at every press: the second of two quick ones comes before the first is drawn.
      const before = pressOf(workKey);
      const now = edited(workOn(workOf(workKey), version), picked);
      const edits = shownEdits(now, before, version);
      const vetted = vetPress({
        card,
        seen: now.seen,
        action,
        values: mergeValues(spec, edits),
        canSend: send !== undefined,
        waiting: awaitsAnswer(card, before, live),
        streaming,
      });
      if ('refusal' in vetted) {
        const { refusal, isNews, showsErrors = now.showsErrors } = vetted;
        // A locked card keeps no pick either: the second of two quick ones would hide what was sent.
        if (!isNews) return refusal;
        change((work) => ({ ...edited(work, picked), showsErrors }));
        // A control that is held says by itself why it failed.
        if (!action.hold) {
          haptic.warn();
          toast(verbatim(refusal), 'alert-circle');
        }
        return refusal;
      }
      const { id: action_id, label } = action;
      // First, so that the message is stored before its values go from here.
      send?.(uiActionText({ card_id: cardId, version, action_id, label, values: vetted.sent }));
      keepPress(workKey, { version, actionId: action_id, at: clock.elapsed(), edits });
      if (!action.hold) haptic.success();
      return true;
    },
  };
}
