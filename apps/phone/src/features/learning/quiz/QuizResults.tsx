/*
 * Shows how an attempt went: a ring with the percentage, the counts, a headline, the answers on
 * demand and a card of topics. The totals come from `result`, while the number of right answers is
 * worked out here from the replies in the store, with `missed` filling in where a reply has no
 * verdict. Retaking is left to the caller, and `doing` shows on the button while it starts.
 */
import { type AttemptResult, isRecorded, type Quiz } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { goBack } from '#/design/headers/go-back';
import type { IconName } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { Ring } from '#/design/status/Ring';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { Body } from '#/features/learning/kit/Body';
import { ExportButton } from '#/features/learning/kit/ExportButton';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { pointsOf, pts } from '#/features/learning/kit/points';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import type { LearnTool } from '#/features/learning/kit/tools';
import { trf } from '#/i18n/lookup';
import { AnswerReview } from './AnswerReview';
import type { QuizWork } from './quiz-attempt';
import { headline, TOPIC_LABEL, type TopicRow, topicRows } from './score-words';

interface QuizResultsProps {
  quiz: Quiz;
  /** With the answers, once they are there. */
  keyed: Quiz | null;
  /**
   * The source of the totals, of the missed ids and of the topics. The percentage isn't part of it
   * and is derived below.
   */
  result: AttemptResult;
  work: QuizWork;
  onRetake: () => void;
}

/**
 * Being a Record over the status, this fails to compile if a status is added without a look. The
 * tool sets the tile of a topic and the tone its pill.
 */
const TOPIC_LOOK: Record<
  TopicRow['status'],
  { tool: LearnTool; icon: IconName; tone: 'ok' | 'warn' | 'dim' }
> = {
  mastered: { tool: 'quiz', icon: 'trophy-outline', tone: 'ok' },
  getting_there: { tool: 'tutor', icon: 'trending-up-outline', tone: 'dim' },
  needs_work: { tool: 'grading', icon: 'locate-outline', tone: 'warn' },
};

export function QuizResults({ quiz, keyed, result, work, onRetake }: QuizResultsProps) {
  const { replies, doing } = useStore(work.state);
  // Closed at first, and AnswerReview isn't mounted until it is opened.
  const [isOpen, setOpen] = useState(false);
  const { title, mode } = quiz;
  const { score, max, missed, byTopic } = result;
  // A quiz worth no points would give 0/0, which is NaN, so it counts as 0. With 7 of 10 the share
  // is 0.7, shown as 70% in the success colour, which begins at exactly 0.6.
  const share = max === 0 ? 0 : score / max;
  // Counts questions and not points, so a partly right answer adds to the score but not to this.
  const correct = quiz.questions.filter(({ id }) => {
    const reply = replies[id];
    // A judged reply speaks for itself. A recorded one, or none at all, counts as right unless
    // `missed` lists it, so this relies on unanswered questions being in that list. With three
    // judged right, one judged wrong and one recorded but not missed, the count is 4.
    return reply && !isRecorded(reply) ? reply.correct : !missed.includes(id);
  }).length;
  // Without rows the whole section is left out, heading included.
  const rows = topicRows(byTopic);
  return (
    <>
      <LearnHeader
        title={verbatim(title)}
        right={<ExportButton kind={mode === 'test' ? 'test' : 'quiz'} id={quiz.id} title={title} />}
      />
      <Body>
        <View style={styles.score}>
          <Ring share={share} color={share >= 0.6 ? colors.success : colors.warning}>
            <Text maxFontSizeMultiplier={1.2} style={styles.percent}>
              {verbatim(trf('{percent}%', { percent: Math.round(share * 100) }))}
            </Text>
          </Ring>
          <Text style={styles.facts}>
            {verbatim(
              trf('{correct} of {total} correct · {score}/{max} points', {
                correct,
                total: quiz.questions.length,
                score: pts(score),
                max: pts(max),
              }),
            )}
          </Text>
          <Text role="heading" aria-level={2} style={styles.headline}>
            {headline(share)}
          </Text>
        </View>
        <View style={styles.buttons}>
          <Button
            kind="secondary"
            title={isOpen ? 'Hide answers' : 'Review answers'}
            expanded={isOpen}
            onPress={() => setOpen(!isOpen)}
            style={styles.half}
          />
          <Button title="Retake" busy={doing === 'start'} onPress={onRetake} style={styles.half} />
        </View>
        {isOpen ? <AnswerReview quiz={quiz} keyed={keyed} missed={missed} work={work} /> : null}
        {rows.length > 0 ? (
          <Section title="By topic">
            <Card>
              {rows.map(({ topic, score: own, max: most, status }) => {
                // `own` and `most` are the points of this topic, renamed because `score` and `max`
                // already stand for the whole quiz. The topic is also the key of its row, so no
                // two rows may share one.
                const { tool, icon, tone } = TOPIC_LOOK[status];
                return (
                  <Row
                    key={topic}
                    leading={<ToolTile tool={tool} icon={icon} />}
                    title={verbatim(topic)}
                    subtitle={verbatim(pointsOf(own, most))}
                    pill={<Pill label={TOPIC_LABEL[status]} tone={tone} />}
                  />
                );
              })}
            </Card>
          </Section>
        ) : null}
        <Button kind="ghost" title="Done" onPress={() => goBack('/')} />
      </Body>
    </>
  );
}

/**
 * Both buttons take half of the row, so the first keeps its width when its words change.
 */
const styles = themed(() =>
  StyleSheet.create({
    score: { alignItems: 'center', gap: space(2), paddingVertical: space(4) },
    percent: { ...type.title, fontVariant: ['tabular-nums'] },
    facts: { ...type.small, textAlign: 'center' },
    headline: { ...type.title3, textAlign: 'center' },
    buttons: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    half: { flex: 1 },
  }),
);
