/*
 * Asks for a workspace's goal and saves it on request. The text lives in useWritten under the
 * goal's key, which also tells whether it differs from the saved goal and whether a newer one has
 * come in. The field edits that raw text, while the button and the request work with the form that
 * goalOf makes of it.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { toast } from '#/design/overlays/toast';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { doOrTell } from '#/features/shared/do-or-tell';
import { Newer } from '#/features/shared/Newer';
import { GOAL_MAX, goalKey, goalOf, updateWorkspace } from '#/features/workspaces/state/workspaces';
import { useWritten } from '#/state/records/useWritten';

const QUESTION = "What's this workspace for?";

/** Asks what a new workspace is for. */
export function GoalPrompt({ workspace }: { workspace: Workspace }) {
  // A workspace without a goal is treated as having an empty one, so the field has a string from
  // the start.
  const { id, goal = '' } = workspace;
  const { value, change, isChanged, newer, save } = useWritten(goalKey(id), goal);
  // This is both what is sent and what the button tests. An empty result asks for some text first;
  // text that has not changed gives the second reason; otherwise the button lacks nothing.
  const written = goalOf(value);

  // The request runs inside save, so that useWritten can follow it. The toast depends on doOrTell
  // reporting success.
  async function saveGoal() {
    const send = () => updateWorkspace(workspace, { goal: written });
    if (await doOrTell("Couldn't save", () => save(send))) toast('Saved');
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
        value={value}
        onChangeText={change}
      />
      <Newer newer={newer} />
      <Button
        kind="secondary"
        size="md"
        title="Save goal"
        lack={(!written && 'Write something first.') || (!isChanged && 'Nothing has changed yet.') || null}
        onPress={() => void saveGoal()}
        style={styles.save}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(2), marginTop: space(6) },
  save: { alignSelf: 'flex-start' },
});
