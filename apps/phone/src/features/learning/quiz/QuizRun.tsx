/*
 * Drives a quiz through intro, play and results, choosing the view from `attempt` and `result`.
 * The steps of `work` run through `tell`, which yields false on a failure so that nothing follows
 * from it. Leaving is questioned only between the start and a result.
 */
import { isRecorded, type Quiz } from '@ruvo/protocol/learning/study-answers';
import { haptic } from '#/design/buttons/haptic';
import { useKeepScreens } from '#/design/keep-screens';
import { confirm } from '#/design/overlays/dialog';
import { Screen } from '#/design/work-kit/Screen';
import { getOrTell } from '#/features/shared/do-or-tell';
import { useIsHere } from '#/features/shared/useIsHere';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import { QuizIntro } from './QuizIntro';
import { QuizPlay } from './QuizPlay';
import { QuizResults } from './QuizResults';
import type { QuizWork } from './quiz-attempt';
import { useOutcome } from './useOutcome';
import { useQuizWork } from './useQuizWork';

/** Once the time is over, or the last answer has arrived, there are results to see. */
async function asksToLeave({ state }: QuizWork) {
  const over = new AbortController();
  // Aborts the signal that the dialog was given, as its question no longer holds.
  const end = state.subscribe(({ isOver, result }, before) => {
    if (isOver !== before.isOver || result !== before.result) over.abort();
  });
  const leaves = await confirm({
    title: 'Leave this attempt?',
    message: "Your answers so far are saved, but the quiz won't be scored.",
    cancel: 'Stay',
    action: 'Leave',
    destructive: true,
    until: over.signal,
  });
  // Ends the subscription, or the store would go on calling it after the dialog has closed.
  end();
  return leaves;
}

/** From the first look at a quiz to its results. */
export function QuizRun({ quiz }: { quiz: Quiz }) {
  const { work, giveUp, attempt, result, doing } = useQuizWork(quiz);
  const keyed = useOutcome(quiz, work);
  const tell = useTelling();
  useKeepScreens(attempt !== null);
  // "submitted" counts as a result here, so leaving is no longer questioned then.
  useLeaveQuestion(attempt !== null && result === null, mayLeave, { isKept: true });

  async function mayLeave() {
    const leaves = await asksToLeave(work);
    if (leaves) giveUp();
    return leaves;
  }

  // Steps are passed without their object, so they must work without `this`.
  const start = () => void tell("Couldn't start", work.start);
  const finish = () => tell("Couldn't finish", work.finish);

  async function answer() {
    // Read before the wait, so that the reply and the next place belong to the question that was
    // answered.
    const { index } = work.state.getState();
    if (!(await tell("Couldn't check that", work.answer))) return;
    const reply = work.state.getState().replies[quiz.questions[index]?.id ?? ''];
    // A recorded reply has no verdict and feels like a success.
    const isWrong = reply && !isRecorded(reply) && !reply.correct;
    haptic[isWrong ? 'error' : 'success']();
    if (quiz.mode === 'test') await next(index);
  }

  // Of ten questions, index 8 goes on to 9, and 9 finishes.
  async function next(index = work.state.getState().index) {
    if (index + 1 < quiz.questions.length) work.go(index + 1);
    else await finish();
  }

  function content() {
    if (!attempt) return <QuizIntro quiz={quiz} busy={doing === 'start'} onStart={start} />;
    // "submitted" is not a score yet, so the play view stays.
    if (result !== null && result !== 'submitted') {
      return <QuizResults quiz={quiz} keyed={keyed} result={result} work={work} onRetake={start} />;
    }
    return (
      <QuizPlay
        quiz={quiz}
        work={work}
        onAnswer={() => void answer()}
        onNext={() => void next()}
        onFinish={() => void finish()}
        onTimeUp={() => void tell("Couldn't finish", work.timeUp)}
      />
    );
  }
  return <Screen>{content()}</Screen>;
}

/** Who has left the screen hears no more of what failed there. */
function useTelling() {
  const isHere = useIsHere();
  return (title: string, step: () => Promise<boolean>) =>
    getOrTell(title, () =>
      step().catch((error) => {
        // Looked up when the step fails, not when it began.
        if (isHere.current) throw error;
        return false;
      }),
    );
}
