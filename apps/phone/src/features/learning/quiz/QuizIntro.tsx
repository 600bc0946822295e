import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { exportPdf } from '#/features/learning/exporting';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { useExport } from '#/features/learning/kit/useExport';
import { joined } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';

interface QuizIntroProps {
  quiz: Quiz;
  busy: boolean;
  onStart: () => void;
}

/** What comes, before the clock begins to run. */
export function QuizIntro({ quiz, busy, onStart }: QuizIntroProps) {
  const { title, mode, questions, timeLimitSec } = quiz;
  const isTest = mode === 'test';
  const points = questions.reduce((sum, question) => sum + question.points, 0);
  const facts = joined(
    trn(questions.length, 'one:{n} question|other:{n} questions'),
    timeLimitSec ? trn(Math.round(timeLimitSec / 60), 'one:{n} minute|other:{n} minutes') : null,
    trn(points, 'one:{n} point|other:{n} points'),
  );
  return (
    <>
      <LearnHeader title={verbatim(title)} right={<ExportButton quiz={quiz} />} />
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

export function ExportButton({ quiz: { id, title, mode } }: { quiz: Quiz }) {
  const { exporting, start } = useExport(() => exportPdf(mode === 'test' ? 'test' : 'quiz', id, { title }));
  return (
    <IconButton
      icon="share-outline"
      label="Export PDF"
      color={colors.text}
      busy={exporting}
      onPress={start}
    />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    intro: { alignItems: 'center', gap: space(3), paddingVertical: space(8) },
    title: { ...type.title2, textAlign: 'center' },
    facts: { ...type.body, color: colors.textDim, textAlign: 'center', maxWidth: 360 },
  }),
);
