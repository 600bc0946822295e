/*
 * Edits a brief as three texts in a sheet and saves them with the version number they are meant to
 * replace. useWritten holds the text under the workspace's key and reports whether it has changed
 * and whether a newer brief has arrived. A save goes out once any newer version has been shown
 * beside the text; if it fails because the brief has moved on, the newer one is fetched and shown,
 * and the sheet stays open.
 */
import type { WorkspaceBrief, WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { useRef, useState } from 'react';
import { StyleSheet, type View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { FieldNote } from '#/design/fields/FieldNote';
import { useScrollIntoView } from '#/design/fields/FieldScroll';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { useOpening } from '#/design/overlays/useOpening';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { tellFailure } from '#/features/time/tell-failure';
import { isWhole } from '#/features/workspaces/state/read-workspace';
import { soon } from '#/features/workspaces/state/soon';
import { briefKey, saveBrief, workspaces } from '#/features/workspaces/state/workspaces';
import {
  type BriefTexts,
  briefTexts,
  SUMMARY_MAX,
  writtenBrief,
} from '#/features/workspaces/state/written-brief';
import { friendly } from '#/state/connection/friendly';
import { useWritten } from '#/state/records/useWritten';
import { keptByKey } from '#/state/storage/kept-by-key';
import { useDoing } from '#/state/useDoing';
import { BriefText } from './BriefText';

interface BriefEditorProps {
  workspace: WorkspaceDetail;
  open: boolean;
  onClose: () => void;
}

const UPDATED = 'Ruvo just updated this brief';

/**
 * Each name is a key of the written texts, used both to read a field's value and to write it back.
 * The rest of an entry is passed to the field as props.
 */
const FIELDS = [
  { name: 'summary', label: 'Summary', placeholder: 'Where things stand', maxLength: SUMMARY_MAX },
  { name: 'done', label: 'Done so far (one per line)' },
  { name: 'facts', label: 'Key facts (one per line)' },
] as const;

/** Where earlier versions of the app kept what somebody had written, and what they had made it of. */
const earlier = keptByKey<{ texts: BriefTexts; brief: WorkspaceBrief }>('ostrel.drafts.briefs.v1', 20);

/**
 * What is written here is saved over the version that its writer has seen. If there is a newer one by then, it shows beside
 * the text, and the next save is over that.
 */
export function BriefEditor({ workspace, open, onClose }: BriefEditorProps) {
  const { id, brief, briefVersion } = workspace;
  const former = earlier.use(id);
  // A draft from the earlier storage is handed over with the brief it was based on, so that it can
  // be compared with the current one. The forget callback removes it from there.
  const { value, isChanged, newer, change, save, discard } = useWritten(briefKey(id), briefTexts(brief), {
    value: former?.texts,
    from: former && briefTexts(former.brief),
    forget: () => void earlier.change(id, () => undefined),
  });
  /** The newer version that shows. */
  const [beside, setBeside] = useState<WorkspaceDetail | null>(null);
  const { doing, error, setError, run } = useDoing<'save'>();
  const busy = doing !== null;
  useOpening(open, () => {
    // A newer brief that is already known when the sheet opens is shown straight away, so the
    // first press of Save can go over it.
    setBeside(newer && workspace);
    setError(null);
  });

  async function saveAll() {
    // The writer must have seen the version that is about to be replaced. If version 4 arrives
    // while they edit version 3, the first press shows 4 and sends nothing; the second finds 4
    // beside the text and saves over it.
    if (newer && beside?.briefVersion !== briefVersion) return setBeside(workspace);
    const send = (texts: BriefTexts) =>
      saveBrief(workspace, { brief: writtenBrief(texts), version: briefVersion });
    // A failure may mean that somebody else saved first, so the workspace is read again. If that
    // read fails, or the version is still the one sent, the first failure is thrown on to run.
    // Otherwise the newer brief is shown and the result is undefined.
    const isDone = await soon(save(send), tellFailure).catch(async (failure) => {
      await workspaces.reloadOne(id).catch(() => {});
      const now = workspaces.find(id);
      if (!now || !isWhole(now) || now.briefVersion === briefVersion) throw failure;
      setBeside(now);
    });
    // Undefined comes from the branch that has just shown a newer version: the sheet has to stay
    // open, with the text kept.
    if (isDone === undefined) return;
    if (isDone) toast('Saved');
    onClose();
  }

  return (
    <Sheet
      open={open}
      onClose={() => {
        // Closing is refused during a save. At other times it discards what was written, whereas a
        // finished save calls onClose directly.
        if (busy) return;
        discard();
        onClose();
      }}
      dirty={isChanged && !busy}
      title="Edit brief"
      footer={<Button title="Save" busy={busy} onPress={() => void run('save', saveAll, friendly)} />}
    >
      {FIELDS.map(({ name, ...field }) => (
        <Field
          key={name}
          {...field}
          multiline
          autoCapitalize="sentences"
          autoCorrect
          value={value[name]}
          onChangeText={(text) => change({ ...value, [name]: text })}
        />
      ))}
      <FieldNote error={error} />
      <Beside brief={beside?.brief} />
    </Sheet>
  );
}

/** Comes into sight by itself: it has to be seen before it is replaced. */
function Beside({ brief }: { brief: WorkspaceBrief | undefined }) {
  // The wrapper is mounted even without a brief, and is positioned absolutely then so that it
  // takes no room in the sheet. Once a brief gives it a layout, that layout triggers the scroll.
  const place = useRef<View>(null);
  const scrollIntoView = useScrollIntoView();
  return (
    <Live
      ref={place}
      style={!brief && { position: 'absolute' }}
      onLayout={() => brief && scrollIntoView(place.current)}
    >
      {brief ? (
        <Card style={styles.newer}>
          <CardTitle>{UPDATED}</CardTitle>
          <Text style={type.small}>Your edit was not saved. Here is the newer version; edit it again.</Text>
          <BriefText brief={brief} />
        </Card>
      ) : null}
    </Live>
  );
}

const styles = StyleSheet.create({ newer: { gap: space(3), marginTop: space(4) } });
