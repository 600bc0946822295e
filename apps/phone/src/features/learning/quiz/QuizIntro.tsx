/*
 * Shows the title, the facts and the rules of a quiz or test, with a button to start it. It holds
 * no state: `onStart` asks the caller to begin, and `busy` comes back while that runs. The one
 * thing it sets going by itself is the loading of the typesetter, if a question seems to need it.
 */
import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Body } from '#/features/learning/kit/Body';
import { ExportButton } from '#/features/learning/kit/ExportButton';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { pointsText } from '#/features/learning/kit/points';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { useTypesetter } from '#/features/rich-text/typesetter';
import { joined } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';

interface QuizIntroProps {
  quiz: Quiz;
  /**
   * True while the attempt is being started, which shows on the button.
   */
  busy: boolean;
  onStart: () => void;
}

/**
 * Looks for a dollar sign in the prompt and in the choices. A price such as $5 counts as well,
 * which costs no more than a load that wasn't needed.
 */
const holdsFormula = ({ prompt_md, choices = [] }: QuizQuestion) =>
  [prompt_md, ...choices.map(({ md }) => md)].some((text) => text.includes('$'));

/** What comes, before the clock begins to run. */
export function QuizIntro({ quiz, busy, onStart }: QuizIntroProps) {
  const { title, mode, questions, timeLimitSec } = quiz;
  const isTest = mode === 'test';
  // Loads meanwhile, so that the first question comes whole.
  useTypesetter(questions.some(holdsFormula));
  // A question without points counts as 1, as in QuestionView: questions with none, 2 and none
  // make 4.
  const points = questions.reduce((sum, { points: own = 1 }) => sum + own, 0);
  // The limit is in seconds and shown in whole minutes, so 90 reads as 2 minutes. Without a limit,
  // or with 0, that part is left out.
  const facts = joined(
    trn(questions.length, 'one:{n} question|other:{n} questions'),
    timeLimitSec ? trn(Math.round(timeLimitSec / 60), 'one:{n} minute|other:{n} minutes') : null,
    pointsText(points),
  );
  return (
    <>
      <LearnHeader
        title={verbatim(title)}
        right={<ExportButton kind={mode === 'test' ? 'test' : 'quiz'} id={quiz.id} title={title} />}
      />
      <Body>
        <View style={styles.intro}>
          <ToolTile tool={isTest ? 'test' : 'quiz'} size={44} />
          <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
            {verbatim(title)}
          </Text>
          <Text style={styles.facts}>{verbatim(facts)}</Text>
          <Text style={styles.facts}>
            {isTest
              ? 'Timed like the real thing. Answers are revealed at the end, with a breakdown by topic.'
              : 'Each answer is checked as you go, with an explanation.'}
          </Text>
        </View>
        <Button title={isTest ? 'Start test' : 'Start quiz'} busy={busy} onPress={onStart} />
      </Body>
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    intro: { alignItems: 'center', gap: space(3), paddingVertical: space(8) },
    title: { ...type.title2, textAlign: 'center' },
    facts: { ...type.body, color: colors.textDim, textAlign: 'center', maxWidth: 360 },
  }),
);
