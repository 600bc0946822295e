import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { deeds } from '#/features/thread/results/kept-deeds';
import { createEvent } from '#/features/time/event-edits';
import { loadTodos } from '#/features/time/time-loads';
import { trn } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import type { Span } from './time-result';

export const DISCARDED = 'discarded';

export interface Block extends Span {
  title: string;
  todoId?: string;
}

/** The places of the blocks that stand in the calendar, or are on their way there. */
export const addedIn = (deed: unknown): readonly unknown[] => (Array.isArray(deed) ? deed : []);

/** Adds the blocks that aren't there yet. Those that are refused can be accepted again. */
export async function acceptPlan(place: string, blocks: readonly Block[]): Promise<void> {
  const account = accountSignal();
  const before = addedIn(deeds.at(place));
  const open = [...blocks.keys()].filter((index) => !before.includes(index));
  void deeds.change(place, () => [...before, ...open]);
  const added = await Promise.all(
    open.map(async (index) => {
      const event = await createEvent(blocks[index] as Block, true);
      return event ? [index] : [];
    }),
  );
  if (account.aborted) return;
  const count = added.flat().length;
  if (count < open.length) await deeds.change(place, () => [...before, ...added.flat()]);
  if (count === 0 || account.aborted) return;
  toast(verbatim(trn(count, 'one:{n} block added|other:{n} blocks added')));
  await loadTodos();
}
