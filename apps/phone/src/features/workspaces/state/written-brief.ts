/*
 * Turns a brief into editable text with a line for each item, and back. On the way back texts are
 * trimmed and cut, and blank lines dropped.
 */
import type { WorkspaceBrief } from '@ruvo/client/account/workspace-types';
import { cutText } from '@ruvo/protocol/values/cut-text';

export const SUMMARY_MAX = 800;
const LINE_MAX = 200;
const DONE_MAX = 30;
const FACTS_MAX = 20;

/** A brief as it stands in its editor: with a line for each item. */
export type BriefTexts = Record<keyof WorkspaceBrief, string>;

export const briefTexts = ({ summary, done, facts }: WorkspaceBrief): BriefTexts => ({
  summary,
  done: done.join('\n'),
  facts: facts.join('\n'),
});

/**
 * The negative slices keep the last lines: of 32 done items, the first two go.
 */
export const writtenBrief = ({ summary, done, facts }: BriefTexts): WorkspaceBrief => ({
  summary: cutText(summary.trim(), SUMMARY_MAX),
  done: linesOf(done).slice(-DONE_MAX),
  facts: linesOf(facts).slice(-FACTS_MAX),
});

const linesOf = (text: string): string[] =>
  text
    .split('\n')
    .map((line) => cutText(line.trim(), LINE_MAX))
    .filter(Boolean);
