/*
 * Previews the first plan of a study set in a compact timeline, with a button to the full plan. It
 * draws the plan from the shared store where there is one, so ticks made on the plan's own screen
 * show here too.
 */
import type { StudySet } from '@ruvo/protocol/learning/study-answers';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Section } from '#/design/work-kit/Section';
import { openItem } from '#/features/learning/open-item';
import { examText } from './material-words';
import { PlanTimeline } from './PlanTimeline';
import { plans } from './plans';

export function PlanTab({ set }: { set: StudySet }) {
  // Further plans of the set aren't shown in this tab.
  const [first] = set.plans;
  // The hook has to run before the early return below, even for a set without plans, since React
  // needs the same hooks on every render. The set's own copy fills in while the store has no row.
  const plan = plans.useRow(first?.id) ?? first;
  if (!plan) {
    return (
      <Section title="Study plan">
        <Empty
          icon="calendar-outline"
          title="No plan yet"
          body="Tell Ruvo your exam date and it will plan sessions for you."
        />
      </Section>
    );
  }
  const exam = examText(plan);
  return (
    <Section
      title={verbatim(plan.title)}
      right={<Button kind="ghost" size="sm" title="Open" onPress={() => openItem('plan', plan.id)} />}
    >
      <Card style={{ gap: space(4) }}>
        {exam ? <Text style={type.small}>{verbatim(exam)}</Text> : null}
        <PlanTimeline plan={plan} compact />
      </Card>
    </Section>
  );
}
