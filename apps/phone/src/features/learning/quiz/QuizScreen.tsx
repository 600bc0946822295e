import { OpeningScreen } from '#/features/learning/kit/OpeningScreen';
import { useEdu } from '#/features/learning/useEdu';
import { useParams } from '#/features/shared/useParams';
import { loadQuiz } from './load-quiz';
import { QuizRun } from './QuizRun';

/** A quiz, whose answers are judged at once, or a test, which is judged at its end. */
export function QuizScreen() {
  const { id } = useParams<{ id: string }>();
  return <OneQuiz key={id} id={id} />;
}

function OneQuiz({ id }: { id: string }) {
  const record = useEdu(() => loadQuiz(id), { refocus: false });
  return record.data ? <QuizRun quiz={record.data} /> : <OpeningScreen title="Quiz" record={record} />;
}
