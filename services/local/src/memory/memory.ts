// What the assistant remembers about an account's user.

import { randomUUID } from 'node:crypto';
import type {
  ArchivedFact,
  MemoryFact,
  MemoryHit,
  MemoryNode,
  MemoryOverview,
  ResetUndo,
} from '@ruvo/protocol/memory/memory-records';
import { capitalized } from '@ruvo/protocol/values/capitalized';
import { ownState } from '../own-state';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';

/**
 * A topic doesn't know its own path, which is its key in the map. A parent needs no entry:
 * work/projects can exist without work.
 */
interface Topic {
  summary: string;
  facts: MemoryFact[];
}

const DAY_MS = 86_400_000;

/**
 * The slash keeps topics apart that merely begin alike: work/projects is within work, workshop is
 * not.
 */
const isWithin = (path: string, base: string) => path === base || path.startsWith(`${base}/`);
const today = () => new Date().toISOString().slice(0, 10);

/**
 * Takes the last part of the path and turns hyphens into spaces, so work/side-jobs is named after
 * "side jobs".
 */
function nameOf(path: string) {
  return capitalized(path.slice(path.lastIndexOf('/') + 1).replaceAll('-', ' '));
}

/**
 * Holds the topics in a flat map by path and works the tree out anew on each reading, so a change
 * to the map is all that a change to the tree takes. Facts have no id: a fact is found by its
 * topic and its exact text.
 */
export class Memory {
  topics = new Map<string, Topic>();
  archived: ArchivedFact[] = [];
  /** What a reset took, until it is undone or another one follows. */
  #before: { undo: ResetUndo; topics: Map<string, Topic> } | null = null;

  get overview(): MemoryOverview {
    const { archived } = this;
    return {
      tree: this.#under(''),
      facts: this.#allFacts().length,
      undo: this.#before?.undo ?? null,
      archived: archived.length,
    };
  }

  get facts(): MemoryFact[] {
    return this.#allFacts().map(({ fact }) => fact);
  }

