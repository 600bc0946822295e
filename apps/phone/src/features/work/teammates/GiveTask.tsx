/*
 * Lets a member write a task for a teammate, send it and see the latest tasks with their status.
 * The draft is held by `useWritten` under a key made for this teammate, and `save` passes the
 * written text on to `giveTask`. A finished task goes up through `onAdded`, and a confirmation
 * stands for a few seconds. If the rules forbid giving tasks, the reason replaces the form, while
 * the recent tasks stay visible.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import {
  hasLiveDelegation,
  taskBlockedReason,
  taskConfirmation,
} from '@ruvo/client/organization/teammate-rules';
import { TASK_TITLE_MAX, type TaskStatus } from '@ruvo/protocol/organization/teammates';
import type { AgentTask, WorkAgent } from '@ruvo/protocol/organization/work-records';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Toggle } from '#/design/fields/Toggle';
import type { Tone } from '#/design/status/Pill';
import { ErrorText } from '#/design/text/ErrorText';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { Section } from '#/design/work-kit/Section';
import { useCreated } from '#/features/shared/create-once';
import { useRecord } from '#/features/shared/useRecord';
import { useWork, work } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { useWritten } from '#/state/records/useWritten';
import { useDoing } from '#/state/useDoing';
import { giveTask, taskForm } from './teammate-actions';

const NOTE_MS = 4000;
const MOST_RECENT = 3;
/** From there on a button needs the whole width. */
const LARGE_TEXT = 1.5;

/**
 * The `Record` type demands an entry for every `TaskStatus`, so a new status fails to compile
 * until it has a label and a tone. The entries are spread onto `Chip` as its props.
 */
const STATUSES: Record<TaskStatus, { label: string; tone: Tone }> = {
  queued: { label: 'Queued', tone: 'dim' },
  running: { label: 'Running', tone: 'dim' },
  waiting_approval: { label: 'Needs approval', tone: 'warn' },
  done: { label: 'Done', tone: 'ok' },
  failed: { label: 'Blocked', tone: 'bad' },
  cancelled: { label: 'Cancelled', tone: 'dim' },
};

interface GiveTaskProps {
  agent: WorkAgent;
  /**
   * Null simply gives no rows. The form works without the list.
   */
  tasks: AgentTask[] | null;
  autoFocus: boolean;
  /**
   * Receives the task as soon as it has been given. This component keeps no list of its own, so
   * the new row appears only once the caller passes it back in `tasks`.
   */
  onAdded: (task: AgentTask) => void;
}

/**
 * Only two statuses have wording of their own here. Everything else, including errors that aren't
 * an `OstrelApiError`, goes to `failureText`.
 */
function whyNot(error: unknown): string {
  if (error instanceof OstrelApiError && error.status === 403) return "Your role can't give tasks.";
  if (error instanceof OstrelApiError && error.status === 400) return 'That task is too long.';
  return failureText(error);
}

export function GiveTask({ agent, tasks, autoFocus, onAdded }: GiveTaskProps) {
  const { id, name } = agent;
  const org = useWork((state) => state.org);
  const userId = useStore((state) => state.user?.id);
  // Until these have loaded, the empty list stands in for them and the "On my behalf" switch stays
  // hidden.
  const { data: delegations } = useRecord(() => work.delegations(id));
  /** This person has lent the teammate their access. */
  const mayActForMe = hasLiveDelegation(delegations ?? [], userId, ostrel.serverTime.now());
  const { value: text, isSaving, change, save } = useWritten(taskForm(id).key, '');
  useCreated(taskForm(id));
  // Only a wish. It counts at sending time together with `mayActForMe`, because the access can end
  // while the switch is on.
  const [forMe, setForMe] = useState(false);
  const { doing, error, run } = useDoing<'send'>();
  // Also for who has left the page meanwhile and come back.
  const sending = doing !== null || isSaving;
  const [note, setNote] = useState<string | null>(null);
  // Holds the function that cancels the running note timer. It starts as one that does nothing, so
  // it can be called without a check.
  const endNote = useRef(() => {});
  // Reads `current` when the component unmounts, not when it mounts, and so cancels the latest
  // timer. Passing `endNote.current` itself would keep the first, empty function.
  useEffect(() => () => endNote.current(), []);
  // From a scale of 1.5 on, the Send button loses the style that sets it at the end of the card.
  const isLarge = useFontScale(LARGE_TEXT) >= LARGE_TEXT;
  // While nobody knows this member's role, the service judges it.
  const blocked = org === undefined ? null : taskBlockedReason(org, agent, say);
  // Serves to tell whether there is anything to send, so a text of blanks counts as empty. What is
  // sent is the `written` that `save` hands over.
  const title = text.trim();

  async function send() {
    // The keyboard's send key calls this directly, past the button and its `lack` and `busy`, so
    // the same conditions are checked again here.
    if (!title || blocked || sending) return;
    // With the switch on but the access gone, this is undefined and the task goes out without the
    // user's id.
    const onBehalfOf = forMe && mayActForMe ? userId : undefined;
    const give = async (tell: Tell) => {
      // If this throws, nothing below runs: the caller gets no task and no confirmation appears.
      const task = await save((written) => giveTask(agent, written, onBehalfOf, tell));
      onAdded(task);
      setNote(taskConfirmation(agent, say));
      // Ends the timer of an earlier note first. For a second task given 3 seconds after the
      // first, the old timer would otherwise clear the new note after 1 second instead of 4.
      endNote.current();
      endNote.current = clock.after(NOTE_MS, () => setNote(null));
    };
    await run('send', give, whyNot);
  }

  // Proposals are left out before the cut, so they don't use up any of the three places. Nothing
  // is sorted here: the rows are the first three in the order of `tasks`.
  const recent = tasks?.filter(({ proposal }) => !proposal).slice(0, MOST_RECENT) ?? [];
  return (
    <Section title="Give a task">
      <Card style={styles.card}>
        {blocked ? (
          <Text style={type.small}>{verbatim(blocked)}</Text>
        ) : (
          <>
            <Field
              aria-label={verbatim(trf('Task for {name}', { name })).verbatim}
              placeholder={trf('Give {name} a task', { name })}
              multiline
              submitBehavior="blurAndSubmit"
              returnKeyType="send"
              autoCapitalize="sentences"
              autoCorrect
              autoFocus={autoFocus}
              maxLength={TASK_TITLE_MAX}
              editable={!sending}
              value={text}
              onChangeText={change}
              onSubmitEditing={() => void send()}
            />
            {mayActForMe ? (
              <View style={styles.row}>
                <View style={styles.texts}>
                  <Text style={type.ui}>On my behalf</Text>
                  <Text style={type.small}>
                    {verbatim(trf('Uses the access you shared with {name}.', { name }))}
                  </Text>
                </View>
                <Toggle label="On my behalf" value={forMe} onValueChange={setForMe} />
              </View>
            ) : null}
            <Button
              size="sm"
              title="Send"
              busy={sending}
              lack={title ? null : 'Write something first.'}
              onPress={() => void send()}
              style={isLarge ? undefined : styles.end}
            />
          </>
        )}
        <Live>{note ? <Text style={type.small}>{verbatim(note)}</Text> : null}</Live>
        <ErrorText>{error}</ErrorText>
        {recent.map((task) => (
          <View key={task.id} style={styles.row}>
            <Text numberOfLines={1} style={styles.title}>
              {verbatim(task.title)}
            </Text>
            <Chip {...STATUSES[task.status]} />
          </View>
        ))}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(2) },
  row: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
  texts: { flex: 1 },
  title: { ...type.small, flex: 1 },
  end: { alignSelf: 'flex-end' },
});
