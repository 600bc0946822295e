/*
 * Asks for a name and an emoji and creates a workspace, with the given chat in it from the start.
 * While a creation is under way an error may already show, since untilKnown is given setError. The
 * `visit` counter ties leaving to creating: someone who has left still gets the toast, but no
 * onClose or onCreated from that creation.
 */
import { cutText } from '@ruvo/protocol/values/cut-text';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { useOpening } from '#/design/overlays/useOpening';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { createWorkspace } from '#/features/workspaces/state/new-in-workspaces';
import { NAME_MAX, WS_EMOJIS } from '#/features/workspaces/state/workspace-lists';
import { trf } from '#/i18n/lookup';
import { friendly } from '#/state/connection/friendly';
import { untilKnown } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';
import { EmojiPicker } from './EmojiPicker';

interface NewWorkspaceSheetProps {
  open: boolean;
  onClose: () => void;
  /** The chat that comes into it. */
  sessionId?: string;
  onCreated?: (id: string) => void;
}

export function NewWorkspaceSheet({ open, onClose, sessionId, onCreated }: NewWorkspaceSheetProps) {
  const [text, setText] = useState('');
  const [emoji, setEmoji] = useState<string>(WS_EMOJIS[0]);
  const { doing, error, setError, run } = useDoing<'create'>();
  const busy = doing !== null;
  /** Whoever has closed the sheet since isn't taken anywhere. */
  const visit = useRef(0);
  // The parents keep this component mounted while it is closed, so without this the last name,
  // emoji and error would be there at the next opening.
  useOpening(open, () => {
    setText('');
    setEmoji(WS_EMOJIS[0]);
    setError(null);
  });

  // Trimmed before it is cut, so spaces at the ends don't use up the length. Spaces alone give an
  // empty name, which can't be submitted and doesn't make the sheet dirty.
  const name = cutText(text.trim(), NAME_MAX);
  async function create() {
    // Read before the wait. If it was 0 and the sheet is left meanwhile, visit is 1 when the
    // answer comes, and create stops after the toast.
    const own = visit.current;
    // Without a chat the spread adds nothing, so `sessionIds` is absent and not a list holding
    // undefined.
    const fields = { name, emoji, ...(sessionId && { sessionIds: [sessionId] }) };
    const made = await untilKnown(createWorkspace(fields), setError);
    toast(verbatim(trf('Created {name}', { name: made.name })));
    if (own !== visit.current) return;
    onClose();
    onCreated?.(made.id);
  }
  // While the creation is busy and has no error, closing is refused. Once an error shows, the
  // sheet may be left although it is still busy, and the creation can yet succeed.
  function leave() {
    // Nobody waits here for a connection.
    if (busy && !error) return;
    visit.current += 1;
    onClose();
  }
  // Shared by the button and the keyboard's done key, so neither can start a creation without a
  // name.
  const submit = () => void (name && run('create', create, friendly));

  return (
    <Sheet
      open={open}
      onClose={leave}
      dirty={name !== '' && !busy}
      title="New workspace"
      footer={
        <Button title="Create" busy={busy} lack={name ? null : 'Give it a name first.'} onPress={submit} />
      }
    >
      <View style={styles.body}>
        <Text style={type.body}>
          Group the chats for one ongoing task. Ruvo keeps track of what's done and what's next.
        </Text>
        <Field
          autoFocus
          autoCapitalize="sentences"
          placeholder="e.g. Job hunt, Learn quantum physics"
          maxLength={NAME_MAX}
          returnKeyType="done"
          value={text}
          onChangeText={setText}
          onSubmitEditing={submit}
          error={error}
        />
        <EmojiPicker value={emoji} onChange={setEmoji} />
      </View>
    </Sheet>
  );
}

const styles = themed(() => StyleSheet.create({ body: { gap: space(3) } }));
