import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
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

/**
 * What is written here is saved over the version that its writer has seen. If there is a newer one by then, it shows beside
 * the text, and the next save is over that.
 */
export function BriefEditor({ workspace, open, onClose }: BriefEditorProps) {
  const { id, brief, briefVersion } = workspace;
  const [texts, setTexts] = useState<BriefTexts>(() => briefTexts(brief));
  const [begun, setBegun] = useState({ brief, version: briefVersion });
  const [conflict, setConflict] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  useOpening(open, () => {
    setTexts(briefTexts(brief));
    setBegun({ brief, version: briefVersion });
    setConflict(false);
    setError(null);
  });

  async function save() {
    const account = accountSignal();
    setBusy(true);
    setError(null);
    try {
      await saveBrief(id, writtenBrief(texts), conflict ? briefVersion : begun.version);
      toast('Saved');
      onClose();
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
      onClose={() => busy || onClose()}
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
          onChangeText={(text) => setTexts((before) => ({ ...before, [name]: text }))}
        />
      ))}
      <FieldNote error={error} />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  newer: { gap: space(3), marginBottom: space(4) },
});
