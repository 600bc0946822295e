/*
 * Lays out the running attempt: a header with progress and clock, the current question, and a
 * footer with the buttons. What is asked and answered lives in the store of `work`; typing and
 * "Back" go straight to `work`, while answering, going on and finishing are left to the caller's
 * callbacks. The main button does double duty, sending the answer while there is no reply and
 * moving on once there is one.
 */
import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useSeen } from '#/features/approvals/useSeen';
import { Body } from '#/features/learning/kit/Body';
import { Footer } from '#/features/learning/kit/Footer';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { inOwnDigits } from '#/i18n/digits';
import { trf } from '#/i18n/lookup';
import { Countdown } from './Countdown';
import { QuestionView } from './QuestionView';
import { canSubmit } from './question-rules';
import type { QuizWork } from './quiz-attempt';

interface QuizPlayProps {
  quiz: Quiz;
  work: QuizWork;
  onAnswer: () => void;
  onNext: () => void;
  onFinish: () => void;
  /**
   * Called by the countdown, which stands in the header while a timed attempt runs. Without a
   * limit, or once the time is over, the "Finish" button takes its place.
   */
  onTimeUp: () => void;
}

/** One question at a time. */
export function QuizPlay({ quiz, work, onAnswer, onNext, onFinish, onTimeUp }: QuizPlayProps) {
  // Without a selector the whole state is read, so each change of it renders this anew.
  const { attempt, index, replies, doing, isOver } = useStore(work.state);
  const lift = useShrunkByKeyboard();
  const total = quiz.questions.length;
  const question = quiz.questions[index];
  // The key holds the two things that change what the main button does: "2 false" becomes "2 true"
  // when the third question gets its reply. It copes with a missing question, because hooks have
  // to run before the return below.
  const press = useSeen(`${index} ${question && question.id in replies}`);
  // An index outside the list, or a quiz without questions, shows nothing.
  if (!question) return null;

  const isTest = quiz.mode === 'test';
  const isLast = index === total - 1;
  const response = work.responseTo(question);
  // A reply moves the progress on by one question: at index 2 of 10 it is 0.2 before and 0.3
  // after.
  const reply = replies[question.id] ?? null;
  // Guards both ways to answer, the button and the keyboard's key. The button stays usable with a
  // reply, as it then calls `onNext`.
  const mayAnswer = !reply && !isOver && canSubmit(question, response);
  // Counts replies and not places, so going back in a test doesn't lower it.
  const answered = Object.keys(replies).length;

  return (
    <>
      <LearnHeader
        close
        title={verbatim(quiz.title)}
        progress={(index + (reply ? 1 : 0)) / total}
        right={
          <View style={styles.end}>
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.place}>
              {verbatim(inOwnDigits(`${index + 1}/${total}`))}
            </Text>
            {attempt?.timeLimitSec && !isOver ? (
              <Countdown work={work} onTimeUp={onTimeUp} />
            ) : (
              <Button
                kind="ghost"
                size="sm"
                title="Finish"
                accessibilityLabel="Finish now"
                busy={doing === 'finish'}
                onPress={onFinish}
              />
            )}
          </View>
        }
      />
      <Animated.View style={[styles.page, lift]}>
        {/* Everything comes anew with each question, so the keyboard begins at its top. */}
        <Fragment key={question.id}>
          <Body>
            <QuestionView
              q={question}
              index={index}
              total={total}
              response={response}
              onChange={(next) => work.respond(question, next)}
              reply={reply}
              locked={isOver || doing !== null}
              onSubmit={() => mayAnswer && onAnswer()}
            />
          </Body>
          <Footer>
            <View style={styles.buttons}>
              {isTest && index > 0 ? (
                <Button
                  kind="secondary"
                  title="Back"
                  disabled={doing !== null}
                  onPress={() => press(() => work.go(index - 1))}
                />
              ) : null}
              <Button
                title={mainTitle(isTest, isLast, reply !== null)}
                busy={doing !== null}
                disabled={!reply && !mayAnswer}
                onPress={() => press(reply ? onNext : onAnswer)}
                style={styles.main}
              />
            </View>
            {isTest && answered > 0 ? (
              <Text style={styles.answered}>
                {verbatim(trf('{count} of {total} answered', { count: answered, total }))}
              </Text>
            ) : null}
          </Footer>
        </Fragment>
      </Animated.View>
    </>
  );
}

/**
 * A test keeps its words whether or not the question has a reply, since saving leads straight on.
 * A quiz stops in between: "Check" turns into "Next question", or into "See results" at the last
 * one.
 */
function mainTitle(isTest: boolean, isLast: boolean, isAnswered: boolean) {
  if (isTest) return isLast ? 'Submit test' : 'Save and next';
  if (!isAnswered) return 'Check';
  return isLast ? 'See results' : 'Next question';
}

const styles = themed(() =>
  StyleSheet.create({
    page: { flex: 1 },
    end: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    place: { ...type.small, fontVariant: ['tabular-nums'] },
    buttons: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    main: { flexGrow: 1, flexShrink: 1 },
    answered: { ...type.small, textAlign: 'center' },
  }),
);
