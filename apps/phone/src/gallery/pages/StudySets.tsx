/*
 * Brings together the parts of a study set: the tiles of the learning tools, a plan that can be
 * ticked off, and the four tabs, once with content and once without. SET and EMPTY feed the tabs
 * and stay as they are. The plan on its own is copied into state, so ticking it changes that
 * specimen and not the plan inside SET.
 */
import type { StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { View } from 'react-native';
import { Text } from '#/design/text/Text';
import { type } from '#/design/theme';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { LEARN_TOOLS, toolLabel } from '#/features/learning/kit/tools';
import { CardsTab } from '#/features/learning/sets/CardsTab';
import { NotesTab } from '#/features/learning/sets/NotesTab';
import { PlanTab } from '#/features/learning/sets/PlanTab';
import { PlanTimeline } from '#/features/learning/sets/PlanTimeline';
import { QuizzesTab } from '#/features/learning/sets/QuizzesTab';
import { Specimen } from '#/gallery/Specimen';

/**
 * Has spaces to wrap at, but also one word that is long by itself.
 */
const LONG = 'Rivers, lakes, seas and whatever else moves between the Donaudampfschifffahrt and the Moon';

/**
 * Three items for three states: done, planned for a certain time, and without a time. The dates
 * carry no zone, so JavaScript's Date reads them as local time.
 */
const PLAN: StudyPlan = {
  id: 'plan',
  title: 'Ready for the physics exam',
  examAt: '2026-03-18T09:00:00',
  items: [
    { id: 'a', title: 'Read about forces', activity: 'notes', minutes: 30, done: true, topicKeys: [] },
    {
      id: 'b',
      title: LONG,
      activity: 'cards',
      minutes: 20,
      at: '2026-03-08T17:00:00',
      ref: '-',
      topicKeys: [],
    },
    { id: 'c', title: 'Ask what is unclear', activity: 'tutor', minutes: 45, topicKeys: [] },
  ],
};

/**
 * Has the lists but nothing in them, and no counts at all, so a tab has to manage without that
 * field.
 */
const EMPTY: StudySet = {
  id: 'empty',
  title: '',
  sources: [],
  notes: [],
  decks: [],
  quizzes: [],
  plans: [],
};

/**
 * Built on EMPTY, so it keeps the id 'empty' and the blank title. The sources cover ready, pending
 * and failed. The deck has a single card, which asks for the singular, and the quiz's limit of
 * 1500 seconds makes 25 minutes.
 */
const SET: StudySet = {
  ...EMPTY,
  sources: [
    { id: 'a', kind: 'file', title: `${LONG}.pdf`, pages: 18, status: 'ready' },
    { id: 'b', kind: 'url', title: 'A feather on the Moon', status: 'pending' },
    { id: 'c', kind: 'youtube', title: 'Newton in five minutes', status: 'failed' },
  ],
  notes: [{ id: 'a', title: 'Forces in three laws', depth: 'detailed', citations: [1] }],
  decks: [{ id: 'a', title: 'Words about forces', cardCount: 1, description: 'Chapter 4' }],
  quizzes: [
    {
      id: 'a',
      title: 'Against the clock',
      mode: 'test',
      questionCount: 20,
      timeLimitSec: 1500,
      examFormat: 'Final',
    },
  ],
  plans: [PLAN],
  counts: { dueCards: 3 },
};

export function StudySets() {
  // Ticking builds a new plan with a new list and copies the one item whose id matches; PLAN
  // itself isn't touched. An item without done counts as open: the first press on 'b' turns
  // undefined into true, the next one into false.
  const [plan, setPlan] = useState(PLAN);
  return (
    <>
      <Specimen title="Tools" across>
        {LEARN_TOOLS.map((tool) => (
          <View key={tool} style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
            <ToolTile tool={tool} />
            <Text style={type.small}>{toolLabel(tool)}</Text>
          </View>
        ))}
      </Specimen>
      <Specimen title="A plan to tick off">
        <PlanTimeline
          plan={plan}
          onOpen={() => {}}
          onToggle={({ id }) =>
            setPlan({
              ...plan,
              items: plan.items.map((item) => (item.id === id ? { ...item, done: !item.done } : item)),
            })
          }
        />
      </Specimen>
      <Specimen title="What a study set holds" bare>
        <CardsTab set={SET} />
        <NotesTab set={SET} />
        <QuizzesTab set={SET} mode="test" />
        <PlanTab set={SET} />
      </Specimen>
      <Specimen title="What it lacks" bare>
        <CardsTab set={EMPTY} />
        <NotesTab set={EMPTY} />
        <QuizzesTab set={EMPTY} mode="practice" />
        <PlanTab set={EMPTY} />
      </Specimen>
    </>
  );
}
