/*
 * Runs a review from its first card to the closing page. useReview gives the session and the
 * functions that move it on; once it is loaded, Learning shows while the queue has cards and
 * ReviewDone when it is empty. In Learning a flip swaps Show answer for the rating buttons, and a
 * rating goes through the same rate function whether it comes from a button or a swipe. Header,
 * pile and buttons read the one session, so they move on together.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '#/design/buttons/Button';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Screen } from '#/design/work-kit/Screen';
import { ExportButton } from '#/features/learning/kit/ExportButton';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useParams } from '#/features/shared/useParams';
import { tr, trf } from '#/i18n/lookup';
import { CardPile } from './CardPile';
import { JustCame } from './JustCame';
import { RatingButtons } from './RatingButtons';
import { ReviewDone } from './ReviewDone';
import { cardsDone, progress, type ReviewSession } from './review-session';
import { type Review, useReview } from './useReview';

/** Learns the cards of a deck, or all that are due. */
export function ReviewScreen() {
  const { deckId } = useParams<{ deckId?: string }>();
  // The key mounts OneReview anew for another deck, so no component state of the last one carries
  // over.
  return <OneReview key={deckId} deckId={deckId} />;
}

function OneReview({ deckId }: { deckId: string | undefined }) {
  const review = useReview(deckId);
  const { session, title, error, load, practice, goOn } = review;
  const name = verbatim(title ?? tr('Review¦cards'));
  // False while the session is still loading and again once the queue is empty, so progress and
  // position show only while there is a card to learn.
  const isLearning = session !== null && session.queue.length > 0;
  return (
    <Screen>
      <LearnHeader
        close
        title={name}
        progress={isLearning ? progress(session) : undefined}
        right={
          <>
            {isLearning ? (
              <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.place}>
                {placeIn(session)}
              </Text>
            ) : null}
            {deckId ? (
              <ExportButton kind="deck" id={deckId} title={title ?? undefined} label="Export deck as PDF" />
            ) : null}
          </>
        }
      />
      <Loaded record={{ data: session, error, reload: load }}>
        {(loaded) =>
          loaded.queue.length > 0 ? (
            <Learning name={name} session={loaded} review={review} />
          ) : (
            <ReviewDone
              session={loaded}
              onPractice={deckId ? () => practice(deckId) : undefined}
              onGoOn={goOn}
            />
          )
        }
      </Loaded>
    </Screen>
  );
}

/**
 * Counts the card in hand as well: with 4 of 20 done it reads "5 of 20". Meant for a queue that
 * still has cards, since with all 20 done it would read "21 of 20".
 */
const placeIn = (session: ReviewSession) =>
  verbatim(trf('{position} of {total}', { position: cardsDone(session) + 1, total: session.total }));

function Learning({ name, session, review }: { name: Words; session: ReviewSession; review: Review }) {
  const { flipped, rating, error, flip, rate } = review;
  const { bottom } = useSafeAreaInsets();
  // The same card that CardPile draws on top, so the buttons rate the one that is seen. OneReview
  // renders this only while the queue has cards.
  const item = session.queue[0];
  if (!item) return null;
  // The key on JustCame changes when a rating is added or the card is flipped, such as from
  // 3:false to 3:true, which mounts it anew. That starts its wait again, so the second press of a
  // double tap on Show answer doesn't rate the card.
  return (
    <View style={[styles.page, { paddingBottom: bottom + space(4) }]}>
      {/* A phone that lies on its side has no room for all of it. The buttons stay in reach. */}
      <ScrollView contentContainerStyle={styles.card}>
        <Text role="heading" aria-level={1} numberOfLines={1} style={styles.small}>
          {name}
        </Text>
        <CardPile session={session} flipped={flipped} onFlip={flip} onSwipe={rate} />
        <Live>{error ? <Text style={styles.error}>{error}</Text> : null}</Live>
        <Text style={styles.small}>
          {flipped ? 'Swipe right if you knew it, left to see it again soon' : 'Tap the card to flip'}
        </Text>
      </ScrollView>
      <View style={styles.buttons}>
        <JustCame key={`${session.done.length}:${flipped}`}>
          {flipped ? (
            <RatingButtons item={item} disabled={rating} onRate={(value) => void rate(value)} />
          ) : (
            <Button title="Show answer" onPress={flip} />
          )}
        </JustCame>
      </View>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    place: { ...type.small, fontVariant: ['tabular-nums'] },
    page: { flex: 1 },
    // A card that tilts on its way out makes nothing scroll.
    card: { flexGrow: 1, gap: space(3), padding: space(4), paddingBottom: space(3), overflow: 'hidden' },
    buttons: { paddingHorizontal: space(4) },
    small: { ...type.small, textAlign: 'center' },
    error: { ...type.small, color: colors.dangerText, textAlign: 'center' },
  }),
);
