/*
 * Lists the quizzes of a study set that have one mode, practice or test. The same mode picks the
 * wording, the icons and the kind of tutor chat offered when the list is empty. The set's two quiz
 * tabs can thus share this component and differ by one prop.
 */
import type { StudySet } from '@ruvo/protocol/learning/study-answers';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { Section } from '#/design/work-kit/Section';
import { askRuvo } from '#/features/learning/ask-ruvo';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { openItem } from '#/features/learning/open-item';
import { quizFacts } from './material-words';

interface QuizzesTabProps {
  set: StudySet;
  /**
   * Must match the mode stored on a quiz, as it is both the filter and the key into LOOK.
   */
  mode: 'practice' | 'test';
}

/**
 * With "as const" the tool, icon and tutor names stay literal types, so a wrong name fails to
 * compile where it is used.
 */
const LOOK = {
  practice: {
    tool: 'quiz',
    title: 'Quizzes',
    icon: 'checkmark-done-outline',
    none: 'No quizzes yet',
    how: 'Ask Ruvo to quiz you on this set.',
    tutor: 'explain',
  },
  test: {
    tool: 'test',
    title: 'Practice tests',
    icon: 'timer-outline',
    none: 'No practice tests yet',
    how: "Ask Ruvo for a timed practice test in your exam's format.",
    tutor: 'cram',
  },
} as const;

export function QuizzesTab({ set: { id: setId, quizzes }, mode }: QuizzesTabProps) {
  const { tool, title, icon, none, how, tutor } = LOOK[mode];
  // The empty state depends on this filtered list, not on the whole set: with two practice quizzes
  // and no test, the test tab still says "No practice tests yet".
  const own = quizzes.filter((quiz) => quiz.mode === mode);
  return (
    <Section title={title}>
      {own.length > 0 ? (
        <Card>
          {own.map((quiz) => (
            <Row
              key={quiz.id}
              leading={<ToolTile tool={tool} />}
              title={verbatim(quiz.title)}
              subtitle={verbatim(quizFacts(quiz))}
              onPress={() => openItem('quiz', quiz.id)}
            />
          ))}
        </Card>
      ) : (
        <Empty
          icon={icon}
          title={none}
          body={how}
          action={
            <Button kind="secondary" title="Ask Ruvo" onPress={() => askRuvo({ setId, mode: tutor })} />
          }
        />
      )}
    </Section>
  );
}
