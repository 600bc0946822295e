/*
 * Gives an account its first memory: topics with their facts from a fixed list, one fact that is
 * already in the archive, and then the skills. Topics are set straight into the map, so one that
 * has the same path is replaced and not merged.
 */
import { randomUUID } from 'node:crypto';
import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';
import type { Account } from '../world';
import { memoryOf } from './memory';
import { skillsOf } from './skills';

/**
 * Summary and facts can be left out; seedMemory then puts in an empty text and an empty list.
 */
interface Remembered {
  path: string;
  summary?: string;
  facts?: MemoryFact[];
}

/** The review finds something in it. */
const REMEMBERED: Remembered[] = [
  {
    path: 'home',
    summary: 'Where Robin lives, and what runs there',
    facts: [
      { text: 'The user lives in Lisbon.', date: '2026-09-14', source: 'user' },
      { text: 'The user lives in Porto.', date: '2025-03-02' },
      { text: 'The user waters the balcony on Sundays.', date: '2026-08-30', source: 'import' },
    ],
  },
  {
    path: 'people',
    summary: 'Family and friends',
  },
  {
    path: 'people/dana',
    summary: 'Robin’s sister',
    facts: [
      { text: "The user's sister Dana lives in Oslo.", date: '2026-04-11', source: 'user' },
      { text: 'Dana is allergic to nuts.', date: '2026-04-11', source: 'user', sensitivity: 'personal' },
      { text: 'dana is allergic to nuts', date: '2026-06-20', source: 'import' },
    ],
  },
  {
    path: 'health',
    facts: [
      { text: 'The user takes magnesium in the evening.', date: '2026-10-01', sensitivity: 'sensitive' },
      {
        text: "The user's knee needs rest.",
        date: '2026-11-20',
        source: 'user',
        tier: 'short',
        until: '2026-12-20',
      },
    ],
  },
  {
    path: 'work/projects',
    summary: 'What is being made',
    facts: [{ text: 'I am writing a travel guide to the Azores.', date: '2026-12-01', source: 'user' }],
  },
];

/** What the assistant has learned about Robin, and how to do things for Robin. */
export function seedMemory(robin: Account) {
  const memory = memoryOf(robin);
  // From this the review gets a conflict between the two homes, a merge of the two facts about
  // nuts, which differ only in a capital and a full stop, and a removal once the knee's time is
  // over. Dana's home is no conflict, as it is in another topic.
  for (const { path, summary = '', facts = [] } of REMEMBERED) {
    // Cloned because facts are changed in place later on. Without it, an edit in one account would
    // show up in the next one that is seeded.
    memory.topics.set(path, { summary, facts: structuredClone(facts) });
  }
  // Put in directly, since Memory.archive takes only facts that are still in a topic.
  memory.archived.push({
    id: randomUUID(),
    text: 'The user is training for a half marathon.',
    path: 'health',
    date: '2026-05-02',
    why: 'expired',
  });
  skillsOf(robin).learn();
}
