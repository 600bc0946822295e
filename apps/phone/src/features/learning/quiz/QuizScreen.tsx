import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useLocalSearchParams } from 'expo-router';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded, LoadFailed } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { QuizRun } from './QuizRun';

/** A quiz, whose answers are judged at once, or a test, which is judged at its end. */
export function QuizScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <OneQuiz key={id} id={id} />;
}

function OneQuiz({ id }: { id: string }) {
  const record = useEdu<Quiz>(() => edu.quiz(id), { refocus: false });
  if (record.data && record.data.questions.length > 0) return <QuizRun quiz={record.data} />;
  return (
    <Screen>
      <LearnHeader title="Quiz" />
      <Loaded record={record}>
        {() => <LoadFailed message="This quiz has no questions yet." onRetry={record.reload} />}
      </Loaded>
    </Screen>
  );
}
