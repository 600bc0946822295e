/*
 * Shows the facts in the archive and lets each be restored or deleted for good. Both actions go
 * through take, which differs only in the request it is given and which recognises success by the
 * fact's key being absent from the archive. The archive's own list is updated through setData,
 * while onChanged tells the screen behind the sheet that its memory may differ.
 */
import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { ArchivedFact } from '@ruvo/protocol/memory/memory-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { confirm } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { attempt, useChange } from '#/features/memory/change';
import { archiveKey, archiveReason } from '#/features/memory/fact-words';
import { useRecord } from '#/features/shared/useRecord';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';

interface ArchiveSheetProps {
  open: boolean;
  onClose: () => void;
  /** The memory behind the sheet is another now. */
  onChanged: () => void;
}

/** The facts that left memory by themselves. */
export const ArchiveSheet = ({ open, onClose, onChanged }: ArchiveSheetProps) => (
  <Sheet open={open} onClose={onClose} title="Archive¦place">
    <Text style={type.small}>
      Facts that left Ruvo's memory by themselves. Nothing here is deleted unless you delete it.
    </Text>
    <Archive onChanged={onChanged} />
  </Sheet>
);

/** Lives as long as its sheet is open. */
function Archive({ onChanged }: Pick<ArchiveSheetProps, 'onChanged'>) {
  const { data, error, setData } = useRecord(() => ostrel.memoryArchive());
  // The key of the fact that is being taken out. While it is set, the buttons of all rows are
  // disabled, so only one request runs at a time.
  const [busy, setBusy] = useState<string | null>(null);
  // Shares setData with the record above, so the list on screen is replaced by what a change
  // brings back.
  const change = useChange(() => ostrel.memoryArchive(), setData);

  /** Takes a fact out of the archive. */
  async function take(key: string, send: (key: string) => Promise<{ archived: ArchivedFact[] }>) {
    setBusy(key);
    // The fact counts as taken out when no entry has its key any more. An empty archive passes as
    // well, since every is true for an empty list.
    const isDone = ({ archived }: { archived: ArchivedFact[] }) =>
      archived.every((fact) => archiveKey(fact) !== key);
    await attempt(() => change(() => send(key), { isDone, takes: true }));
    setBusy(null);
    // This runs after a failure too, as the result of attempt is not looked at.
    onChanged();
  }

  async function forget(fact: ArchivedFact) {
    // Nothing is sent and no button is disabled until the question has been answered with yes,
    // because deleting, unlike restoring, can't be undone.
    const isSure = await confirm({
      title: 'Delete for good?',
      message: verbatim(
        trf("Ruvo will forget this fact. This can't be undone.\n\n{fact}", { fact: factForYou(fact.text) }),
      ),
      action: 'Delete for good',
      destructive: true,
    });
    if (isSure) await take(archiveKey(fact), (key) => ostrel.deleteArchivedFact(key));
  }

  // The error takes the whole place only while there is no data. Once a list has been loaded, it
  // stays on screen even if an error is set. With neither, three placeholder rows show that it is
  // loading.
  if (!data) return error ? <Text style={[type.body, styles.error]}>{error}</Text> : <SkeletonRows n={3} />;
  if (data.archived.length === 0) return <Empty icon="archive-outline" title="Nothing in the archive" />;
  return data.archived.map((fact) => {
    // The same key identifies the row for React, marks it as busy and names the fact to the
    // server, so it has to be unique within the archive.
    const key = archiveKey(fact);
    const text = verbatim(factForYou(fact.text));
    const reason = archiveReason(fact);
    return (
      <View key={key} style={styles.fact}>
        <Text selectable style={type.body}>
          {text}
        </Text>
        <Text style={type.caption}>{verbatim(joined(fact.path, fact.date))}</Text>
        {reason ? <Text style={type.small}>{verbatim(reason)}</Text> : null}
        <View style={styles.actions}>
          <Button
            kind="secondary"
            size="sm"
            icon="arrow-undo-outline"
            title="Restore"
            accessibilityLabel={speak('Restore', text)}
            busy={busy === key}
            disabled={busy !== null}
            onPress={() => void take(key, (id) => ostrel.restoreArchivedFact(id))}
          />
          <Button
            kind="danger"
            size="sm"
            icon="trash-outline"
            title="Delete for good"
            accessibilityLabel={speak('Delete for good', text)}
            disabled={busy !== null}
            onPress={() => void forget(fact)}
          />
        </View>
      </View>
    );
  });
}

const styles = themed(() =>
  StyleSheet.create({
    error: { marginVertical: space(6) },
    fact: {
      gap: space(1),
      paddingVertical: space(4),
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.border,
    },
    actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(2) },
  }),
);
