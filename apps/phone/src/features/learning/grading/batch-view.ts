/*
 * Turns a batch summary into the figures and the one status sentence that a card shows. The row
 * statuses decide nearly all of it; the stats add the mean and tell whether grading still runs.
 * The sentence comes from the first case that fits, so the order of the cases matters.
 */
import type { BatchSummary } from '@ruvo/protocol/learning/class-answers';
import { averageText } from '#/features/learning/kit/points';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';

export interface BatchView {
  sub: string;
  /** Where the grading stands, in a sentence. */
  status: string;
  reviewed: number;
  total: number;
  flagged: number;
}

const REVIEWED = ['reviewed', 'released', 'returned'];
const isReviewed = ({ status }: BatchSummary['rows'][number]) => REVIEWED.includes(status);

/** The assistant is still at work. */
export const isBeingGraded = ({ rows, stats }: BatchSummary): boolean =>
  stats.graded < rows.length && !rows.some(({ status }) => status === 'graded') && !rows.every(isReviewed);

/** What a card tells of worksheets that somebody grades for themselves, in the reader's language. */
export function batchView(summary: BatchSummary): BatchView {
  const { assignment, rows, stats } = summary;
  const total = rows.length;
  const reviewed = rows.filter(isReviewed).length;
  // Counts only while the row is still 'graded': a flagged row that has been reviewed drops out,
  // so this never exceeds total minus reviewed.
  const flagged = rows.filter((row) => row.flagged && row.status === 'graded').length;
  return {
    sub: joined(
      trn(total, 'one:{n} worksheet|other:{n} worksheets'),
      averageText(stats.mean, assignment.points),
    ),
    status: statusOf(),
    reviewed,
    total,
    flagged,
  };

  function statusOf(): string {
    // Has to come first: without rows, reviewed equals total as 0 equals 0, and an empty batch
    // would read as fully reviewed.
    if (total === 0) return tr('Nothing handed in yet.');
    if (isBeingGraded(summary)) return tr('Ruvo is still grading…');
    if (reviewed === total) return tr('Every worksheet is reviewed.');
    return joined(
      trn(
        total,
        'one:{waiting} of {n} worksheet waiting for your review|other:{waiting} of {n} worksheets waiting for your review',
        {
          waiting: total - reviewed,
        },
      ),
      flagged > 0 && trf('{count} to check first', { count: flagged }),
    );
  }
}
