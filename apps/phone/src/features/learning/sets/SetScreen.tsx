/*
 * Shows one study set behind a row of tabs. The route gives the set's id and perhaps a tab to
 * begin with; loadSet fetches the set once for all tabs, and the chosen tab is local state.
 * Switching tabs therefore swaps the content without a new request from this screen.
 */
import type { StudySet } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { Segmented } from '#/design/fields/Segmented';
import { verbatim } from '#/design/text/verbatim';
import { Screen } from '#/design/work-kit/Screen';
import { AskRuvoButton } from '#/features/learning/kit/AskRuvoButton';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { useParams } from '#/features/shared/useParams';
import { joined } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';
import { CardsTab } from './CardsTab';
import { setTitle } from './material-words';
import { NotesTab } from './NotesTab';
import { PlanTab } from './PlanTab';
import { loadSet } from './plans';
import { QuizzesTab } from './QuizzesTab';

/**
 * The order here is the order on screen. The values double as the tab names that a route may
 * carry, so renaming one breaks routes that use it.
 */
const TABS = [
  { value: 'notes', label: 'Notes' },
  { value: 'cards', label: 'Cards' },
  { value: 'quizzes', label: 'Quizzes' },
  { value: 'tests', label: 'Tests' },
  { value: 'plan', label: 'Plan' },
] as const;
type Tab = (typeof TABS)[number]['value'];

/** Somebody's sources on one subject, and all that the assistant made of them. */
export function SetScreen() {
  const { id, tab } = useParams<{ id: string; tab?: string }>();
  // A tab of "plan" opens the plan; an unknown or absent one opens the cards. The check also
  // narrows a free string from the route to a Tab.
  return <OneSet key={id} id={id} first={TABS.find(({ value }) => value === tab)?.value ?? 'cards'} />;
}

function OneSet({ id, first }: { id: string; first: Tab }) {
  const record = useEdu(() => loadSet(id), { failed: "Couldn't open this set." });
  // The route's tab is just the starting value. Should the route change its tab but keep the id,
  // the key stays the same and the reader's own choice stands.
  const [tab, setTab] = useState<Tab>(first);
  // Absent until the set has loaded, so the header falls back to "Study set" without a subtitle.
  const { data } = record;
  return (
    <Screen>
      <LearnHeader
        title={data ? verbatim(setTitle(data)) : 'Study set'}
        subtitle={
          data
            ? verbatim(joined(data.subject, trn(data.sources.length, 'one:{n} source|other:{n} sources')))
            : undefined
        }
        right={<AskRuvoButton about={{ setId: id }} />}
      />
      <Loaded record={record}>
        {(set) => (
          <Body>
            <Segmented label="Study material" value={tab} options={TABS} onChange={setTab} />
            <TabContent tab={tab} set={set} />
          </Body>
        )}
      </Loaded>
    </Screen>
  );
}

function TabContent({ tab, set }: { tab: Tab; set: StudySet }) {
  switch (tab) {
    case 'notes':
      return <NotesTab set={set} />;
    case 'quizzes':
      return <QuizzesTab set={set} mode="practice" />;
    case 'tests':
      return <QuizzesTab set={set} mode="test" />;
    case 'plan':
      return <PlanTab set={set} />;
    // This is the cards tab. A value newly added to TABS would land here without a type error
    // until it gets a case.
    default:
      return <CardsTab set={set} />;
  }
}
