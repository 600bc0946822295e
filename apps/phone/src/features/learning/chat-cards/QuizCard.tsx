/*
 * Lets a quiz be taken inside the chat: one question at a time, each checked before the next, and
 * the score at the end. The position, the replies and the result live in a store that belongs to
 * the quiz work, and the parts here subscribe to it instead of passing changes to each other.
 * Checking adds a reply, a reply turns the button into the one that leads on, and moving past the
 * last question or receiving a result brings up the score.
 */
import { isRecorded, type Quiz } from '@ruvo/protocol/learning/study-answers';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { Press } from '#/features/approvals/AnswerRow';
import { useSeen } from '#/features/approvals/useSeen';
import { exportPdf } from '#/features/learning/exporting';
import { pointsOf } from '#/features/learning/kit/points';
import { useExport } from '#/features/learning/kit/useExport';
import { openItem } from '#/features/learning/open-item';
import { loadQuiz } from '#/features/learning/quiz/load-quiz';
import { QuestionView } from '#/features/learning/quiz/QuestionView';
import { canSubmit } from '#/features/learning/quiz/question-rules';
import type { QuizWork } from '#/features/learning/quiz/quiz-attempt';
import { handedInWords, tally } from '#/features/learning/quiz/score-words';
import { doOrTell, getOrTell } from '#/features/shared/do-or-tell';
import { inOwnDigits } from '#/i18n/digits';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { quizWorkOf } from './quiz-cards';
import { Shell, Waiting } from './Shell';
import { useEduCard } from './useEduCard';

interface QuizCardProps {
  id: string;
  label: string;
}

/** A quiz that is answered in the chat, question by question. */
export function QuizCard({ id, label }: QuizCardProps) {
  const { data, error } = useEduCard('quiz', id, () => loadQuiz(id));
  return data ? <OneQuiz quiz={data} /> : <Waiting tool="quiz" label={label} error={error} />;
}

function OneQuiz({ quiz }: { quiz: Quiz }) {
  // The work is looked up by chat session and quiz, with null for the session where no chat
  // surrounds the card.
  const work = quizWorkOf(use(ChatSessionContext)?.sessionId ?? null, quiz);
  const { index, replies, result } = useStore(work.state);
  const total = quiz.questions.length;
  // Undefined in two cases, both of which lead to the score: there is a result, or the index has
  // moved past the last question.
  const question = result ? undefined : quiz.questions[index];
  const isAnswered = question !== undefined && question.id in replies;
  // The key changes with the question and again once it is answered, as from `q1 false` to `q1
  // true`. These are the moments when another button takes the place of the one just pressed.
  const press = useSeen(`${question?.id} ${isAnswered}`);
  const sub = joined(trn(total, 'one:{n} question|other:{n} questions'), tr('answers checked as you go'));
  // An answered question counts as passed: at index 2 of 5 the bar goes from 0.4 to 0.6 with the
  // reply. It is drawn only while there is a question, so a total of zero never reaches it.
  const share = (index + (isAnswered ? 1 : 0)) / total;
  return (
    <Shell
      tool="quiz"
      title={verbatim(quiz.title)}
      sub={verbatim(sub)}
      right={
        question ? <Text style={styles.place}>{verbatim(inOwnDigits(`${index + 1}/${total}`))}</Text> : null
      }
    >
      {question ? (
        <>
          <ProgressBar share={share} height={3} />
          <Question key={question.id} quiz={quiz} work={work} press={press} />
        </>
      ) : (
        <Score quiz={quiz} work={work} press={press} />
      )}
    </Shell>
  );
}

interface PartProps {
  quiz: Quiz;
  work: QuizWork;
  press: Press;
}

/**
 * Answers and shows one question. The parent gives it the question's id as key, so each question
 * starts with fresh component state.
 */
