/*
 * Shows the end of a review in one of two forms. With nothing reviewed it says that no card is due
 * and may offer practice; otherwise a ring shows the share of good ratings, with a way to go on if
 * more cards are due. Both ways of getting more cards go through CardsButton, which can show that
 * it is busy.
 */
import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import { goBack } from '#/design/headers/go-back';
import { Ring } from '#/design/status/Ring';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { themed } from '#/design/themed';
import { DoneRing } from '#/features/learning/kit/DoneRing';
import { useAsked } from '#/features/learning/kit/useAsked';
import { sentences } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';
import { type ReviewSession, summary } from './review-session';

interface ReviewDoneProps {
  session: ReviewSession;
  /** Learns the deck's cards although none is due. */
  onPractice?: () => Promise<unknown>;
  /** Learns those that are due, too, and didn't come yet. */
  onGoOn: () => Promise<unknown>;
}

const close = () => goBack('/');

export function ReviewDone({ session, onPractice, onGoOn }: ReviewDoneProps) {
  const { reviewed, again, good } = summary(session);
  const isMore = session.more > 0;
  // Has to come before the ring, whose share divides by session.done.length: with no ratings that
  // would be 0 / 0.
  if (reviewed === 0) {
    return (
      <MessagePage
        picture={<DoneRing />}
        title="All caught up"
        text="No cards are due right now. Ruvo will bring them back when it's time."
      >
        <Button title="Done" onPress={close} />
        {onPractice ? <CardsButton kind="ghost" title="Practice anyway" onPress={onPractice} /> : null}
      </MessagePage>
    );
  }
  // The number of cards that came back picks the sentence, and trn its singular or plural: 1 gives
  // "1 card came back for another look."
  const cameBack =
    again === 0
      ? tr('You knew every card.')
      : trn(again, 'one:{n} card came back for another look.|other:{n} cards came back for another look.');
  // While more cards are due, Continue is the main button and Done steps back to a ghost, and the
  // sentence about scheduled reviews is left out.
  return (
    <MessagePage
      picture={
        <Ring share={good / session.done.length} size={140}>
          <Text maxFontSizeMultiplier={1.2} style={styles.count}>
            {verbatim(reviewed)}
          </Text>
          <Text maxFontSizeMultiplier={1.2} style={type.small}>
            reviewed
          </Text>
        </Ring>
      }
      title={
        isMore ? verbatim(trn(session.more, 'one:{n} card due|other:{n} cards due')) : 'Session complete'
      }
      text={verbatim(sentences(cameBack, !isMore && tr('The next reviews are scheduled.')))}
    >
      {isMore ? <CardsButton title="Continue" onPress={onGoOn} /> : null}
      <Button kind={isMore ? 'ghost' : 'primary'} title="Done" onPress={close} />
    </MessagePage>
  );
}

function CardsButton({
  onPress,
  ...button
}: Pick<ButtonProps, 'kind' | 'title'> & { onPress: () => Promise<unknown> }) {
  // The promise of onPress goes through useAsked, which gives the busy state and is told the words
  // for a failure.
  const { busy, ask } = useAsked("Couldn't load the cards", onPress);
  return <Button {...button} busy={busy} onPress={() => void ask()} />;
}

const styles = themed(() => StyleSheet.create({ count: { ...type.title, fontVariant: ['tabular-nums'] } }));
