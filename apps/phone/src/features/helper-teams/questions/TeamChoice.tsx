/*
 * Lets the user pick between a smart and a full team, with a countdown to the automatic pick.
 * TeamChoice compares the recorded answer with what was picked on this phone and draws either
 * OpenChoice or a line with the outcome. A press goes to chooseTeam, and the given answer it
 * leaves is what closes the card before the service's own answer arrives. The countdown only
 * informs: reaching zero sends nothing from here.
 */
import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { swarmMs } from '@ruvo/client/helper-teams/read-values';
import {
  TEAM_CHOICE_SECONDS,
  type TeamChoiceQuestion,
  type TeamMode,
  teamChoiceModeOf,
} from '@ruvo/client/helper-teams/team-choice';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { chooseTeam } from '#/features/helper-teams/state/actions';
import { useGivenAnswer } from '#/features/helper-teams/state/given-answers';
import { useServerNow } from '#/features/shared/useServerNow';
import { tr, trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { Answered } from './Answered';
import { AskCard } from './AskCard';
import { isOpen } from './is-open';
import type { QuestionProps } from './Question';

interface TeamChoiceProps extends QuestionProps {
  choice: TeamChoiceQuestion;
}

/**
 * Kept untranslated; outcomeOf and countdownText pass them through tr when they build their
 * sentences.
 */
const NAMES: Record<TeamMode, string> = { smart: 'Smart team', full: 'Full team' };
/** What is advised stands last, where the thumb is. */
const BUTTONS: readonly TeamMode[] = ['full', 'smart'];

/** How big a team to run. The service picks by itself when nobody does in time. */
export function TeamChoice({ run, question, answer, choice }: TeamChoiceProps) {
  const given = useGivenAnswer(answerKey(run.id, question.id));
  // Stays undefined after a failed send, so the choice opens again and shows the error.
  const picked = given?.failed === false ? teamChoiceModeOf(given.text) : undefined;
  if (isOpen(run, question, answer) && !picked) {
    return <OpenChoice run={run} question={question} choice={choice} isUnheard={given !== undefined} />;
  }
  // A recorded answer decides alone: if no mode can be read from it, the line is just "Answered",
  // even when something was picked here. Without one, the local pick comes before the choice
  // stored on the run.
  const mode = answer ? teamChoiceModeOf(answer.body) : (picked ?? run.choice?.mode);
  return <Answered>{mode ? verbatim(outcomeOf(mode, answer?.meta?.via === 'timer')) : 'Answered'}</Answered>;
}

/**
 * Only an answer whose meta says "timer" is worded as automatic, so a pick that still waits for
 * its answer reads as the user's own.
 */
const outcomeOf = (mode: TeamMode, byTimer: boolean) =>
  byTimer
    ? trf('Answered automatically after {seconds} s: {text}', {
        seconds: TEAM_CHOICE_SECONDS,
        text: tr(NAMES[mode]),
      })
    : trf('You chose {choice}.', { choice: tr(NAMES[mode]) });

interface OpenChoiceProps extends Omit<TeamChoiceProps, 'answer'> {
  isUnheard: boolean;
}

function OpenChoice({ run, question, choice, isUnheard }: OpenChoiceProps) {
  // These fill the texts below: with fullX 4 and cap 3 they read "about 4×" and "up to 3". A
  // nearLimit of null hides the sentence on today's allowance; 0 would still show it.
  const { cap, fullX, nearLimit } = choice;
  const text = trf(
    'A full team runs several helpers at the same time and uses about {fullX}× the AI of a normal answer. A smart team uses only the helpers this task needs, up to {cap}, and costs less.',
    { fullX, cap },
  );
  const hints: Record<TeamMode, string> = {
    smart: trf('Only the helpers this task needs, up to {cap}. Recommended.', { cap }),
    full: trf('The whole team, as planned. About {fullX}× a normal answer.', { fullX }),
  };
  // The spoken text holds the seconds left at this render. AskCard announces an id once, so later
  // renders with fewer seconds don't speak again.
  return (
    <AskCard
      id={answerKey(run.id, question.id)}
      icon="people-outline"
      heading="This will use a lot of your allowance"
      spoken={speak(verbatim(text), countdownText(question.created_at, ostrel.serverTime.now())).verbatim}
    >
      <Text style={type.small}>{verbatim(text)}</Text>
      {nearLimit === null ? null : (
        <Text style={type.small}>
          {verbatim(
            trf('You have used {percent}% of today’s allowance, so Smart team is the safer choice.', {
              percent: nearLimit,
            }),
          )}
        </Text>
      )}
      <Countdown since={question.created_at} />
      <View>
        <AnswerRow>
          {(press) =>
            BUTTONS.map((mode) => (
              <Button
                key={mode}
                kind={mode === 'smart' ? 'primary' : 'secondary'}
                size="md"
                title={mode === 'smart' ? 'Smart team (cheaper)' : NAMES.full}
                hint={verbatim(hints[mode])}
                style={styles.size}
                onPress={() => press(() => void chooseTeam(run, question, mode))}
              />
            ))
          }
        </AnswerRow>
        <ErrorText>{isUnheard ? 'Couldn’t send your answer. Try again.' : null}</ErrorText>
      </View>
    </AskCard>
  );
}

/**
 * Used for both the announcement and the visible timer, so they are worded alike.
 */
const countdownText = (since: unknown, now: number) =>
  verbatim(
    trf('Picking “{choice}” in {seconds} s', { choice: tr(NAMES.smart), seconds: secondsLeft(since, now) }),
  );

/**
 * A component of its own, so that each tick redraws this line and not the buttons.
 */
const Countdown = ({ since }: { since: unknown }) => (
  <Text role="timer" style={styles.countdown}>
    {countdownText(since, useServerNow(1000))}
  </Text>
);

/** Without a time at which the question was asked, all of it is left. */
function secondsLeft(since: unknown, now: number) {
  // A time that can't be read, or is 0, is replaced by now, which makes the time passed 0.
  const passed = (now - (swarmMs(since) || now)) / 1000;
  // Rounded up, then kept between 0 and the full time. If the full time were 30, then 4.2 s passed
  // leaves 25.8 and shows 26; a question dated slightly ahead of now shows 30 rather than more,
  // and a late one stays at 0.
  return Math.min(TEAM_CHOICE_SECONDS, Math.max(0, Math.ceil(TEAM_CHOICE_SECONDS - passed)));
}

const styles = themed(() =>
  StyleSheet.create({
    countdown: { ...type.small, fontVariant: ['tabular-nums'] },
    size: { flexGrow: 1 },
  }),
);
