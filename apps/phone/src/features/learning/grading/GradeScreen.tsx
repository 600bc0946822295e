import { Redirect } from 'expo-router';
import { edu } from '#/features/learning/edu';
import { OpeningScreen } from '#/features/learning/kit/OpeningScreen';
import { useEdu } from '#/features/learning/useEdu';
import { useParams } from '#/features/shared/useParams';
import { GradeRun } from './GradeRun';
import type { GradingRecord } from './grade-work';

const STUDENT = 'student';

async function load(id: string): Promise<GradingRecord | typeof STUDENT> {
  const asked = edu.assignment(id);
  const lists = Promise.all([edu.submissions(id), edu.rubric(id)]);
  // A student may be refused them, and is led elsewhere.
  lists.catch(() => {});
  const assignment = await asked;
  if (assignment.classId && (await edu.class(assignment.classId)).role === STUDENT) return STUDENT;
  const [submissions, rubric] = await lists;
  return { assignment, submissions, rubric };
}

/** Looks through what a class has handed in, answer by answer. */
export function GradeScreen() {
  const { id, submission } = useParams<{ id: string; submission?: string }>();
  return <OneAssignment key={id} id={id} submission={submission} />;
}

function OneAssignment({ id, submission }: { id: string; submission: string | undefined }) {
  const record = useEdu(() => load(id), { refocus: false, failed: "Couldn't load submissions." });
  const { data } = record;
  // A link to an assignment leads a student to their own work.
  if (data === STUDENT) return <Redirect href={`/learn/assignment/${id}`} />;
  if (data) return <GradeRun record={data} submission={submission} />;
  return <OpeningScreen close title="Grading" record={record} />;
}
