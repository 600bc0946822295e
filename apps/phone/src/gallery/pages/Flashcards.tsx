/*
 * Shows a flashcard that can be turned over, the learning cards that appear in a chat answer, and
 * one whose loading fails. The records are registered through eduCard while the parent renders,
 * before the child cards do, so the cards find these samples under their kind and id.
 */
import type { BatchSummary } from '@ruvo/protocol/learning/class-answers';
import type { StudyDeck, StudyNotes, StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { View } from 'react-native';
import { eduCard } from '#/features/learning/card-cache';
import { CardPile } from '#/features/learning/cards/CardPile';
import { RatingButtons } from '#/features/learning/cards/RatingButtons';
import { deckItems, startSession } from '#/features/learning/cards/review-session';
import { EduLinkCard } from '#/features/learning/chat-cards/EduLinkCard';
import { Specimen } from '#/gallery/Specimen';
import { ChatSessionContext } from '#/state/chats/chat-session';

/**
 * One card of each kind: plain, multiple choice and cloze. The cloze card hides its answer between
 * double braces in the front, so its back is empty, and the "B" in the second card's back refers
 * to the second of its choices.
 */
const DECK: StudyDeck = {
  id: 'deck',
  title: 'Words about forces',
  description: 'Chapter 4, and everything that was said about it in the lesson on Tuesday',
  cards: [
    {
      id: 'inertia',
      kind: 'basic',
      front_md: 'What does inertia mean?',
      back_md: 'Things keep moving as they do until a force changes that.',
      source: { sourceId: 'chapter', page: 4 },
    },
    {
      id: 'force',
      kind: 'mcq',
      front_md: 'Which of these is no force?',
      back_md: 'B: $v$ says how something moves.',
      choices: [
        { id: 'a', md: 'Friction' },
        { id: 'b', md: 'Speed' },
      ],
    },
    {
      id: 'gap',
      kind: 'cloze',
      front_md: 'On the Moon you weigh {{c1::a sixth}} of that.',
      back_md: '',
    },
  ],
};

/**
 * The card count of 3 matches the cards in DECK and has to be changed along with it. The deck's
 * title is left empty here.
 */
const SET: StudySet = {
  id: 'set',
  title: 'Forces and motion',
  subject: 'Physics',
  sources: [],
  notes: [],
  decks: [{ id: 'deck', title: '', cardCount: 3 }],
  quizzes: [],
  plans: [],
};

const NOTES: StudyNotes = {
  id: 'notes',
  title: 'Forces in three laws',
  depth: 'detailed',
  bodyMd: `# Forces\n\n${'A force changes how something moves. '.repeat(8)}`,
  citations: [{ page: 4 }],
};

/**
 * One of the two items is done, so the plan is seen partly finished: 30 of its 50 minutes.
 */
const PLAN: StudyPlan = {
  id: 'plan',
  title: 'Ready for the physics exam',
  examAt: '2026-03-20T09:00:00Z',
  items: [
    { id: 'read', title: 'Read', activity: 'notes', minutes: 30, topicKeys: [], done: true },
    { id: 'learn', title: 'Learn the words', activity: 'cards', minutes: 20, topicKeys: [] },
  ],
};

const BATCH: BatchSummary = {
  assignment: { id: 'batch', title: 'Spelling test', points: 10 },
  rows: [
    { submissionId: 'a', studentName: 'Ada Novak', status: 'graded', flagged: true, total: 7.25, max: 10 },
    { submissionId: 'b', studentName: 'Ben Okafor', status: 'graded', flagged: false, total: null, max: 10 },
  ],
  stats: { mean: 7.25, graded: 2 },
};

/**
 * Each key is used as the kind and as the id, both when registering and when rendering, so the two
 * always agree.
 */
const RECORDS = { deck: DECK, set: SET, notes: NOTES, plan: PLAN, batch: BATCH };
/**
 * Object.keys is typed as string[], hence the cast back to the exact keys.
 */
const KINDS = Object.keys(RECORDS) as (keyof typeof RECORDS)[];

const nothing = () => {};

export function Flashcards() {
  // Cards look there first.
  useState(() => KINDS.map((kind) => eduCard(kind, kind, async () => RECORDS[kind])));
  return (
    <>
      <Specimen title="A card in hand" bare>
        <Hand />
      </Specimen>
      <Specimen title="In an answer" bare>
        <ChatSessionContext value={{ sessionId: 'chat' }}>
          {KINDS.map((kind) => (
            <EduLinkCard key={kind} kind={kind} id={kind} label="" />
          ))}
        </ChatSessionContext>
      </Specimen>
      <Specimen title="That can't be loaded" bare>
        <Failed />
      </Specimen>
    </>
  );
}

/**
 * Only flipping works here. The session is built once and never replaced, a swipe resolves to
 * false and a rating does nothing, so the same card stays in front.
 */
function Hand() {
  const [session] = useState(() => startSession(deckItems(DECK, new Date())));
  const [flipped, setFlipped] = useState(false);
  // The first in the queue is the current card. With an empty queue this is undefined, and the
  // rating buttons are left out.
  const [item] = session.queue;
  return (
    <View style={{ height: 420, gap: 12 }}>
      <CardPile
        session={session}
        flipped={flipped}
        onFlip={() => setFlipped(!flipped)}
        onSwipe={async () => false}
      />
      {item ? <RatingButtons item={item} disabled={false} onRate={nothing} /> : null}
    </View>
  );
}

function Failed() {
  // Registered in the state initializer, which runs before the card below is rendered and is not
  // repeated on later renders.
  useState(() =>
    eduCard('test', 'lost', async () => {
      // The short wait keeps the loader pending for 100 ms, so loading comes before the failure.
      await new Promise((resolve) => setTimeout(resolve, 100));
      throw new Error('That quiz was deleted by its teacher.');
    }),
  );
  return <EduLinkCard kind="test" id="lost" label="Practice test" />;
}
