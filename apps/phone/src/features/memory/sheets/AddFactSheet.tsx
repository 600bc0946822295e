import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { useOpening } from '#/design/overlays/useOpening';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { cleanPath, matchPaths } from '#/features/memory/paths';
import { draftText, writeDraft } from '#/state/outbox/drafts';

interface AddFactSheetProps {
  open: boolean;
  onClose: () => void;
  /** The topics that there are. */
  paths: readonly string[];
  initialPath?: string;
  /** Answers whether it worked. The sheet stays open with its texts otherwise. */
  onAdd: (path: string, text: string) => Promise<boolean>;
}

const MOST_SUGGESTED = 8;

/** What was written outlives the app until it is added or given up. */
export function AddFactSheet({ open, onClose, paths, initialPath = '', onAdd }: AddFactSheetProps) {
  const [topic, setTopic] = useState(initialPath);
  const [text, setText] = useState('');
  const [adding, setAdding] = useState(false);
  const draftKey = `fact in ${initialPath}`;
  useOpening(open, () => {
    setTopic(initialPath);
    setText(draftText(draftKey));
  });
  const path = cleanPath(topic);
  const fact = text.trim();
  const suggested = matchPaths(paths, topic, MOST_SUGGESTED).filter((known) => known !== path);

  function write(next: string) {
    setText(next);
    writeDraft(draftKey, next);
  }
  function close() {
    writeDraft(draftKey, '');
    onClose();
  }

  async function add() {
    setAdding(true);
    const worked = await onAdd(path, fact);
    setAdding(false);
    if (worked) close();
  }

  return (
    <Sheet
      open={open}
      onClose={() => adding || close()}
      title="Add a fact"
      dirty={!adding && fact !== ''}
      footer={<Button title="Add fact" disabled={!path || !fact} busy={adding} onPress={() => void add()} />}
    >
      <Field
        label="About (a person, place or topic)"
        placeholder="e.g. Dana, or Work/Projects"
        autoCapitalize="sentences"
        editable={!adding}
        value={topic}
        onChangeText={setTopic}
      />
      {suggested.length > 0 ? (
        <View style={styles.suggested}>
          {suggested.map((known) => (
            <Button
              key={known}
              kind="secondary"
              size="sm"
              title={verbatim(known)}
              disabled={adding}
              onPress={() => setTopic(known)}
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
        editable={!adding}
        value={text}
        onChangeText={write}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  suggested: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginBottom: space(4) },
});
