/*
 * Opens a class by the id in the route and shows it through ClassBody. The load function asks for
 * the class and its assignments together, and for the members afterwards if the role allows it.
 * The header is built from the same record, so it has a general title until the class is known,
 * and offers the button for asking about the class only to students.
 */
import { verbatim } from '#/design/text/verbatim';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { AskRuvoButton } from '#/features/learning/kit/AskRuvoButton';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { useParams } from '#/features/shared/useParams';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { ClassBody, type ClassRecord } from './ClassBody';

async function load(id: string): Promise<ClassRecord> {
  // Both are needed, so a failure of either fails the screen. The members have to wait for this
  // answer, because only the role in it tells whether to ask for them. For a student that request
  // is never made.
  const [classroom, assignments] = await Promise.all([edu.class(id), edu.assignments(id)]);
  // Without it only the people are missing.
  const members = classroom.role === 'student' ? [] : await edu.members(id).catch(() => []);
  return { classroom, assignments, members };
}

/** A class, for who learns in it and for who teaches it. */
export function ClassScreen() {
  const { id } = useParams<{ id: string }>();
  // With the id as key, another class starts from a fresh component instead of the record of the
  // last one.
  return <OneClass key={id} id={id} />;
}

function OneClass({ id }: { id: string }) {
  const record = useEdu(() => load(id), { failed: "Couldn't open this class." });
  const classroom = record.data?.classroom;
  // The empty object lets this run before the class is loaded. The facts are then empty and the
  // header gets no subtitle.
  const { subject, section, gradeLevel } = classroom ?? {};
  // The grade is worded only if there is a level, so a class without one doesn't show a bare
  // “Grade”.
  const facts = joined(subject, section, gradeLevel && trf('Grade {level}', { level: gradeLevel }));
  return (
    <Screen>
      <LearnHeader
        title={classroom ? verbatim(classroom.name) : 'Class'}
        subtitle={facts ? verbatim(facts) : undefined}
        right={classroom?.role === 'student' ? <AskRuvoButton about={{ classId: id }} /> : undefined}
      />
      <Loaded record={record}>
        {(loaded) => (
          <Body>
            <ClassBody {...loaded} />
          </Body>
        )}
      </Loaded>
    </Screen>
  );
}
