import type { WorkspaceBrief, WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { FieldNote } from '#/design/fields/FieldNote';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { useOpening } from '#/design/overlays/useOpening';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { isConflict, saveBrief } from '#/features/workspaces/state/workspace-actions';
import { accountSignal } from '#/state/account/account-signal';
import { friendly } from '#/state/connection/friendly';
import { keptByKey } from '#/state/storage/kept-by-key';
import { BriefText } from './BriefText';
import { type BriefTexts, briefTexts, SUMMARY_MAX, writtenBrief } from './written-brief';

interface BriefEditorProps {
  workspace: WorkspaceDetail;
  open: boolean;
  onClose: () => void;
}

const UPDATED = 'Ruvo just updated this brief';

const FIELDS = [
  { name: 'summary', label: 'Summary', placeholder: 'Where things stand', maxLength: SUMMARY_MAX },
  { name: 'done', label: 'Done so far (one per line)' },
  { name: 'facts', label: 'Key facts (one per line)' },
] as const;

interface Begun {
  texts: BriefTexts;
  /** What they were made of. */
  brief: WorkspaceBrief;
  version: number;
}

/** By workspace: what somebody has neither saved nor given up. It outlives the app. */
const unsaved = keptByKey<Begun>('ostrel.drafts.briefs.v1', 20);

/**
 * What is written here is saved over the version that its writer has seen. If there is a newer one by then, it shows beside
 * the text, and the next save is over that.
 */
export function BriefEditor({ workspace, open, onClose }: BriefEditorProps) {
  const { id, brief, briefVersion } = workspace;
  const begin = (): Begun => ({ texts: briefTexts(brief), brief, version: briefVersion });
  const [begun, setBegun] = useState(begin);
  const { texts } = begun;
  const [conflict, setConflict] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  useOpening(open, () => {
    setBegun(unsaved.at(id) ?? begin());
    setConflict(false);
    setError(null);
  });

  function write(change: Partial<BriefTexts>) {
    const next = { ...begun, texts: { ...texts, ...change } };
    setBegun(next);
    void unsaved.change(id, () => next);
  }
  function close() {
    void unsaved.change(id, () => undefined);
    onClose();
  }

  async function save() {
    const account = accountSignal();
    setBusy(true);
    setError(null);
    try {
      await saveBrief(id, writtenBrief(texts), conflict ? briefVersion : begun.version);
      toast('Saved');
      close();
    } catch (failure) {
      if (isConflict(failure)) setConflict(true);
      else if (!account.aborted) setError(friendly(failure));
    }
    setBusy(false);
  }

  const original = briefTexts(begun.brief);
  const isChanged = FIELDS.some(({ name }) => texts[name] !== original[name]);
  return (
    <Sheet
      open={open}
      onClose={() => busy || close()}
      dirty={isChanged && !busy}
      title="Edit brief"
      footer={<Button title="Save" busy={busy} onPress={() => void save()} />}
    >
      <Live style={!conflict && { position: 'absolute' }}>
        {conflict ? (
          <Card style={styles.newer}>
            <CardTitle>{UPDATED}</CardTitle>
            <Text style={type.small}>Your edit was not saved. Here is the newer version; edit it again.</Text>
            <BriefText brief={brief} />
          </Card>
        ) : null}
      </Live>
      {FIELDS.map(({ name, ...field }) => (
        <Field
          key={name}
          {...field}
          multiline
          autoCapitalize="sentences"
          autoCorrect
          value={texts[name]}
          onChangeText={(text) => write({ [name]: text })}
        />
      ))}
      <FieldNote error={error} />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  newer: { gap: space(3), marginBottom: space(4) },
});
