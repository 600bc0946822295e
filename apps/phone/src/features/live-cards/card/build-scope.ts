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
import { type CardPress, type CardWork, edited, newWork, refreshed, shownEdits, workOn } from './card-work';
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
  pressed: CardScope['pressed'];
  compact: boolean;
  isStale: boolean;
}

/** How long the message of a press may take to stand in its chat. */
export const SHOWN_WITHIN_MS = 1000;

/** What is known of the last press on a card. `isLost`: its message was cancelled, or refused. */
export function lastPress(
  { cardId, version }: FoldedCard,
  work: CardWork | undefined,
  press: CardPress | undefined,
  { thread, streaming }: Live,
) {
  const now = clock.elapsed();
  const isShown = !work?.sent || thread.presses.has(work.sent.message);
  const isLost = !isShown && !(press && now - press.at < SHOWN_WITHIN_MS);
  const { version: sentVersion = null, at: sentAt = 0 } = (!isLost && press) || {};
  const waits = isWaiting({
    cardId,
    version,
    answered: thread.answered,
    sentVersion,
    sentAt,
    streaming,
    now,
  });
  // One that waits for signal is sent in the end, so nothing else may be pressed until then.
  return { isLost, waits: waits || thread.undelivered.has(`${cardId}:${version}`) };
}

const NO_VALUES: CardValues = new Map();

/** What the parts of a card know and can do, as long as nothing of this changes. */
export function buildScope({ card, workKey, live, ...shown }: Shown): CardScope {
  const { cardId, version, spec } = card;
  const { streaming, send } = live;
  const last = (work = workOf(workKey)) => lastPress(card, work, pressOf(workKey), live);
  const present = (work: CardWork | undefined) => workOn(work, version, last(work).isLost);
  const change = (next: (work: CardWork) => CardWork) => changeWork(workKey, (work) => next(present(work)));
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
      const now = edited(present(workOf(workKey)), picked);
      const edits = shownEdits(now, version);
      const vetted = vetPress({
        card,
        seen: now.seen,
        action,
        values: mergeValues(spec, edits),
        canSend: send !== undefined,
        waiting: last().waits,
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
      const message = uiActionText({ card_id: cardId, version, action_id, label, values: vetted.sent });
      send?.(message);
      const [inputId] = picked.keys();
      const press = { version, actionId: action_id, inputId, at: clock.elapsed() };
      keepPress(workKey, press, { ...newWork(version), sent: { version, edits, message } });
      if (!action.hold) haptic.success();
      return true;
    },
  };
}
