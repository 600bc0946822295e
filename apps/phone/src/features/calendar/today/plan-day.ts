// Finds time for the day's todos. What is found is a suggestion until somebody accepts it.

import { dayKey, startOfDay } from '@ruvo/client/time/days';
import { haptics } from '#/design/buttons/haptic';
import { toast } from '#/design/overlays/toast';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { errorText } from '#/features/time/error-text';
import { createEvent } from '#/features/time/event-edits';
import { loadTodos } from '#/features/time/time-loads';
import type { GhostBlock, TimeState } from '#/features/time/time-state';
import { dispatch, getTime } from '#/features/time/time-store';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';
import { getToday, setToday } from './today-state';

const SOURCE = 'plan_day';
const isPlanned = ({ source }: GhostBlock) => source === SOURCE;

/** Yesterday's plan is of no use any more. */
export function plannedBlocks({ ghosts }: TimeState): GhostBlock[] {
  const today = startOfDay(clock.now());
  return ghosts.filter((ghost) => isPlanned(ghost) && Date.parse(ghost.end) > today);
}

const suggest = (blocks: readonly GhostBlock[]) =>
  dispatch({ t: 'ghosts', ghosts: [...getTime().ghosts.filter((ghost) => !isPlanned(ghost)), ...blocks] });

export const blocksText = (count: number) => trn(count, 'one:{n} block suggested|other:{n} blocks suggested');

export async function planDay(): Promise<void> {
  if (getToday().isPlanning) return;
  const account = accountSignal();
  setToday({ isPlanning: true });
  try {
    const { blocks } = await answered(() => ostrel.time.planDay(dayKey(clock.now())));
    if (account.aborted) return;
    if (blocks.length === 0) toast('No free time left today', 'time-outline');
    else {
      suggest(blocks.map((block) => ({ ...block, id: `plan_${block.todoId}`, source: SOURCE })));
      announce(verbatim(blocksText(blocks.length)));
    }
  } catch (error) {
    if (!account.aborted) toast(errorText(error), 'alert-circle');
  } finally {
    if (!account.aborted) setToday({ isPlanning: false });
  }
}

export const discardPlan = () => suggest([]);

export async function acceptPlan(): Promise<void> {
  const account = accountSignal();
  const blocks = plannedBlocks(getTime());
  suggest([]);
  void haptics.success();
  const refused = await Promise.all(
    blocks.map(async (block) => {
      const { title, start, end, todoId } = block;
      const event = await createEvent({ title, start, end, ...(todoId && { todoId }) }, true);
      return event ? [] : [block];
    }),
  );
  if (account.aborted) return;
  // There may be a newer plan by now.
  if (plannedBlocks(getTime()).length === 0) suggest(refused.flat());
  await loadTodos();
}
