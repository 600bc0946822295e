/*
 * Draws one coding task as a card and lets the user cancel it while that is possible. The task
 * goes through asShown first, and taskView turns that result and the given time into every label,
 * the tone and the canCancel flag, so the row decides none of them itself. Cancelling runs through
 * useDoing, whose state feeds both the button and the error line below it.
 */
import { taskView } from '@ruvo/client/stores/store-agents';
import type { CodingTask } from '@ruvo/protocol/stores/store-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { asShown } from '#/features/approvals/as-shown';
import { cancelTask } from '#/features/stores/store-actions';
import { say } from '#/i18n/say';
import { useDoing } from '#/state/useDoing';

/** A job that was handed to a coding agent. */
export function TaskRow({ task, now }: { task: CodingTask; now: number }) {
  // Used for display alone. The cancel action below works on the task as it was given, not on this
  // shown form.
  const shown = asShown(task);
  const { title } = shown;
  // Worked out anew on each render from now, so the texts that depend on time move on only when
  // the parent passes a later now.
  const { statusLabel, tone, agent, line, when, canCancel } = taskView(shown, now, say);
  const { doing, error, run } = useDoing<'cancel'>();
  // The sentence is the message for a failed cancel. It ends up in error, and the card stays in
  // place, so the user can press again.
  const cancel = () => void run('cancel', (tell) => cancelTask(task, tell), "Couldn't cancel that task.");
  const mostLines = useMostLines(3);
  return (
    <Card style={styles.card}>
      <Text style={type.heading}>{verbatim(title)}</Text>
      <View style={styles.chips}>
        <Chip label={statusLabel} tone={tone} />
        <Chip label={verbatim(agent)} />
      </View>
      <Text numberOfLines={mostLines} style={type.small}>
        {verbatim(line)}
      </Text>
      <Text style={styles.faint}>{verbatim(when)}</Text>
      {canCancel ? (
        // It can't be undone, and a task that comes moves all others.
        <AnswerRow style={styles.start}>
          {(press) => (
            <Button
              kind="secondary"
              size="sm"
              title="Cancel task"
              accessibilityLabel={speak('Cancel task', verbatim(title))}
              busy={doing !== null}
              onPress={() => press(cancel)}
            />
          )}
        </AnswerRow>
      ) : null}
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    faint: { ...type.caption, color: colors.textFaint },
    start: { alignSelf: 'flex-start' },
  }),
);
