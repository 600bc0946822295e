import type { SkillLeaf } from '@ruvo/protocol/memory/skill-records';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { confirm } from '#/design/overlays/dialog';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { TextLink } from '#/features/memory/TextLink';
import type { Change } from '#/features/memory/useChange';
import { ostrel } from '#/state/connection/ostrel';
import { keepInstructions, unsavedInstructions } from './unsaved-instructions';

interface InstructionsProps {
  leaf: SkillLeaf;
  change: Change<{ leaf: SkillLeaf }>;
}

/** What a learned skill says, to be changed by hand. */
export function Instructions({ leaf: { path, body }, change }: InstructionsProps) {
  const text = unsavedInstructions.use(path) ?? body;
  const [saving, setSaving] = useState(false);

  async function save() {
    setSaving(true);
    const worked = await change(
      () => ostrel.updateSkillLeaf(path, { body: text }),
      ({ leaf }) => leaf.body === text,
    );
    // What was typed meanwhile waits for the next time.
    if (worked && unsavedInstructions.at(path) === text) keepInstructions(path, null);
    setSaving(false);
  }

  /** The text outlives the screen, so it has to be thrown away by hand. */
  async function discard() {
    const isSure = await confirm({
      title: 'Discard your changes?',
      action: 'Discard',
      cancel: 'Keep editing',
      destructive: true,
    });
    if (isSure) keepInstructions(path, null);
  }

  const isChanged = text !== body;
  return (
    <>
      <SectionTitle
        right={isChanged && !saving ? <TextLink title="Discard" onPress={() => void discard()} /> : undefined}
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
        // While a save is under way, the old text is a change as well.
        onChangeText={(typed) => keepInstructions(path, typed === body && !saving ? null : typed)}
        style={{ minHeight: 200 }}
      />
      <Button title="Save" disabled={!isChanged} busy={saving} onPress={() => void save()} />
    </>
  );
}
