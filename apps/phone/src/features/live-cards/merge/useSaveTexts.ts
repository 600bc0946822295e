import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { useCard, useInputs } from '#/features/live-cards/card/card-scope';
import { hunkPick, withHunk } from './hunk-picks';
import { useKeptTexts } from './kept-texts';
import { editedLines, editSeed } from './resolved-lines';

/**
 * Saves what is being written for conflicts that count as resolved: what was picked for them before would be sent otherwise.
 * For the others, the text waits in its editor.
 */
export function useSaveTexts({ id, hunks, resolved }: NodeOf<'diff'>) {
  const { spec, setValue } = useCard();
  const { values, edits } = useInputs();
  const { textOf, keepText } = useKeptTexts(id);
  return () => {
    if (spec.done || resolved) return;
    let changed = edits;
    for (const hunk of hunks) {
      const text = textOf(hunk.id);
      const pick = hunkPick(values, id, hunk);
      if (text === undefined || !pick) continue;
      if (text !== editSeed(hunk, pick)) {
        changed = withHunk(changed, id, hunk.id, { choice: 'edit', lines: editedLines(text) });
      }
      keepText(hunk.id, undefined);
    }
    if (changed !== edits) setValue(id, changed.get(id));
  };
}
