// Reads what a server says of the assistant's memory and skills: what is malformed costs nothing but itself.

import type {
  ArchivedFact,
  MemoryFact,
  MemoryHit,
  MemoryNode,
  MemoryOverview,
  MemoryReviewStatus,
  ReviewProposal,
} from '@ruvo/protocol/memory/memory-records';
import type { SkillLeaf, SkillNode, SkillsOverview } from '@ruvo/protocol/memory/skill-records';
import { isPlainRecord, isText, listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from '../calls/errors';
import { readRows } from '../calls/read-rows';

/** Those that can be read, of a list that needn't be there. */
const rowsIn = <Row>(list: unknown, read: (row: unknown) => Row | null): Row[] =>
  listOf(list).flatMap((row) => read(row) ?? []);

/**
 * Turns the null of a row reader into an error, for answers whose single record is the whole
 * point. Within lists the same null just drops the row.
 */
function there<Row>(row: Row | null): Row {
  if (!row) throw nonsense();
  return row;
}

/**
 * An empty or missing name gives way to the last part of the path: "people/dana" becomes "dana".
 * Without a slash lastIndexOf gives -1, so the slice starts at 0 and keeps the whole path.
 */
const nameOf = (path: string, name: unknown) => textOf(name) || path.slice(path.lastIndexOf('/') + 1);

/** Whatever is known by its text. */
const readFact = <Fact>(value: unknown) => (isText(recordOf(value).text) ? (value as Fact) : null);

/**
 * Reads itself again for the children, so a bad child disappears without its parent or siblings.
 * The path is the one field a node can't do without; fields not named here pass through unchecked.
 */
function readNode(value: unknown): MemoryNode | null {
  const { path, name, summary, count, children, facts, ...node } = recordOf(value);
  if (!isText(path)) return null;
  return {
    ...node,
    path,
    name: nameOf(path, name),
    summary: textOf(summary),
    count: Number(count) || 0,
    children: rowsIn(children, readNode),
    facts: rowsIn(facts, readFact<MemoryFact>),
  };
}

export const readTopic = (answer: unknown) => ({ node: there(readNode(recordOf(answer).node)) });

export function readOverview(answer: unknown): MemoryOverview {
  const { tree, facts, ...overview } = recordOf(answer);
  // Number gives NaN for what isn't a number, and `|| 0` turns that into 0.
  return { ...overview, tree: readRows(tree, readNode), facts: Number(facts) || 0 };
}

export const readHits = (answer: unknown) => ({
  results: readRows(recordOf(answer).results, readFact<MemoryHit>),
});

/** An empty archive needn't be named. */
export const readArchive = (answer: unknown) => ({
  archived: readRows(isPlainRecord(answer) ? (answer.archived ?? []) : null, readFact<ArchivedFact>),
});

/**
 * The facts are cleaned even if the server sent none, so a proposal that is kept always has a list
 * of them.
 */
function readProposal(value: unknown): ReviewProposal | null {
  const proposal = recordOf(value);
  const facts = rowsIn(proposal.facts, readFact<MemoryFact>);
  return isText(proposal.id) ? ({ ...proposal, facts } as unknown as ReviewProposal) : null;
}

/**
 * The answer itself must be a record, but a missing or malformed review is a valid state and
 * becomes null.
 */
export function readReview(answer: unknown): MemoryReviewStatus {
  if (!isPlainRecord(answer)) throw nonsense();
  const { pending, review } = answer;
  return {
    ...answer,
    pending: Number(pending) || 0,
    review: isPlainRecord(review) ? { ...review, proposals: rowsIn(review.proposals, readProposal) } : null,
  } as MemoryReviewStatus;
}

/**
 * Works like readNode, down through the children, but leaves the other fields as they came.
 */
function readSkill(value: unknown): SkillNode | null {
  const { path, name, children, ...skill } = recordOf(value);
  if (!isText(path)) return null;
  return { ...skill, path, name: nameOf(path, name), children: rowsIn(children, readSkill) } as SkillNode;
}

export function readSkills(answer: unknown): SkillsOverview {
  const { tree, learned } = recordOf(answer);
  return { tree: readRows(tree, readSkill), learned: Number(learned) || 0 };
}

export function readLeaf(answer: unknown): { leaf: SkillLeaf } {
  const { leaf } = recordOf(answer);
  const { body, tools, tool } = recordOf(leaf);
  const { review, permissions, code, ...rest } = recordOf(tool);
  // The order matters: readSkill passes the raw body, tools and tool along, and the cleaned ones
  // after the spread replace them. A leaf without a path throws here.
  return {
    leaf: {
      ...there(readSkill(leaf)),
      body: textOf(body),
      tools: listOf(tools).filter(isText),
      tool: isPlainRecord(tool)
        ? ({
            ...rest,
            review: recordOf(review),
            permissions: listOf(permissions).filter(isText),
            code: textOf(code),
          } as SkillLeaf['tool'])
        : undefined,
    },
  };
}
