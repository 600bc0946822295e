/*
 * Turns finished tool steps into cards. `timeCardOf` decides from a step's name and result whether
 * it gets a card and of which kind, and `TimeCardView` picks the component for that kind. Each
 * card is wrapped with a place, under which the cards keep what was done with them.
 */
import { type TimeCard, timeCardOf } from '@ruvo/client/time/time-cards';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { useMemo } from 'react';
import { PlacedCard, useCardPlaces } from '#/features/thread/results/PlacedCard';
import { AutomationCard } from './AutomationCard';
import { AutomationsCard } from './AutomationsCard';
import { EventCard } from './EventCard';
import { EventsCard } from './EventsCard';
import { FindTimeCard } from './FindTimeCard';
import { PlanDayCard } from './PlanDayCard';
import { TodosCard } from './TodosCard';
import { recordsIn } from './time-result';

/** What the steps did with the calendar, the todos and the automations. */
export function TimeCards({ calls }: { calls: ToolStep[] }) {
  // Steps that aren't done, or that have no time card, give an empty list and vanish in `flatMap`.
  // The step stays beside its card because its arguments, place and end time are needed later.
  const cards = useMemo(
    () =>
      calls.flatMap((step) => {
        const card = step.status === 'done' && timeCardOf(step.name, step.result?.json);
        return card ? [{ step, card }] : [];
      }),
    [calls],
  );
  // Built from all calls rather than only from those with a card. The place is also the React key.
  const placeOf = useCardPlaces(calls);
  return cards.map(({ step, card }) => (
    <PlacedCard key={placeOf(step)} place={placeOf(step)} at={step.endedAt}>
      <TimeCardView card={card} step={step} result={recordOf(step.result?.json)} />
    </PlacedCard>
  ));
}

interface TimeCardViewProps {
  card: TimeCard;
  step: ToolStep;
  result: JsonRecord;
}

/**
 * `recordOf` and `recordsIn` shape the raw JSON for each card.
 */
function TimeCardView({ card, step, result }: TimeCardViewProps) {
  switch (card.kind) {
    case 'event':
      return <EventCard card={card} brief={recordOf(result.event)} step={step} />;
    case 'events':
      return <EventsCard result={result} />;
    // The title comes from what the tool was called with, not from what it returned.
    case 'find_time':
      return <FindTimeCard result={result} title={recordOf(step.args).title} />;
    case 'todo':
      return <TodosCard briefs={[recordOf(result.todo)]} />;
    case 'todos':
      return <TodosCard briefs={recordsIn(result.todos)} />;
    case 'automation':
      return (
        <AutomationCard
          card={card}
          brief={recordOf(result.automation)}
          nextRuns={result.nextRuns}
          step={step}
        />
      );
    case 'automations':
      return <AutomationsCard result={result} />;
    case 'plan_day':
      return <PlanDayCard result={result} />;
  }
}
