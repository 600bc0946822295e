/*
 * Takes a topic and a fact, and hands both to onAdd once neither is empty. The two texts live
 * together in one stored draft, so each change writes the pair. Saving runs through the draft's
 * save, and the sheet closes only if that worked; closing it by hand discards the draft.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { attempt } from '#/features/memory/change';
import { cleanPath, matchPaths } from '#/features/memory/paths';
import { newFactKey } from '#/features/memory/written-texts';
import { useDraftText } from '#/state/outbox/drafts';
import { useWritten } from '#/state/records/useWritten';

interface AddFactSheetProps {
  open: boolean;
  onClose: () => void;
  /** The topics that there are. */
  paths: readonly string[];
  initialPath?: string;
  /** When it fails, the sheet stays open with its texts. */
  onAdd: (path: string, text: string) => Promise<unknown>;
}

const MOST_SUGGESTED = 8;

/** What was written outlives the app until it is added or given up. */
export function AddFactSheet({ open, onClose, paths, initialPath = '', onAdd }: AddFactSheetProps) {
  // The key is made from the initial path, so a sheet opened for another topic has another draft.
  const draftKey = newFactKey(initialPath);
  // Earlier versions of the app kept only its text.
  const former = useDraftText(draftKey);
  const { value, isSaving, change, save, discard } = useWritten(
    draftKey,
    { topic: initialPath, text: '' },
    { value: former ? { topic: initialPath, text: former } : undefined, forget() {} },
  );
  const { topic, text } = value;
  // The cleaned path is what gets saved and what decides whether the button works; the field keeps
  // showing the topic as it was typed.
  const path = cleanPath(topic);
  const fact = text.trim();
  // A topic that is already filled in exactly is not suggested again. It is removed after the
  // limit is applied, so 8 matches can leave 7 buttons.
  const suggested = matchPaths(paths, topic, MOST_SUGGESTED).filter((known) => known !== path);

  async function add() {
    if (await attempt(() => save(() => onAdd(path, fact)))) onClose();
  }
  function close() {
    // During a save the draft is still needed: if the save fails, its texts must be there to try
    // again.
    if (isSaving) return;
    discard();
    onClose();
  }

  // Only the fact makes the sheet dirty. A topic alone, which may have been filled in from the
  // start, does not.
  return (
    <Sheet
      open={open}
      onClose={close}
      title="Add a fact"
      dirty={!isSaving && fact !== ''}
      footer={
        <Button
          title="Add fact"
          lack={path && fact ? null : 'Fill in all fields first.'}
          busy={isSaving}
          onPress={() => void add()}
        />
      }
    >
      <Field
        label="About (a person, place or topic)"
        placeholder="e.g. Dana, or Work/Projects"
        autoCapitalize="sentences"
        editable={!isSaving}
        value={topic}
        onChangeText={(next) => change({ topic: next, text })}
      />
      {suggested.length > 0 ? (
        <View style={styles.suggested}>
          {suggested.map((known) => (
            <Button
              key={known}
              kind="secondary"
              size="sm"
              title={verbatim(known)}
              disabled={isSaving}
              onPress={() => change({ topic: known, text })}
            />
          ))}
        </View>
      ) : null}
      <Field
        label="What should Ruvo remember?"
        placeholder="Something Ruvo should remember"
        multiline
        autoCapitalize="sentences"
        autoCorrect
        editable={!isSaving}
        value={text}
        onChangeText={(next) => change({ topic, text: next })}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  suggested: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginBottom: space(4) },
});
