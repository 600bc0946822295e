/*
 * Sums up a test, notes, a plan or a set in a chat answer, with a button that opens the whole
 * item. SummaryCard picks a component by kind. That component loads its record through useEduCard,
 * shows Waiting until there is data, and then gives its title, facts and content to Frame. Frame
 * puts them into Shell and hands the same kind and id to openItem when the button is pressed.
 */
import type { EduLinkKind } from '@ruvo/protocol/learning/edu-link';
import type { StudyNotes, StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { themed } from '#/design/themed';
import { edu } from '#/features/learning/edu';
import { shortDate } from '#/features/learning/kit/due-label';
import type { LearnTool } from '#/features/learning/kit/tools';
import { openItem } from '#/features/learning/open-item';
import { loadQuiz } from '#/features/learning/quiz/load-quiz';
import { depthWords, examText, quizFacts, setTitle } from '#/features/learning/sets/material-words';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import { trf, trn } from '#/i18n/lookup';
import { notesPreview } from './notes-preview';
import { Shell, Waiting } from './Shell';
import { TurnInto } from './TurnInto';
import { useEduCard } from './useEduCard';

interface SummaryCardProps {
  kind: EduLinkKind;
  tool: LearnTool;
  id: string;
  label: string;
}

/** A few words about something that has a screen of its own. */
export function SummaryCard({ kind, ...card }: SummaryCardProps) {
  // Each kind has a component of its own, so each calls useEduCard unconditionally with its own
  // loader. Another kind also mounts another component, which matters because useEduCard picks its
  // cache entry only once, when it mounts.
  if (kind === 'test') return <TestCard {...card} />;
  if (kind === 'notes') return <NotesCard {...card} />;
  // Whatever isn't a test, notes or a plan ends up as a set.
  return kind === 'plan' ? <PlanCard {...card} /> : <SetCard {...card} />;
}

type CardProps = Omit<SummaryCardProps, 'kind'>;

interface FrameProps extends PropsWithChildren {
  kind: EduLinkKind;
  card: CardProps;
  title: string;
  /** In the reader's language. */
  sub: string;
  button: string;
}

/**
 * Wraps title and sub in verbatim itself, so callers hand over plain strings that are already
 * worded. Children stand between the head and the button.
 */
const Frame = ({ kind, card: { tool, id }, title, sub, button, children }: FrameProps) => (
  <Shell tool={tool} title={verbatim(title)} sub={verbatim(sub)}>
    {children}
    <Button kind="secondary" size="md" title={button} onPress={() => openItem(kind, id)} />
  </Shell>
);

function TestCard(card: CardProps) {
  const { data, error } = useEduCard('test', card.id, () => loadQuiz(card.id));
  // Data is asked for before the error, so a card that has a record goes on showing it and leaves
  // out an error that stands beside it. The other cards here do the same.
  if (!data) return <Waiting {...card} error={error} />;
  // The quiz carries its questions as a list, while quizFacts is given a count, so the count is
  // added to a copy of the record.
  const facts = quizFacts({ ...data, questionCount: data.questions.length });
  return (
    <Frame kind="test" card={card} title={data.title} sub={facts} button="Start test">
      <Text style={type.small}>Timed. Answers are revealed at the end, with a breakdown by topic.</Text>
    </Frame>
  );
}

function NotesCard(card: CardProps) {
  const { data, error } = useEduCard<StudyNotes>('notes', card.id, () => edu.notes(card.id));
  if (!data) return <Waiting {...card} error={error} />;
  const { title, depth, citations, bodyMd } = data;
  // With an empty list the second part is false, so the line never speaks of 0 citations.
  const sub = joined(
    depthWords(depth),
    citations.length > 0 && trn(citations.length, 'one:{n} citation|other:{n} citations'),
  );
  return (
    <Frame kind="notes" card={card} title={title} sub={sub} button="Read notes">
      <View style={styles.preview}>
        <Markdown text={notesPreview(bodyMd)} size="sm" tight />
      </View>
    </Frame>
  );
}

function PlanCard(card: CardProps) {
  const { data, error } = useEduCard<StudyPlan>('plan', card.id, () => edu.plan(card.id));
  if (!data) return <Waiting {...card} error={error} />;
  const { title, items } = data;
  // The first unfinished session in list order, whatever its date. It is undefined once each one
  // is done.
  const next = items.find(({ done }) => !done);
  // Feeds the progress bar: 2 finished sessions out of 5 give a share of 0.4. An empty plan gets 0
  // there, because 0 / 0 would be NaN.
  const done = items.filter((item) => item.done).length;
  return (
    <Frame
      kind="plan"
      card={card}
      title={title}
      sub={examText(data) ?? trn(items.length, 'one:{n} session|other:{n} sessions')}
      button="View plan"
    >
      <ProgressBar share={items.length > 0 ? done / items.length : 0} />
      <Text style={type.small}>
        {next
          ? verbatim(joined(trf('Next: {title}', { title: next.title }), next.at && shortDate(next.at)))
          : 'All sessions done.'}
      </Text>
    </Frame>
  );
}

function SetCard(card: CardProps) {
  const { data, error } = useEduCard<StudySet>('set', card.id, () => edu.set(card.id));
  if (!data) return <Waiting {...card} error={error} />;
  const { subject, notes, decks, quizzes } = data;
  // The name used in the answer steps in when the set's title is missing or empty. The heading and
  // the requests of TurnInto both start from this value, so they speak of the same name.
  const title = data.title || card.label;
  const sub = joined(
    subject,
    trn(notes.length, 'one:{n} note|other:{n} notes'),
    trn(decks.length, 'one:{n} deck|other:{n} decks'),
    trn(quizzes.length, 'one:{n} quiz|other:{n} quizzes'),
  );
  return (
    <Frame kind="set" card={card} title={setTitle({ ...data, title })} sub={sub} button="Open set">
      <TurnInto setId={card.id} title={title} />
    </Frame>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    // Four whole lines.
    preview: { maxHeight: 80, overflow: 'hidden' },
  }),
);
