import type { SkillLeaf } from '@ruvo/protocol/memory/skill-records';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { attempt } from '#/features/memory/attempt';
import { ostrel } from '#/state/connection/ostrel';
import { keepInstructions, unsavedInstructions, useUnsavedInstructions } from './unsaved-instructions';

interface InstructionsProps {
  leaf: SkillLeaf;
  onLeaf: (leaf: SkillLeaf) => void;
}

/** What a learned skill says, to be changed by hand. */
export function Instructions({ leaf: { path, body }, onLeaf }: InstructionsProps) {
  const text = useUnsavedInstructions(path) ?? body;
  const [saving, setSaving] = useState(false);

  async function save() {
    setSaving(true);
    await attempt(async () => {
      const { leaf } = await ostrel.updateSkillLeaf(path, { body: text });
      onLeaf(leaf);
      // What was typed meanwhile waits for the next time.
      if (unsavedInstructions(path) === text) keepInstructions(path, null);
    });
    setSaving(false);
  }

  return (
    <>
      <SectionTitle>Instructions (Markdown)</SectionTitle>
      <Field
        aria-label="Instructions"
        placeholder="No instructions."
        multiline
        autoCapitalize="sentences"
        autoCorrect
        value={text}
        onChangeText={(typed) => keepInstructions(path, typed === body ? null : typed)}
        style={{ minHeight: 200 }}
      />
      <Button title="Save" disabled={text === body} busy={saving} onPress={() => void save()} />
    </>
  );
}
