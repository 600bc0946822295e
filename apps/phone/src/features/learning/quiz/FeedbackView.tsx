/*
 * Shows the verdict on a judged answer as a tinted box, with an icon and a title on top and up to
 * three pieces of Markdown below. verdictOf turns the score into a look, and FeedbackView decides
 * which texts go under it. Nothing is kept between renders, so the box follows from its props
 * alone.
 */
import type { AnswerFeedback } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { isText } from '@ruvo/protocol/values/json-record';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';
import { answerLine } from './answer-line';
import { feedbackText } from './feedback-text';

interface FeedbackViewProps {
  fb: AnswerFeedback;
  q: Pick<QuizQuestion, 'kind'>;
  /** The choices aren't shown beside it. */
  alone?: boolean;
}

interface Verdict {
  icon: IconName;
  title: Words;
  color: string;
  background: string;
}

/**
 * `correct` is asked first, so a right answer never reads as partly right. Otherwise the score
 * decides: 1 of 2 gives "Partly right · 1/2", and 0 gives "Not quite".
 */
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

/** While these can be seen, their marks show the right answer. */
const MARKED = ['mcq', 'multi', 'truefalse'];

/** What came of an answer, and why. */
export function FeedbackView({ fb, q, alone = false }: FeedbackViewProps) {
  const { icon, title, color, background } = verdictOf(fb);
  const { correct, expected, feedback_md, explanation_md } = fb;
  // A wrong "mcq" beside its choices gets no answer line, but gets one when `alone` is set. A
  // wrong "order" gets it either way, provided `expected` is there.
  const tellsAnswer = !correct && expected && (alone || !MARKED.includes(q.kind));
  // The order is what the reader sees: remarks, right answer, explanation. A part that doesn't
  // apply is no text here, and the filter drops it.
  const texts = [
    feedback_md && feedbackText(feedback_md),
    tellsAnswer && answerLine(expected, q.kind),
    explanation_md,
  ].filter(isText);
  return (
    <View style={[styles.box, { backgroundColor: background }]}>
      <View style={styles.head}>
        <Icon name={icon} size={20} color={color} />
        <Text role="heading" aria-level={3} style={[type.heading, styles.title, { color }]}>
          {title}
        </Text>
      </View>
      {texts.map((text, index) => (
        <Markdown key={index} text={text} size="sm" tight />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { gap: space(2), padding: space(4), borderRadius: radius.field },
  head: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  title: { flex: 1 },
});
