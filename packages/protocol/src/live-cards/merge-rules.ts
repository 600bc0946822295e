// The rules of what shows a merge: its conflicts, and the commits that lead there.

import { isId, type Place } from './card-check';
import {
  checkText,
  entriesIn,
  list,
  must,
  optional,
  optionalWord,
  type Rule,
  text,
  uniqueId,
} from './member-rules';
import { textForm } from './text-form';
import { UI_LIMITS } from './ui-limits';
import { HUNK_CHOICES } from './ui-words';

const { branches, commits, hunkLines, short } = UI_LIMITS;

/**
 * A missing side is refused here, while HUNK_RULES wraps the sides that may be left out in
 * optional.
 */
const lines =
  (side: string): Rule =>
  (place) => {
    const entries = place.value[side];
    const path = place.pathOf(side);
    if (!Array.isArray(entries)) {
      place.report('bad_schema', side, `${side} must be an array of lines`);
      return;
    }
    if (entries.length > hunkLines) place.report('too_many', side, `at most ${hunkLines} lines`);
    // Lines beyond the limit are not looked at. A null or empty line passes, since a blank line of
    // code is a line too; only other types and more than 400 characters are told.
    entries.slice(0, hunkLines).forEach((line, index) => {
      checkText(place.card, `${path}[${index}]`, line, 400, false);
    });
  };

export const HUNK_RULES: Rule[] = [
  uniqueId('hunk ids must be unique (1-40 chars)'),
  lines('ours'),
  lines('theirs'),
  ...['before', 'after', 'lines'].map((side) => optional(side, lines(side))),
  optionalWord('choice', HUNK_CHOICES),
];

/** A commit may only name branches of this node, and commits that stand before it. */
export function checkCommits(place: Place): void {
  // With two branches 0 and 1 pass and 2 is a bad_ref. Without a usable list the count is 0 and no
  // index passes.
  const count = entriesIn(place.value, 'branches', branches).length;
  const earlier = new Set<unknown>();
  list(
    'commits',
    commits,
    must('id', isId, 'commit ids are 1-40 chars (short shas)'),
    must(
      'branch',
      (branch) => Number.isInteger(branch) && Number(branch) >= 0 && Number(branch) < count,
      'branch is an index into branches',
      'bad_ref',
    ),
    text('message', short),
    optional('parents', checkParents),
    ({ value: { id } }) => {
      // This must stay the last rule: the id joins the set after the parents were checked, so a
      // commit can't be its own parent. Malformed string ids join as well, which spares their
      // children a second error.
      if (typeof id === 'string') earlier.add(id);
    },
  )(place);

  function checkParents(commit: Place): void {
    const { parents } = commit.value;
    // An empty list passes, but null does not, because optional skips only undefined.
    if (!Array.isArray(parents) || parents.length > 2) {
      commit.report('bad_schema', 'parents', 'parents is a list of at most 2 earlier commit ids');
      return;
    }
    for (const parent of parents.filter((id) => !earlier.has(id))) {
      const id = textForm(parent);
      commit.report(
        'bad_ref',
        'parents',
        `parent "${id}" must be an earlier commit in the list (oldest first)`,
      );
    }
  }
}
