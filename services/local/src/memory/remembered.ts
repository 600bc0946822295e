import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';

interface Remembered {
  path: string;
  summary?: string;
  facts?: MemoryFact[];
}

/** What the assistant has learned about Robin. The review finds something in it. */
export const REMEMBERED: Remembered[] = [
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
