import type { AnswerFeedback } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';

interface FeedbackViewProps {
  fb: AnswerFeedback;
  q: Pick<QuizQuestion, 'kind'>;
}

interface Verdict {
  icon: IconName;
  title: Words;
  color: string;
  background: string;
}

function verdictOf({ correct, score, max }: AnswerFeedback): Verdict {
  if (correct) {
    return {
      icon: 'checkmark-circle',
      title: 'Correct',
      color: colors.successText,
      background: colors.successSoft,
    };
  }
  if (score > 0) {
    const title = verbatim(trf('Partly right · {score}/{max}', { score, max }));
    return { icon: 'ellipse-outline', title, color: colors.warnText, background: colors.warnSoft };
  }
  return {
    icon: 'close-circle',
    title: 'Not quite',
    color: colors.dangerText,
    background: colors.dangerSoft,
  };
}

/** These show the right answer by their marks. */
const MARKED = ['mcq', 'multi', 'truefalse'];

function answerIn({ correct, expected }: AnswerFeedback, kind: QuizQuestion['kind']): string | null {
  if (correct || !expected || MARKED.includes(kind)) return null;
  const shown = kind === 'math' && !expected.includes('$') ? `$${expected}$` : expected;
  return trf('**Answer:** {answer}', { answer: shown });
}

/** What came of an answer, and why. */
export function FeedbackView({ fb, q }: FeedbackViewProps) {
  const { icon, title, color, background } = verdictOf(fb);
  const texts = [fb.feedback_md, answerIn(fb, q.kind), fb.explanation_md].filter((text) => text);
  return (
    <View style={[styles.box, { backgroundColor: background }]}>
      <View style={styles.head}>
        <Icon name={icon} size={20} color={color} />
        <Text role="heading" aria-level={3} style={[type.heading, styles.title, { color }]}>
          {title}
        </Text>
      </View>
      {texts.map((text, index) => (
        <Markdown key={index} text={text ?? ''} size="sm" tight />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { gap: space(2), padding: space(4), borderRadius: radius.field },
  head: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  title: { flex: 1 },
});
