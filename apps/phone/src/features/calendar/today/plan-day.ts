// Finds time for the day's todos. What is found is a suggestion until somebody accepts it.

import { dayKey } from '@ruvo/client/time/days';
import { todaySections } from '@ruvo/client/time/todo-sections';
import { haptics } from '#/design/buttons/haptic';
import { toast } from '#/design/overlays/toast';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { type SuggestedTime, suggestedTimes, suggestTimes } from '#/features/calendar/suggested-times';
import { acceptEvent } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { todos } from '#/features/time/todos';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { getToday, setToday } from './today-state';

/**
 * Tells the blocks of a plan from other suggestions, which planning, discarding and accepting
 * leave alone.
 */
const SOURCE = 'plan_day';
const isPlanned = ({ source }: SuggestedTime) => source === SOURCE;

/** What is over is of no use any more. */
export function plannedBlocks(times: readonly SuggestedTime[]): SuggestedTime[] {
  const now = clock.now();
  // A block that has begun still counts until its end.
  return times.filter((time) => isPlanned(time) && Date.parse(time.end) > now);
}

/**
 * Replaces the whole plan, so an empty list removes it.
 */
const suggest = (blocks: readonly SuggestedTime[]) =>
  suggestTimes([...suggestedTimes().filter((time) => !isPlanned(time)), ...blocks]);

export const blocksText = (count: number) => trn(count, 'one:{n} block suggested|other:{n} blocks suggested');

/** Whether all that is to be done today has its time already, or nothing is to be done. */
function isAllPlanned(): boolean {
  const { rows, isLoaded } = todos.get();
  const { overdue, today } = todaySections([...rows.values()], dayKey(clock.now()));
  return isLoaded && [...overdue, ...today].every(({ scheduledEventId }) => scheduledEventId);
}

export async function planDay(): Promise<void> {
  // The flag is in the store, so a second call is turned away even after the screen was left and
  // opened again.
  if (getToday().isPlanning) return;
  const account = accountSignal();
  setToday({ isPlanning: true });
  try {
    const { blocks } = await ostrel.time.planDay(dayKey(clock.now()));
    if (blocks.length === 0) {
      toast(isAllPlanned() ? 'Nothing left to plan today' : 'No free time left today', 'time-outline');
    } else {
      suggest(blocks.map((block) => ({ ...block, id: `plan_${block.todoId}`, source: SOURCE })));
      announce(verbatim(blocksText(blocks.length)));
    }
  } catch (error) {
    tellFailure(error);
  } finally {
    // Once the account has ended, the flag may already belong to the next one's planning.
    if (!account.aborted) setToday({ isPlanning: false });
  }
}

export const discardPlan = () => suggest([]);

export async function acceptPlan(): Promise<void> {
  const account = accountSignal();
  // Read before the suggestions are cleared, and both happen before any waiting, so a second call
  // finds nothing to accept twice.
  const blocks = plannedBlocks(suggestedTimes());
  suggest([]);
  void haptics.success();
  // Each block is accepted on its own, and one failure doesn't stop the rest. Those that yield no
  // event are collected here to be suggested again.
  const refused = await Promise.all(
    blocks.map(async (block) => {
      const { title, start, end, todoId } = block;
      const event = await acceptEvent({ title, start, end, ...(todoId && { todoId }) }).catch(tellFailure);
      return event ? [] : [block];
    }),
  );
  // The blocks that were refused must not turn up in another account.
  if (account.aborted) return;
  // There may be a newer plan by now.
  if (plannedBlocks(suggestedTimes()).length === 0) suggest(refused.flat());
  await todos.reload();
}