function Question({ quiz, work, press }: PartProps) {
  const { index, replies, doing } = useStore(work.state);
  const question = quiz.questions[index];
  if (!question) return null;
  const response = work.responseTo(question);
  const reply = replies[question.id] ?? null;
  // Guards both ways of submitting, the button and the question's own `onSubmit`, so an answered
  // or incomplete question isn't sent.
  const mayCheck = !reply && canSubmit(question, response);
  const isLast = index === quiz.questions.length - 1;
  const check = () => void doOrTell("Couldn't check that", work.answer);
  // On the last question there are two ways on. If the reply was checked, finishing runs in the
  // background and its failure is ignored, as the score can be added up from the replies. If it
  // was only recorded, finishing is awaited, and a failure keeps the reader on this question.
  async function next() {
    // The score is known here already, unless answers were only taken down.
    if (isLast && !isRecorded(reply)) void work.finish().catch(() => {});
    else if (isLast && !(await getOrTell("Couldn't finish", work.finish))) return;
    // After the last question this sets the index to the number of questions, where none is found
    // and the score takes over.
    work.go(index + 1);
  }
  return (
    <>
      <QuestionView
        compact
        q={question}
        index={index}
        total={quiz.questions.length}
        response={response}
        onChange={(changed) => work.respond(question, changed)}
        reply={reply}
        locked={doing === 'answer'}
        onSubmit={() => mayCheck && check()}
      />
      <View style={styles.foot}>
        <IconButton
          icon="expand-outline"
          label="Open full screen"
          onPress={() => openItem('quiz', quiz.id)}
        />
        {reply ? (
          <Button
            size="md"
            title={isLast ? 'See score' : 'Next question'}
            busy={doing === 'finish'}
            onPress={() => press(() => void next())}
          />
        ) : (
          <Button
            size="md"
            title="Check"
            busy={doing !== null}
            disabled={!mayCheck}
            onPress={() => press(check)}
          />
        )}
      </View>
    </>
  );
}

/**
 * A result of `submitted` has no points to show, so there are words in their place and no way to
 * retake. Otherwise the result's points are used, or the sum of the replies for as long as the
 * result hasn't arrived.
 */
function Score({ quiz, work, press }: PartProps) {
  const { replies, result, doing } = useStore(work.state);
  const { exporting, start } = useExport(() => exportPdf('quiz', quiz.id, { title: quiz.title }));
  return (
    <>
      {result === 'submitted' ? (
        <Text style={type.small}>{verbatim(handedInWords(work.unsent()))}</Text>
      ) : (
        <Points {...(result ?? tally(Object.values(replies)))} />
      )}
      <View style={styles.foot}>
        <Button kind="ghost" size="md" title="Export PDF" busy={exporting} onPress={start} />
        <Button
          kind="secondary"
          size="md"
          title="Open full screen"
          onPress={() => openItem('quiz', quiz.id)}
        />
        {result === 'submitted' ? null : (
          <Button
            size="md"
            title="Retake"
            busy={doing === 'start'}
            onPress={() => press(() => void doOrTell("Couldn't start", work.start))}
          />
        )}
      </View>
    </>
  );
}

/**
 * Rounded to a whole percent, so 7 of 9 gives 78. A quiz worth no points shows 0 instead of
 * dividing by zero.
 */
function Points({ score, max }: { score: number; max: number }) {
  const percent = max > 0 ? Math.round((score / max) * 100) : 0;
  return (
    <View style={styles.score}>
      <Text style={styles.percent}>{verbatim(trf('{percent}%', { percent }))}</Text>
      <Text style={type.small}>{verbatim(pointsOf(score, max))}</Text>
    </View>
  );
}

/**
 * The foot wraps, so that long labels or large text move a button to the next row instead of
 * squeezing it.
 */
const styles = themed(() =>
  StyleSheet.create({
    place: { ...type.small, fontVariant: ['tabular-nums'] },
    foot: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: space(2),
    },
    score: { flexDirection: 'row', alignItems: 'baseline', gap: space(3) },
    percent: { ...type.title, fontVariant: ['tabular-nums'] },
  }),
);
