import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { isRecorded } from '@ruvo/protocol/learning/study-answers';
import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';
import { haptics } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { confirm, notice } from '#/design/overlays/dialog';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { orTell } from '#/features/learning/or-tell';
import { QuizIntro } from './QuizIntro';
import { QuizPlay } from './QuizPlay';
import { QuizResults } from './QuizResults';
import { useQuizWork } from './useQuizWork';

/** From the first look at a quiz to its results. */
export function QuizRun({ quiz }: { quiz: Quiz }) {
  const { work, attempt, result, doing } = useQuizWork(quiz);
  const [keyed, setKeyed] = useState<Quiz | null>(null);
  const isPlaying = attempt !== null && result === null;
  useLeaveQuestion(isPlaying);

  useEffect(() => {
    if (result !== 'submitted') return;
    const sent = "Your answers went to your teacher. You'll see your score when it's released.";
    void notice('Submitted', sent).then(() => goBack('/'));
  }, [result]);

  const start = () => {
    setKeyed(null);
    void orTell("Couldn't start", work.start);
  };

  async function finish(isTimeUp = false) {
    const isDone = await orTell("Couldn't finish", isTimeUp ? work.timeUp : work.finish);
    if (!isDone || work.state.getState().result === 'submitted') return;
    if (isTimeUp) void notice("Time's up", 'Your answers so far were submitted.');
    // Without it the results only say less.
    const withKey = await edu.quiz(quiz.id, { key: true }).catch(() => null);
    if (withKey?.hasKey) setKeyed(withKey);
  }

  async function answer() {
    const { index } = work.state.getState();
    if (!(await orTell("Couldn't check that", work.answer))) return;
    const reply = work.state.getState().replies[quiz.questions[index]?.id ?? ''];
    const isWrong = reply && !isRecorded(reply) && !reply.correct;
    haptics[isWrong ? 'error' : 'success']();
    if (quiz.mode === 'test') await next(index);
  }

  async function next(index = work.state.getState().index) {
    if (index + 1 < quiz.questions.length) work.go(index + 1);
    else await finish();
  }

  return (
    <Screen>
      {isPlaying ? (
        <QuizPlay
          quiz={quiz}
          work={work}
          onAnswer={() => void answer()}
          onNext={() => void next()}
          onFinish={() => void finish()}
          onTimeUp={() => void finish(true)}
        />
      ) : null}
      {!isPlaying && result !== null && result !== 'submitted' ? (
        <QuizResults quiz={quiz} keyed={keyed} result={result} work={work} onRetake={start} />
      ) : null}
      {result === null && !attempt ? (
        <QuizIntro quiz={quiz} busy={doing === 'start'} onStart={start} />
      ) : null}
    </Screen>
  );
}

/** Asks before an attempt is given up, whichever way somebody leaves. */
function useLeaveQuestion(isPlaying: boolean) {
  const navigation = useNavigation();
  usePreventRemove(isPlaying, ({ data }) => {
    void confirm({
      title: 'Leave this attempt?',
      message: "Your answers so far are saved, but the quiz won't be scored.",
      cancel: 'Stay',
      action: 'Leave',
      destructive: true,
    }).then((leaves) => leaves && navigation.dispatch(data.action));
  });
}
