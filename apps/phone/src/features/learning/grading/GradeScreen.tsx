import { useLocalSearchParams } from 'expo-router';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { GradeRun } from './GradeRun';
import type { GradingRecord } from './grade-work';
import { useOnlyTeachers } from './useOnlyTeachers';

async function load(id: string): Promise<GradingRecord> {
  const [assignment, submissions, rubric] = await Promise.all([
    edu.assignment(id),
    edu.submissions(id),
    edu.rubric(id),
  ]);
  return { assignment, submissions, rubric };
}

/** Looks through what a class has handed in, answer by answer. */
export function GradeScreen() {
  const { id, submission } = useLocalSearchParams<{ id: string; submission?: string }>();
  return <OneAssignment key={id} id={id} submission={submission} />;
}

function OneAssignment({ id, submission }: { id: string; submission: string | undefined }) {
  const record = useEdu(() => load(id), { refocus: false });
  const isAllowed = useOnlyTeachers(id, record.data?.assignment.classId);
  if (record.data && isAllowed) return <GradeRun record={record.data} submission={submission} />;
  return (
    <Screen>
      <LearnHeader close title="Grading" />
      <Loaded record={record.data ? { ...record, data: null } : record}>{() => null}</Loaded>
    </Screen>
  );
}
