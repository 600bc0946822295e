import type { Workspace } from '@ruvo/client/account/workspace-types';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { toast } from '#/design/overlays/toast';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { doOrTell } from '#/features/shared/do-or-tell';
import { updateWorkspace } from '#/features/workspaces/state/workspace-actions';
import { draftText, writeDraft } from '#/state/outbox/drafts';

const QUESTION = "What's this workspace for?";
const GOAL_MAX = 500;

/** Asks what a new workspace is for. */
export function GoalPrompt({ workspace: { id, goal = '' } }: { workspace: Workspace }) {
  const key = `goal ${id}`;
  const [text, setText] = useState(() => draftText(key) || goal);
  const [busy, setBusy] = useState(false);
  const written = cutText(text.trim(), GOAL_MAX);

  function write(next: string) {
    writeDraft(key, next);
    setText(next);
  }

  async function save() {
    setBusy(true);
    if (await doOrTell("Couldn't save", () => updateWorkspace(id, { goal: written }))) {
      writeDraft(key, '');
      toast('Saved');
    }
    setBusy(false);
  }

  return (
    <Card style={styles.card}>
      <Text role="heading" aria-level={2} style={type.heading}>
        {QUESTION}
      </Text>
      <Text style={type.small}>
        Ruvo reads this in every chat here, so you never have to explain it again. Then tap Continue.
      </Text>
      <Field
        multiline
        autoCapitalize="sentences"
        autoCorrect
        maxLength={GOAL_MAX}
        aria-label={QUESTION}
        placeholder="e.g. Land a product design job in Toronto by March"
        value={text}
        onChangeText={write}
      />
      <Button
        kind="secondary"
        size="md"
        title="Save goal"
        busy={busy}
        disabled={!written || written === goal}
        onPress={() => void save()}
        style={styles.save}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(2), marginTop: space(6) },
  save: { alignSelf: 'flex-start' },
});
