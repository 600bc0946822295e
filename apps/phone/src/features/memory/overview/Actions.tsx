/*
 * Draws the card whose rows open the add, review and archive sheets. It keeps no state: a press
 * hands the sheet's name to `onOpen`, and the owner does the opening. The add row is there in
 * every case, while the review row waits for a known review status and the archive row for at
 * least one archived fact.
 */
import type { MemoryOverview, MemoryReviewStatus } from '@ruvo/protocol/memory/memory-records';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { dateWords } from '#/features/memory/date-words';
import { trf, trn } from '#/i18n/lookup';

interface ActionsProps {
  overview: MemoryOverview;
  /** Null while nobody knows. */
  review: MemoryReviewStatus | null;
  onOpen: (sheet: 'add' | 'review' | 'archive') => void;
}

export function Actions({ overview: { archived = 0 }, review, onOpen }: ActionsProps) {
  // Where no words come out of this, the review row says what a review looks for instead of when
  // the last one ran.
  const last = dateWords(review?.last_run, 'date');
  return (
    <Card style={{ marginTop: space(3) }}>
      <Row icon="add-outline" title="Add a fact" onPress={() => onOpen('add')} />
      {review ? (
        <Row
          icon="sparkles-outline"
          title="Review memory"
          subtitle={
            last ? verbatim(trf('Last review: {date}', { date: last })) : 'Find duplicates and outdated facts'
          }
          onPress={() => onOpen('review')}
        />
      ) : null}
      {archived > 0 ? (
        <Row
          icon="archive-outline"
          title="Archive¦place"
          subtitle={verbatim(
            trn(archived, 'one:{n} fact no longer in memory|other:{n} facts no longer in memory'),
          )}
          onPress={() => onOpen('archive')}
        />
      ) : null}
    </Card>
  );
}
