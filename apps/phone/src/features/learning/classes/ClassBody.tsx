/*
 * Lays out a loaded class for its reader. Who teaches sees the counts, the join code and drafts
 * marked as such, while a student sees a line about the tutoring policy instead of counts and
 * code. Both get the list of assignments, whose rows lead to the assignment's screen. The people
 * come last, and only if there are any.
 */
import type { Assignment, ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import { router } from 'expo-router';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { Section } from '#/design/work-kit/Section';
import { dueLabel } from '#/features/learning/kit/due-label';
import { ptsText } from '#/features/learning/kit/points';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { rosterOrder, tutoringLine } from './class-rules';
import { JoinCode } from './JoinCode';
import { Stat, Stats } from './Stat';

/**
 * The loader in ClassScreen fills this. The list of members is empty for a student, and also when
 * it couldn't be loaded, so an empty list doesn't prove that the class has no people.
 */
export interface ClassRecord {
  classroom: SchoolClass;
  assignments: readonly Assignment[];
  /** Only its teachers know them. */
  members: readonly ClassMember[];
}

/** What a class shows to who learns in it, or to who teaches it. */
export function ClassBody({ classroom, assignments, members }: ClassRecord) {
  // Every role except student counts as teaching here, so an assistant sees the counts and the
  // code too.
  const isTeacher = classroom.role !== 'student';
  // A class without counts shows zeros. The number of assignments comes from these counts and not
  // from the length of the list below, so the two needn't agree. It is renamed because the prop
  // already has that name.
  const { students = 0, assignments: works = 0, toGrade = 0 } = classroom.counts ?? {};
  // Stays null for teachers, which leaves the line out.
  const tutoring = isTeacher ? null : tutoringLine(classroom.policy);
  const people = rosterOrder(members);
  return (
    <>
      {isTeacher ? (
        <Stats>
          <Stat value={students} label={students === 1 ? 'student' : 'students'} />
          <Stat value={works} label={works === 1 ? 'assignment' : 'assignments'} />
          <Stat value={toGrade} label="to review" color={toGrade > 0 ? colors.warnText : undefined} />
        </Stats>
      ) : null}
      {isTeacher && classroom.joinCode ? (
        <JoinCode code={classroom.joinCode} isOpen={classroom.joinEnabled} />
      ) : null}
      {tutoring ? <Text style={type.small}>{verbatim(tutoring)}</Text> : null}
      <Section title="Assignments">
        {assignments.length > 0 ? (
          <Card>{assignments.map((assignment) => assignmentRow(assignment, isTeacher))}</Card>
        ) : (
          <Empty
            icon="documents-outline"
            title="No assignments yet"
            body={
              isTeacher
                ? 'Ask Ruvo to build one from a prompt or a PDF.'
                : "Your teacher hasn't posted any work yet."
            }
          />
        )}
      </Section>
      {people.length > 0 ? (
        <Section title="People">
          <Card>
            {people.map(({ userId, name, email, role, status }) => (
              <Row
                key={userId}
                title={verbatim(name)}
                subtitle={status === 'invited' ? 'Waiting for an answer' : verbatim(email)}
                pill={standing(status, role)}
              />
            ))}
          </Card>
        </Section>
      ) : null}
    </>
  );
}

/** A card separates only rows that are its own. */
function assignmentRow({ id, title, kind, dueAt, points, status }: Assignment, isTeacher: boolean) {
  // The tile a student sees: one for a quiz, another for any other kind. Teachers get the grading
  // tile on each row, whatever its kind.
  const own =
    kind === 'quiz' ? <ToolTile tool="quiz" /> : <ToolTile tool="capture" icon="document-attach-outline" />;
  return (
    <Row
      key={id}
      leading={isTeacher ? <ToolTile tool="grading" /> : own}
      title={verbatim(title)}
      subtitle={verbatim(joined(dueLabel(dueAt), ptsText(points), tr(kindText(kind))))}
      pill={status === 'draft' ? <Pill label="Draft" /> : null}
      onPress={() => router.navigate(`/learn/assignment/${id}`)}
    />
  );
}

/**
 * Gives the untranslated words, which the row passes through tr. A kind other than quiz and essay
 * counts as written work.
 */
function kindText(kind: string): string {
  if (kind === 'quiz') return 'Online quiz';
  return kind === 'essay' ? 'Essay' : 'Written work';
}

/**
 * Picks the pill at the end of a person's row. Status is weighed before role: an invited assistant
 * is marked as invited, and gets the TA pill only once the status is neither invited nor declined.
 * Other people have no pill.
 */
function standing(status: ClassMember['status'], role: string) {
  const pill = (label: Words, tone: 'accent' | 'dim' = 'dim') => <Pill label={label} tone={tone} />;
  if (status === 'invited') return pill('Invited', 'accent');
  if (status === 'declined') return pill('Declined');
  return role === 'ta' ? pill('TA') : null;
}
