/*
 * Loads one assignment of a class and shows it by role: a student gets StudentView, any other role
 * gets TeacherView. The load function gathers the assignment, its class, the submissions and the
 * rubric into one ClassWork, useEdu runs it, and Loaded passes the result to the view. The header
 * has a general title until that record is there.
 */
import type { Assignment, SchoolClass, Submission } from '@ruvo/protocol/learning/class-answers';
import type { RubricItem } from '@ruvo/protocol/learning/grading-records';
import { verbatim } from '#/design/text/verbatim';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { dueLabel } from '#/features/learning/kit/due-label';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { useParams } from '#/features/shared/useParams';
import { joined } from '#/i18n/joined';
import { StudentView } from './StudentView';
import { TeacherView } from './TeacherView';

export interface ClassWork {
  assignment: Assignment;
  classroom: SchoolClass;
  /** A student has at most one: their own. */
  submissions: readonly Submission[];
  rubric: readonly RubricItem[];
}

async function load(id: string): Promise<ClassWork> {
  // Has to come first, because the class can only be asked for with the classId found in it. The
  // other three requests don't need each other and run at once.
  const assignment = await edu.assignment(id);
  // Stops before a request is made for a class that doesn't exist.
  if (!assignment.classId) {
    throw new Error('This is a personal grading batch. Open it from its card in the chat.');
  }
  const [classroom, submissions, rubric] = await Promise.all([
    edu.class(assignment.classId),
    edu.submissions(id),
    // Without it only the marks of its items are missing.
    edu.rubric(id).catch(() => []),
  ]);
  const [own] = submissions;
  // A student's own submission is fetched once more by its id, and that answer replaces the list.
  // If there is none yet, the empty list stays. For other roles the list goes through as it came.
  // A failure of this extra request fails the whole load.
  const shown = classroom.role === 'student' && own ? [await edu.submission(own.id)] : submissions;
  return { assignment, classroom, submissions: shown, rubric };
}

/** One assignment of a class, for who does it and for who has set it. */
export function AssignmentScreen() {
  const { id } = useParams<{ id: string }>();
  // The key mounts a fresh component for another id, so the record of the previous assignment
  // isn't carried over.
  return <OneAssignment key={id} id={id} />;
}

function OneAssignment({ id }: { id: string }) {
  const record = useEdu(() => load(id), { failed: "Couldn't open this assignment." });
  const { data } = record;
  return (
    <Screen>
      <LearnHeader
        title={data ? verbatim(data.assignment.title) : 'Assignment'}
        subtitle={data ? verbatim(joined(data.classroom.name, dueLabel(data.assignment.dueAt))) : undefined}
      />
      <Loaded record={record}>
        {(work) =>
          work.classroom.role === 'student' ? (
            <StudentView work={work} />
          ) : (
            <TeacherView work={work} reload={record.reload} />
          )
        }
      </Loaded>
    </Screen>
  );
}
