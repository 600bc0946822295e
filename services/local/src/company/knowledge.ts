// What the company has written down, in spaces that not everybody may open.

import { randomUUID } from 'node:crypto';
import type { Classification } from '@ruvo/protocol/organization/spaces';
import type {
  Citation,
  KnowledgeAnswer,
  KnowledgeHit,
  RestrictedHint,
  Space,
} from '@ruvo/protocol/organization/work-records';
import { notFound } from '../refusal';
import type { Member } from './company';

interface Document {
  id: string;
  space: Space;
  title: string;
  text: string;
  classification: Classification;
  updatedAt: string;
}

/**
 * A null role stays null, because the default only stands in for undefined.
 */
const space = (name: string, kind: string, role: string | null = 'reader'): Space => ({
  id: randomUUID(),
  name,
  kind,
  role,
});

/** Words that say nothing about what a question is about. */
const SMALL = new Set(
  'a an and are do does for how i in is it my of on or our the to us we what who whats'.split(' '),
);

/**
 * "What's the travel policy?" becomes travel and policy: the apostrophe is dropped first, so that
 * "whats" is found among the small words. Digits and single letters are lost, so a number can't be
 * searched for. Text without words gives an empty list.
 */
const wordsOf = (text: string) =>
  (
    text
      .toLowerCase()
      .replace(/['’]/g, '')
      .match(/\p{L}{2,}/gu) ?? []
  ).filter((word) => !SMALL.has(word));

export class Knowledge {
  readonly house = space('Harbour House', 'company');
  readonly desk = space('Front desk', 'team');
  /** Nobody but the owner opens it. */
  readonly books = space('Books', 'restricted', null);
  readonly #documents: Document[];

  constructor(private readonly owner: Member) {
    const document = (
      place: Space,
      title: string,
      text: string,
      classification: Classification = 'internal',
    ): Document => ({
      id: randomUUID(),
      space: place,
      title,
      text,
      classification,
      updatedAt: '2026-11-03T09:00:00Z',
    });
    this.#documents = [
      document(
        this.house,
        'Travel policy',
        'Travel by train where it takes less than five hours. Book hotels up to 120 euros a night. Ask Ana before any flight.',
      ),
      document(
        this.house,
        'Your first week',
        'Request a new laptop from Jonas, and say what you need it for. It takes three days.',
      ),
      document(
        this.desk,
        'Who looks after the website',
        'Jonas owns the pricing page. Texts go through Ana.',
        'confidential',
      ),
      document(this.books, 'Salaries', 'Salaries are reviewed every spring.', 'restricted'),
    ];
  }

  /**
   * Books is left out, and #mayOpen() rests on this list: adding a space here opens its documents
   * to search and answers.
   */
  get spaces(): Space[] {
    return [this.house, this.desk];
  }

  idsFor = (_userId: string) => this.spaces.map(({ id }) => id);

  /** The best first. */
  #about(text: string, spaceIds?: string[]): Document[] {
    // Counts how many of the asked words begin some word of the title or text. "Book a hotel"
    // scores 2 on the travel policy, since "hotel" begins "hotels"; the other way round it would
    // not match.
    const words = wordsOf(text);
    const hits = (known: Document) => {
      const there = wordsOf(`${known.title} ${known.text}`);
      return words.filter((word) => there.some((other) => other.startsWith(word))).length;
    };
    // Closed documents are still among the results, because answer() needs them for its hints.
    // Whoever calls this must sort them out with #mayOpen(). Equal scores keep the order in which
    // the documents are listed.
    return this.#documents
      .filter(({ space }) => !spaceIds || spaceIds.includes(space.id))
      .map((known) => ({ known, count: hits(known) }))
      .filter(({ count }) => count > 0)
      .sort((a, b) => b.count - a.count)
      .map(({ known }) => known);
  }

  /**
   * Compares the space objects themselves, so a document must hold the very object that `spaces`
   * returns and not a copy.
   */
  #mayOpen = ({ space }: Document) => this.spaces.includes(space);

  search(text: string, spaceIds?: string[], limit = 20): KnowledgeHit[] {
    // Closed documents go before the cut, so they don't use up the limit. `chunkId` is merely the
    // place in this list, and the snippet is the document's whole text.
    return this.#about(text, spaceIds)
      .filter(this.#mayOpen)
      .slice(0, limit)
      .map(({ text: snippet, ...known }, chunkId) => ({ ...this.#told(known), chunkId, snippet }));
  }

  /**
   * Picks its fields one by one, so the classification doesn't slip into a search hit.
   */
  #told({ id, title, space, updatedAt }: Omit<Document, 'text'>) {
    const url = `https://docs.example.com/${id}`;
    return { documentId: id, title, url, space: space.name, owner: this.owner.name, updatedAt };
  }

  /**
   * Answers from the two best open documents, and only hints at closed ones. "When are salaries
   * reviewed?" matches just the closed document, so it gives the low confidence, no citation and
   * one hint.
   */
  answer(question: string): KnowledgeAnswer {
    const about = this.#about(question);
    const open = about.filter(this.#mayOpen).slice(0, 2);
    const citations: Citation[] = open.map(({ classification, ...known }, at) => ({
      ...this.#told(known as Document),
      classification,
      n: at + 1,
    }));
    // A hint carries the id and whom to ask, but not the title or the text.
    const restrictedHints: RestrictedHint[] = about
      .filter((known) => !this.#mayOpen(known))
      .map(({ id }) => ({ documentId: id, ownerName: this.owner.name }));
    if (open.length === 0) {
      const answer_md = "I couldn't find this written down.";
      return { answer_md, confidence: 0.2, citations, gapId: randomUUID(), restrictedHints };
    }
    // The number in brackets is the `n` of the citation, as both count through `open` from 1.
    const answer_md = open.map(({ text }, at) => `${text} [${at + 1}]`).join('\n\n');
    return { answer_md, confidence: 0.82, citations, restrictedHints };
  }

  /**
   * Searches the closed documents too, so the id from a hint is accepted.
   */
  ask(documentId: string) {
    if (!this.#documents.some(({ id }) => id === documentId)) throw notFound('document');
  }
}
