/*
 * Shows what one turn did to files: a summary that opens the list of files, beside a button that
 * undoes the change or does it again. The record comes from ChangesContext by the turn's id, and
 * its state decides the wording, the icon and the strike through the title. Pressing the button
 * hands record and chat to turnChange; progress and notes come back through useChangeWork, not
 * through the press itself. New records arrive from the context and redraw the card.
 */
import { type ChangeRecord, changeTotals } from '@ruvo/client/transcript/file-changes';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { IconTile } from '#/design/icons/IconTile';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { CARD_WIDTH } from '#/design/layout-widths';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Collapse } from '#/features/thread/steps/Collapse';
import { trn } from '#/i18n/lookup';
import { useKeptChoice } from '#/state/kept-choice';
import { ChangedFileRow } from './ChangedFileRow';
import { ChangesContext } from './ChangesProvider';
import { type ChangedChat, changeKey, turnChange, useChangeWork } from './change-work';
import { LineCounts } from './LineCounts';

/** The files that a turn has changed, if it has, and the way back. */
export function ChangesCard({ turnId }: { turnId: string }) {
  // Null outside a ChangesProvider, in which case the card draws nothing.
  const chat = use(ChangesContext);
  const record = chat?.byTurn.get(turnId);
  if (!chat || !record || record.files.length === 0) return null;
  // The hooks that need a record live in Changes, so that returning early here can't change their
  // order between renders.
  return <Changes record={record} chat={chat} />;
}

/**
 * The summary's starting width at normal font size, before it grows or shrinks to fit its row.
 */
const SUMMARY_WIDTH = 150;

function Changes({ record, chat }: { record: ChangeRecord; chat: ChangedChat }) {
  // The note is given only while it still fits the record's state, so the card needn't clear it
  // after a successful undo.
  const { busy, note } = useChangeWork(record, chat);
  // changeKey joins session and change, the same pair under which change-work keeps its work. Two
  // cards for one change therefore share both.
  const [open = false, setOpen] = useKeptChoice(`changes ${changeKey(chat, record)}`);
  // Here files is a number and not the list: 1 gives "1 file changed", 3 gives "3 files changed".
  // The rows below are drawn from record.files.
  const { files, added, removed } = changeTotals(record);
  // turnChange reads its direction from the same state, so the button's title and its deed agree.
  // The button isn't held back while the assistant works: turnChange answers such a press with a
  // note.
  const isUndone = record.state === 'undone';
  const title = verbatim(trn(files, 'one:{n} file changed|other:{n} files changed'));
  // Grows with the text. At a scale of 1.2 it is 180, and once that, the gap and the button no
  // longer fit side by side, the button wraps onto a line of its own.
  const summaryWidth = SUMMARY_WIDTH * useFontScale(ROW_MAX_SCALE);
  // The Live region stays mounted while it is empty, because screen readers announce what changes
  // in a region they already know and may miss one that arrives together with its text.
  return (
    <Card style={[CARD_WIDTH, styles.card]}>
      <View style={styles.head}>
        <Press
          scale={0.99}
          expanded={open}
          accessibilityLabel={speak(title, verbatim(`+${added} −${removed}`), isUndone && 'Undone')}
          onPress={() => setOpen(!open)}
          style={[styles.summary, { flexBasis: summaryWidth }]}
        >
          <IconTile icon="document-text-outline" />
          <View style={styles.texts}>
            <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={[styles.title, isUndone && styles.undone]}>
              {title}
            </Text>
            <View style={styles.facts}>
              <LineCounts added={added} removed={removed} />
              {isUndone ? <Pill label="Undone" /> : null}
            </View>
          </View>
          <TurningChevron open={open} size={14} />
        </Press>
        <Button
          kind="secondary"
          size="sm"
          icon={isUndone ? 'arrow-redo-outline' : 'arrow-undo-outline'}
          title={isUndone ? 'Redo' : 'Undo'}
          busy={busy}
          onPress={() => void turnChange(record, chat)}
        />
      </View>
      <Live style={note ? styles.note : styles.absent}>
        {note ? <Text style={type.small}>{note}</Text> : null}
      </Live>
      <Collapse open={open}>
        <View style={styles.files}>
          {record.files.map((file) => (
            <ChangedFileRow key={file.path} file={file} sessionId={chat.sessionId} changeId={record.id} />
          ))}
          {record.truncated ? <Text style={styles.more}>Only the first 200 files are listed.</Text> : null}
        </View>
      </Collapse>
    </Card>
  );
}

/**
 * The head may wrap, which is what the scaled basis of the summary relies on. The texts have a
 * minWidth of 0 so that a long title gives way to the icon and chevron instead of pushing them
 * out.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { padding: space(3) },
    head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(3) },
    summary: {
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: height.lg,
      borderRadius: radius.md,
    },
    texts: { flex: 1, minWidth: 0, gap: 2 },
    title: { ...type.ui, fontWeight: weight.medium },
    undone: { color: colors.textDim, textDecorationLine: 'line-through' },
    // As tall as the pill, so that nothing moves when that comes.
    facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2), minHeight: 22 },
    note: { paddingTop: space(2) },
    /** A region for news has no room of its own until there are some. */
    absent: { position: 'absolute' },
    files: { paddingTop: space(2) },
    more: { ...type.caption, paddingTop: space(2) },
  }),
);
