/*
 * Lets a student write to the teacher about the grade of one question. The text is held by
 * useWritten under a key for this submission and question, and sending goes through useAsked,
 * which supplies the busy state of the button. After a success the sheet closes and a notice
 * confirms the request.
 */
import { type AssignmentQuestion, questionLabel } from '@ruvo/protocol/learning/grading-records';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { notice } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { useLast } from '#/design/overlays/useLast';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { useAsked } from '#/features/learning/kit/useAsked';
import { trf } from '#/i18n/lookup';
import { useWritten } from '#/state/records/useWritten';
import { requestRegrade } from './request-regrade';

interface RegradeSheetProps {
  open: boolean;
  question: AssignmentQuestion | undefined;
  classId: string;
  submissionId: string;
  onClose: () => void;
}

/**
 * Counted after trimming, so spaces around the text don't help: “ok ” has 2 characters and isn't
 * enough.
 */
const SHORTEST = 3;

/** Asks a teacher to look at a grade again. What was written for a question stays until it is sent. */
export function RegradeSheet({ open, question, classId, submissionId, onClose }: RegradeSheetProps) {
  // From here on only shown is read, not question. It can still be undefined before a question was
  // picked, hence the empty texts that stand in for its id and label.
  const shown = useLast(question);
  const questionId = shown?.id ?? '';
  // With both ids in the key, each question of each submission has its own draft, and switching
  // questions doesn't mix them.
  const note = useWritten(`regrade ${submissionId} ${questionId}`, '');
  // Only the copy that is measured and sent is trimmed. The field keeps the raw value, or a space
  // typed at the end would vanish before the next word.
  const message = note.value.trim();

  const { busy, ask } = useAsked("Couldn't send", async () => {
    // The request runs inside the draft's own save. The true below is reached only if that doesn't
    // throw, and it is what send looks for.
    await note.save(() => requestRegrade(classId, { submissionId, questionId, message }));
    return true;
  });

  async function send() {
    // Without a success the sheet stays open with the text in it, so the student can try again.
    if (!(await ask())) return;
    onClose();
    void notice('Regrade requested', 'Your teacher will take another look.');
  }

  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={verbatim(trf('Regrade question {label}', { label: questionLabel(shown?.label ?? '') }))}
      footer={
        <Button
          title="Send request"
          busy={busy}
          lack={message.length < SHORTEST ? 'Write something first.' : null}
          onPress={() => void send()}
        />
      }
    >
      <Text style={[type.small, { marginBottom: space(3) }]}>
        Say what you think was missed. Your teacher sees your note and your page.
      </Text>
      <Field
        autoFocus
        multiline
        autoCorrect
        autoCapitalize="sentences"
        value={note.value}
        placeholder="e.g. I wrote −1 for the intercept on line 2."
        onChangeText={note.change}
      />
    </Sheet>
  );
}
