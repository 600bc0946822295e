// The assistant reads everything that it remembers, and suggests what to tidy up.

import { randomUUID } from 'node:crypto';
import type { MemoryFact, MemoryReviewStatus, ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import { ownState } from '../own-state';
import { notFound } from '../refusal';
import type { Account, World } from '../world';
import { type Memory, memoryOf } from './memory';

const READS_MS = 4000;
const DAY_MS = 86_400_000;
/**
 * Serves twice: as the age from which a fact counts as old, and as the time until the next review.
 */
const QUARTER_DAYS = 90;

/**
 * The topic goes along because a fact's text is looked up within its topic.
 */
interface Proposal extends ReviewProposal {
  path: string;
}

/**
 * Without a date the parse gives NaN, and a comparison with NaN is false, so such a fact never
 * counts as old.
 */
const isOld = ({ date }: MemoryFact) => Date.parse(date ?? '') < Date.now() - QUARTER_DAYS * DAY_MS;

/**
 * Only a to z and spaces are left, so "Dana is allergic to nuts." and "dana is allergic to nuts"
 * come out the same.
 */
const plain = (text: string) => text.toLowerCase().replace(/[^a-z ]/g, '');

/**
 * Holds at most one round of suggestions for a memory. Start makes them, swap and apply work on
 * them, and snooze turns down what is left. Settled suggestions stay in the list with their status
 * until the next start.
 */
class Review {
  #running = false;
  #due = true;
  #nextDue = Date.now();
  #lastRun?: string;
  #current: { id: string; proposals: Proposal[] } | null = null;

  constructor(private readonly memory: Memory) {}

  get status(): MemoryReviewStatus {
    const proposals = this.#current?.proposals ?? [];
    // A review is due only if its flag is set and the memory has at least one old fact.
    return {
      due: this.#due && this.memory.facts.some(isOld),
      pending: proposals.filter(({ status }) => status === 'pending').length,
      running: this.#running,
      facts: this.memory.overview.facts,
      last_run: this.#lastRun ?? '',
      next_due: new Date(this.#nextDue).toISOString(),
      review: this.#current,
    };
  }

  /**
   * A second call during a run returns at once. The previous suggestions go right away, and the
   * new ones are made after the pause, so they take in what has changed meanwhile.
   */
  async start(world: World) {
    if (this.#running) return;
    this.#running = true;
    this.#due = false;
    this.#current = null;
    await world.pause(READS_MS);
    this.#running = false;
    this.#lastRun = new Date().toISOString();
    this.#nextDue = Date.now() + QUARTER_DAYS * DAY_MS;
    this.#current = { id: randomUUID(), proposals: proposalsFor(this.memory) };
  }

  snooze(days: number) {
    this.#due = false;
    this.#nextDue = Date.now() + days * DAY_MS;
    if (this.#current) for (const proposal of this.#current.proposals) settle(proposal, 'dismissed');
  }

  swap(id: string) {
    const proposal = this.#current?.proposals.find((one) => one.id === id);
    if (!proposal) throw notFound('suggestion');
    // The order carries meaning: in a conflict the first fact stays and the others go, so
    // reversing two facts chooses the other one.
    proposal.facts.reverse();
  }

  /**
   * Suggestions that are in neither list stay pending. Without a review nothing happens.
   */
  apply(approved: readonly string[], dismissed: readonly string[]) {
    for (const proposal of this.#current?.proposals ?? []) {
      if (dismissed.includes(proposal.id)) settle(proposal, 'dismissed');
      if (approved.includes(proposal.id)) settle(proposal, carryOut(this.memory, proposal));
    }
  }
}

/**
 * Only a pending suggestion can change, so a later snooze doesn't turn an applied one into a
 * dismissed one.
 */
const settle = (proposal: Proposal, status: string) => {
  if (proposal.status === 'pending') proposal.status = status;
};

function carryOut(memory: Memory, { kind, path, facts, text }: Proposal): 'applied' | 'failed' {
  try {
    // All facts are looked up before the first one is touched, so a suggestion that no longer fits
    // leaves the memory unchanged.
    for (const fact of facts) memory.find(path, fact.text);
  } catch {
    // They have changed since.
    return 'failed';
  }
  // A conflict keeps its first fact. A merge archives all of them, and its text is then written
  // anew.
  const going = kind === 'resolve' ? facts.slice(1) : facts;
  const why = kind === 'merge' ? 'merged' : 'review';
  for (const fact of going) memory.archive(path, fact.text, { why, replaced_by: text });
  // Has to come after the archiving: a merge's text equals its first fact, so while that is still
  // there the write would be passed over, and archiving would then leave none.
  if (text) memory.write(path, text);
  return 'applied';
}

/**
 * Looks at each topic by itself, so facts in different topics are never duplicates or conflicts of
 * each other.
 */
function proposalsFor({ topics }: Memory): Proposal[] {
  const today = new Date().toISOString().slice(0, 10);
  return [...topics].flatMap(([path, { facts }]) => {
    // Facts are copied with text and date only, so swapping them or editing the memory later
    // doesn't affect the other side.
    const propose = (given: Pick<Proposal, 'kind' | 'facts'> & Partial<Proposal>): Proposal => ({
      id: randomUUID(),
      status: 'pending',
      path,
      ...given,
      facts: given.facts.map(({ text, date }) => ({ text, date })),
    });
    const same = facts.filter(({ text }, at) =>
      facts.some((other, place) => place !== at && plain(other.text) === plain(text)),
    );
    const homes = facts.filter(({ text }) => text.includes('lives in'));
    // ISO dates sort as text just as they do in time. A fact whose last day is today isn't past
    // yet.
    const past = facts.filter(({ until }) => until && until < today);
    return [
      ...(same.length > 1
        ? [propose({ kind: 'merge', source: 'rules', reason: 'duplicate', facts: same, text: same[0]?.text })]
        : []),
      ...(homes.length > 1 ? [propose({ kind: 'resolve', reason: 'conflict', facts: homes })] : []),
      ...past.map((fact) => propose({ kind: 'remove', reason: 'It was for a while only.', facts: [fact] })),
    ];
  });
}

/**
 * The review holds the Memory object and not its topics, so it also sees what a reset or its undo
 * puts in their place.
 */
export const reviewOf = ownState((account: Account) => new Review(memoryOf(account)));
