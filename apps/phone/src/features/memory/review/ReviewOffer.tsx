/*
 * Draws a card that offers a memory review, or leads to one that is running or has suggestions
 * waiting. Waiting suggestions come first, then a run, then being due, and the title, the line
 * below it and the buttons keep to that order. Starting and snoozing are done by `review`, and a
 * start that worked goes on to `onOpen`. The only state kept here is which of the two is under
 * way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { attempt } from '#/features/memory/change';
import { tr, trf } from '#/i18n/lookup';
import type { MemoryReview } from './useMemoryReview';

export const NOT_STARTED = 'The review couldn’t start. Try again.';
export const GOES_ON = 'This takes a few seconds. You can close this and come back.';

interface ReviewOfferProps {
  review: MemoryReview;
  onOpen: () => void;
}

/** Shows while a review is due, runs, or waits for its user. */
export function ReviewOffer({ review, onOpen }: ReviewOfferProps) {
  const { status } = review;
  // Both buttons go by whether this is null, so a snooze turns the main button busy as well.
  const [doing, setDoing] = useState<'start' | 'snooze' | null>(null);
  // Has to stay below the hooks, since React needs the same hooks to run in each render. A null
  // status draws nothing, just like one with nothing to tell.
  if (!status || !(status.due || status.pending > 0 || status.running)) return null;
  const { pending, running } = status;
  // Past the check above, no suggestions and no run leave only `due`. A status that is due with 3
  // suggestions pending gets "Open" and no "Later".
  const isDue = pending === 0 && !running;

  async function run(action: 'start' | 'snooze') {
    setDoing(action);
    // The function is handed over uncalled, so that `attempt` makes the call and its answer tells
    // whether it worked.
    const worked = await attempt(review[action], NOT_STARTED);
    setDoing(null);
    // A snooze or a failed start leaves the user on the page.
    if (worked && action === 'start') onOpen();
  }

  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <IconTile icon="sparkles-outline" color={colors.accentStrong} />
        <View style={styles.texts}>
          <CardTitle level={2}>{titleOf(pending, running)}</CardTitle>
          <Text style={type.small}>{verbatim(lineOf(pending, running))}</Text>
        </View>
      </View>
      <View style={styles.actions}>
        {isDue ? (
          <Button
            kind="ghost"
            size="sm"
            title="Later"
            disabled={doing !== null}
            onPress={() => void run('snooze')}
          />
        ) : null}
        <Button
          size="sm"
          title={isDue ? 'Review memory' : 'Open'}
          busy={doing !== null}
          onPress={() => (isDue ? void run('start') : onOpen())}
        />
      </View>
    </Card>
  );
}

function titleOf(pending: number, running: boolean) {
  // Asked before `running`: with 2 suggestions pending during a run, the title already says that
  // the review is ready.
  if (pending > 0) return 'Your memory review is ready';
  return running ? 'Reviewing your memory' : 'Time for a memory checkup';
}

/**
 * Gives text that has been through `tr` or `trf`, which the caller wraps in `verbatim`. Its cases
 * must keep the order of `titleOf`, or title and line would tell of different states.
 */
function lineOf(pending: number, running: boolean) {
  if (pending > 0) return trf('Suggestions waiting for you: {count}', { count: pending });
  if (running) return tr(GOES_ON);
  return tr(
    'It’s been about three months. Ruvo can look for duplicates, outdated facts and facts that disagree. You approve every change.',
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3), marginTop: space(5) },
  head: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: space(1) },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
});
