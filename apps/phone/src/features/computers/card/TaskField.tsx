/*
 * Takes a task for one computer and opens a new chat with it as the first message. The text is
 * kept both in state and in taskTexts, under the computer's id. The stop button comes from the
 * caller and is only placed here.
 */
import type { Computer } from '@ruvo/client/computers/computer';
import { canRunTask, macTaskPrompt } from '@ruvo/client/computers/control-state';
import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { space } from '#/design/theme';
import { taskTexts } from '#/features/computers/task-texts';
import { say } from '#/i18n/say';
import { setFirstMessage } from '#/state/chats/first-message';

interface TaskFieldProps {
  computer: Computer;
  /** Stands beside the button that sends. */
  stop: ReactNode;
}

/** Hands a task for this computer to a new chat. */
export function TaskField({ computer, stop }: TaskFieldProps) {
  // Read once, on mounting: a draft written before the card went away is there again when it
  // returns.
  const [task, setTask] = useState(() => taskTexts.get(computer.id) ?? '');
  const canRun = canRunTask(computer);
  // Both must be set: the state feeds the field, and taskTexts outlives it.
  const write = (text: string) => {
    taskTexts.set(computer.id, text);
    setTask(text);
  };
  const send = () => {
    // Set before navigating, so that the message is there when the new chat opens. Only the title
    // is trimmed; macTaskPrompt gets the task as typed.
    setFirstMessage({ text: macTaskPrompt(computer, task, say), title: task.trim() });
    router.navigate('/session/new');
  };
  return (
    <View>
      <Field
        label="Run on this Mac"
        placeholder="e.g. Open Notes and make a list of my meetings"
        autoCapitalize="sentences"
        autoCorrect
        editable={canRun}
        value={task}
        onChangeText={write}
      />
      <View style={styles.buttons}>
        {stop}
        <Button
          size="md"
          icon="paper-plane-outline"
          title="Send task"
          disabled={!canRun}
          lack={task.trim() === '' ? 'Write something first.' : null}
          style={styles.button}
          onPress={send}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
  button: { flexGrow: 1 },
});