  #allFacts() {
    return [...this.topics].flatMap(([path, { facts }]) => facts.map((fact) => ({ path, fact })));
  }

  /**
   * Finds the direct children by cutting all paths below the base to one part more than it has.
   * Under work the depth is 2, so work/projects/azores becomes work/projects, and the set keeps
   * that once. Together with #node it descends until no path lies deeper.
   */
  #under(base: string): MemoryNode[] {
    const depth = base ? base.split('/').length + 1 : 1;
    const paths = [...this.topics.keys()].filter((path) => !base || path.startsWith(`${base}/`));
    const next = new Set(paths.map((path) => path.split('/').slice(0, depth).join('/')));
    return [...next].map((path) => this.#node(path));
  }

  #node(path: string): MemoryNode {
    // Counts the facts of all topics beneath as well, so a parent without facts of its own can
    // still show a number.
    const count = this.#allFacts().filter((known) => isWithin(known.path, path)).length;
    const summary = this.topics.get(path)?.summary ?? '';
    return { path, name: nameOf(path), summary, count, children: this.#under(path) };
  }

  /** The topic itself, with its facts. */
  node(path: string): MemoryNode {
    // A path counts as known when anything lies under it, even if it has no entry itself.
    if (![...this.topics.keys()].some((known) => isWithin(known, path))) throw notFound('topic');
    return { ...this.#node(path), facts: this.topics.get(path)?.facts ?? [] };
  }

  /**
   * Makes the topic when it is missing. Callers that must not create one check with node or find
   * first.
   */
  #topic(path: string): Topic {
    const topic = this.topics.get(path) ?? { summary: '', facts: [] };
    this.topics.set(path, topic);
    return topic;
  }

  summarize(path: string, summary: string) {
    // Called only because it throws for an unknown topic; otherwise the next line would create it.
    this.node(path);
    this.#topic(path).summary = summary;
  }

  /**
   * Gives the stored fact itself, so whoever changes it changes the memory.
   */
  find(path: string, text: string): MemoryFact {
    const fact = this.topics.get(path)?.facts.find((known) => known.text === text);
    if (!fact) throw notFound('fact');
    return fact;
  }

  add(path: string, fact: MemoryFact) {
    if (!path) throw new Refusal(400, 'invalid', 'A fact needs a topic.');
    const { facts } = this.#topic(path);
    // A text that the topic already has is passed over silently, and the older fact keeps its date
    // and source.
    if (!facts.some(({ text }) => text === fact.text)) facts.push(fact);
  }

  /** `source` is the chat in which the assistant learned it. */
  write(path: string, text: string, source = 'user') {
    this.add(path, { text, date: today(), source });
  }

  /** Takes the fact out of its topic. */
  take(path: string, text: string): MemoryFact {
    const fact = this.find(path, text);
    const { facts } = this.#topic(path);
    // The topic stays, even when this was its last fact.
    facts.splice(facts.indexOf(fact), 1);
    return fact;
  }

  archive(path: string, text: string, why: Pick<ArchivedFact, 'why' | 'replaced_by'>) {
    // Taken out first: if the fact is missing this throws, and nothing gets into the archive.
    const { date } = this.take(path, text);
    this.archived.unshift({ id: randomUUID(), text, path, date, ...why });
  }

  takeArchived(key: string): ArchivedFact {
    // The key can be an id or a text. Of several matches the first in the list is taken, and
    // archive puts the newest first.
    const fact = this.archived.find(({ id, text }) => id === key || text === key);
    if (!fact) throw notFound('fact');
    this.archived.splice(this.archived.indexOf(fact), 1);
    return fact;
  }

  /**
   * Drops the topic and everything under it for good: the facts don't go to the archive.
   */
  forget(path: string) {
    this.node(path);
    for (const known of [...this.topics.keys()]) if (isWithin(known, path)) this.topics.delete(known);
  }

  /** With everything under it. What is there already stays. */
  move(path: string, to: string) {
    this.node(path);
    if (!to || isWithin(to, path)) throw new Refusal(409, 'invalid_place', "A topic can't move into itself.");
    // Goes over a copy, because the loop removes topics from the map and adds others to it.
    for (const [known, { summary, facts }] of [...this.topics]) {
      if (!isWithin(known, path)) continue;
      this.topics.delete(known);
      // What lies beneath keeps the rest of its path: with people moved to family, people/dana
      // becomes family/dana.
      const place = to + known.slice(path.length);
      const topic = this.#topic(place);
      topic.summary ||= summary;
      for (const fact of facts) this.add(place, fact);
    }
  }

  search(query: string): MemoryHit[] {
    const sought = query.toLowerCase();
    const known = this.#allFacts().map(({ path, fact }) => ({ path, text: fact.text }));
    const gone = this.archived.map(({ path = '', text }) => ({ path, text, archived: true }));
    // The path is searched along with the text, so a topic's name finds all its facts. An empty
    // query finds everything.
    return [...known, ...gone].filter(({ path, text }) => `${path} ${text}`.toLowerCase().includes(sought));
  }

  reset() {
    const now = Date.now();
    const undo = {
      id: randomUUID(),
      at: new Date(now).toISOString(),
      expires: new Date(now + 7 * DAY_MS).toISOString(),
    };
    // The old map is set aside and a new one takes its place. Clearing it instead would empty what
    // the undo is to bring back. The archive isn't touched.
    this.#before = { undo, topics: this.topics };
    this.topics = new Map();
  }

  undoReset(id: string) {
    if (this.#before?.undo.id !== id) throw notFound('reset');
    // The old map replaces the present one, so topics made since the reset are gone.
    this.topics = this.#before.topics;
    this.#before = null;
  }

  get asText(): string {
    return [...this.topics]
      .map(([path, { facts }]) => `# ${path}\n\n${facts.map(({ text }) => `- ${text}\n`).join('')}`)
      .join('\n');
  }

  get exported() {
    return { topics: [...this.topics].map(([path, topic]) => ({ path, ...topic })) };
  }

  /** Answers how many facts were new. */
  bring(topics: { path: string; summary?: string; facts: MemoryFact[] }[]): number {
    // Add doesn't say whether it passed a fact over, so the new ones are counted as the difference
    // between after and before.
    const before = this.#allFacts().length;
    for (const { path, summary = '', facts } of topics) {
      this.#topic(path).summary ||= summary;
      // Whatever source the file names, these facts are marked as imported.
      for (const fact of facts) this.add(path, { ...fact, source: 'import' });
    }
    return this.#allFacts().length - before;
  }
}

export const memoryOf = ownState((_account: Account) => new Memory());
