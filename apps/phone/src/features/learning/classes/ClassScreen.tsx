import type { Assignment, ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import { router, useLocalSearchParams } from 'expo-router';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { Section } from '#/design/work-kit/Section';
import { askRuvo } from '#/features/learning/ask-ruvo';
import { edu } from '#/features/learning/edu';
import { Body } from '#/features/learning/kit/Body';
import { dueLabel } from '#/features/learning/kit/due-label';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { useEdu } from '#/features/learning/useEdu';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { rosterOrder, tutoringLine } from './class-rules';
import { JoinCode } from './JoinCode';
import { Stat, Stats } from './Stat';

interface ClassRecord {
  classroom: SchoolClass;
  assignments: readonly Assignment[];
  members: readonly ClassMember[];
}

async function load(id: string): Promise<ClassRecord> {
  const [classroom, assignments] = await Promise.all([edu.class(id), edu.assignments(id)]);
  // Without it only the people are missing.
  const members = classroom.role === 'student' ? [] : await edu.members(id).catch(() => []);
  return { classroom, assignments, members };
}

/** A class, for who learns in it and for who teaches it. */
export function ClassScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <OneClass key={id} id={id} />;
}

function OneClass({ id }: { id: string }) {
  const record = useEdu(() => load(id));
  const classroom = record.data?.classroom;
  const { subject, section, gradeLevel } = classroom ?? {};
  const facts = joined(subject, section, gradeLevel && trf('Grade {level}', { level: gradeLevel }));
  return (
    <Screen>
      <LearnHeader
        title={classroom ? verbatim(classroom.name) : 'Class'}
        subtitle={facts ? verbatim(facts) : undefined}
        right={
          classroom?.role === 'student' ? (
            <Button
              kind="secondary"
              size="sm"
              icon="chatbubble-ellipses-outline"
              title="Ask Ruvo"
              onPress={() => askRuvo({ classId: id })}
            />
          ) : undefined
        }
      />
      <Loaded record={record}>{(loaded) => <ClassBody {...loaded} />}</Loaded>
    </Screen>
  );
}

function ClassBody({ classroom, assignments, members }: ClassRecord) {
  const isTeacher = classroom.role !== 'student';
  const { students = 0, assignments: works = 0, toGrade = 0 } = classroom.counts ?? {};
  const tutoring = isTeacher ? null : tutoringLine(classroom.policy);
  const people = rosterOrder(members);
  return (
    <Body>
      {isTeacher ? (
        <Stats>
          <Stat value={students} label="students" />
          <Stat value={works} label="assignments" />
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
    </Body>
  );
}

/** A card separates only rows that are its own. */
function assignmentRow({ id, title, kind, dueAt, points, status }: Assignment, isTeacher: boolean) {
  const own =
    kind === 'quiz' ? <ToolTile tool="quiz" /> : <ToolTile tool="capture" icon="document-attach-outline" />;
  return (
    <Row
      key={id}
      leading={isTeacher ? <ToolTile tool="grading" /> : own}
      title={verbatim(title)}
      subtitle={verbatim(
        joined(dueLabel(dueAt), trn(points, 'one:{n} pt|other:{n} pts'), tr(kindText(kind))),
      )}
      pill={status === 'draft' ? <Pill label="Draft" /> : null}
      onPress={() => router.push(`/learn/assignment/${id}`)}
    />
  );
}

function kindText(kind: string): string {
  if (kind === 'quiz') return 'Online quiz';
  return kind === 'essay' ? 'Essay' : 'Written work';
}

function standing(status: ClassMember['status'], role: string) {
  const pill = (label: Words, tone: 'accent' | 'dim' = 'dim') => <Pill label={label} tone={tone} />;
  if (status === 'invited') return pill('Invited', 'accent');
  if (status === 'declined') return pill('Declined');
  return role === 'ta' ? pill('TA') : null;
}
