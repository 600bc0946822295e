/*
 * Gathers the outcomes of a group of steps: links to shared files, cards, a chip about
 * notifications and chips for what was remembered. Most of it reads the steps that have rows, but
 * the time cards get the fuller list of calls. A step without such an outcome adds nothing.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { publicLinkOf } from '@ruvo/protocol/files/public-links';
import { useMemo } from 'react';
import { PublicLinkRow } from '#/features/files/sharing/PublicLinkRow';
import { IntegrationCards } from '#/features/thread/results/IntegrationCards';
import { TimeCards } from '#/features/thread/results/time/TimeCards';
import { isScheduleCreate } from './is-schedule-create';
import { MemoryChip } from './MemoryChip';
import { NotifyChip } from './NotifyChip';
import { rememberedText } from './step-detail';

interface StepResultsProps {
  steps: ToolStep[];
  /** With those that have no row of their own. */
  calls: ToolStep[];
}

/** What deserves more than a row, and stays in sight while the rows are folded. */
export function StepResults({ steps, calls }: StepResultsProps) {
  // Steps of every status are looked at here, while links and the notify chip need one that is
  // done.
  const remembered = useMemo(
    () => steps.map((step) => ({ id: step.id, text: rememberedText(step) })),
    [steps],
  );
  const done = steps.filter(({ status }) => status === 'done');
  return (
    <>
      {done.map(({ id, name, result }) => {
        // Falsy for another tool or a result without a link, and then no row is drawn.
        const link = name === 'share_file' && publicLinkOf(result?.json);
        return link ? <PublicLinkRow key={id} link={link} /> : null;
      })}
      <TimeCards calls={calls} />
      <IntegrationCards calls={steps} />
      {done.some(isScheduleCreate) ? <NotifyChip /> : null}
      {remembered.map(({ id, text }) => (text ? <MemoryChip key={id} text={text} /> : null))}
    </>
  );
}
