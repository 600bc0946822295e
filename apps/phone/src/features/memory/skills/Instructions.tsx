/*
 * Edits the Markdown body of a learned skill and saves it to the server. The text comes from a
 * draft kept by path, which outlives this screen, so leaving keeps it and only Discard or a save
 * ends it.
 */
import type { SkillLeaf } from '@ruvo/protocol/memory/skill-records';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { confirmDiscard } from '#/design/overlays/dialog';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { attempt, type Change } from '#/features/memory/change';
import { TextLink } from '#/features/memory/TextLink';
import { Newer } from '#/features/shared/Newer';
import { ostrel } from '#/state/connection/ostrel';
import { useInstructions } from './written-instructions';

interface InstructionsProps {
  leaf: SkillLeaf;
  change: Change<{ leaf: SkillLeaf }>;
}

/** What a learned skill says, to be changed by hand. */
export function Instructions({ leaf: { path, body }, change }: InstructionsProps) {
  const written = useInstructions(path, body);
  const { value: text, isChanged, isSaving, newer, save, discard } = written;

  // Three layers work together: attempt reports whether it worked, save guards the draft, and
  // change sends the request.
  const saveAll = () =>
    attempt(() =>
      save(() =>
        change(() => ostrel.updateSkillLeaf(path, { body: text }), {
          // Both compare with values from the render in which Save was pressed: isDone knows a
          // skill that already has the new text, isSeen one that still has the body shown then.
          isDone: ({ leaf }) => leaf.body === text,
          isSeen: ({ leaf }) => leaf.body === body,
        }),
      ),
    );

  /** The text outlives the screen, so it has to be thrown away by hand. */
  async function askToDiscard() {
    if (await confirmDiscard()) discard();
  }

  // Discard is hidden during a save, so the draft can't be thrown away while it is being sent.
  return (
    <>
      <SectionTitle
        right={
          isChanged && !isSaving ? (
            <TextLink title="Discard" onPress={() => void askToDiscard()} />
          ) : undefined
        }
      >
        Instructions (Markdown)
      </SectionTitle>
      <Field
        aria-label="Instructions"
        placeholder="No instructions."
        multiline
        autoCapitalize="sentences"
        autoCorrect
        value={text}
        onChangeText={written.change}
        style={{ minHeight: 200 }}
      />
      <Newer newer={newer} />
      <Button
        title="Save"
        lack={isChanged ? null : 'Nothing has changed yet.'}
        busy={isSaving}
        onPress={() => void saveAll()}
      />
    </>
  );
}
