/*
 * Draws one changed file as a pressable row with a status badge, its path and its line counts, and
 * puts the diff beneath it while the row is open. The kept open flag does two jobs: it shows
 * DiffView, and it lets useDiff ask the server, so a row nobody has opened costs no request. The
 * value and failure that come back go straight into DiffView.
 */
import type { ChangedFile } from '@ruvo/client/transcript/file-changes';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { tileRadius } from '#/design/icons/IconTile';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, height, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { useKeptChoice } from '#/state/kept-choice';
import { DiffView } from './DiffView';
import { useDiff } from './diffs';
import { FilePath } from './FilePath';
import { LineCounts } from './LineCounts';

interface ChangedFileRowProps {
  file: ChangedFile;
  /**
   * May be null. useDiff then has no key to look up by, even when the row is open.
   */
  sessionId: string | null;
  changeId: string;
}

/**
 * Whatever is neither added nor deleted falls through to the last look, so a new status would be
 * drawn as modified.
 */
const lookOf = (status: ChangedFile['status']) => {
  if (status === 'added')
    return { sign: '+', label: 'Added', color: colors.successText, background: colors.successSoft };
  if (status === 'deleted')
    return { sign: '−', label: 'Deleted', color: colors.dangerText, background: colors.dangerSoft };
  return { sign: '~', label: 'Modified', color: colors.textDim, background: colors.hover };
};

/** A file that was changed. Pressed, it shows how. */
export function ChangedFileRow({ file, sessionId, changeId }: ChangedFileRowProps) {
  // The counts may be missing. The spoken label then says 0, as LineCounts does by its own
  // defaults: 12 added and no removed reads "+12 −0". A binary file has the word in place of both.
  const { path, status, added, removed, binary } = file;
  const { sign, label, color, background } = lookOf(status);
  // The JSON array keeps the parts apart whatever characters a path holds, and the leading word
  // keeps this choice apart from that of the card, which is kept in the same way.
  const [open = false, setOpen] = useKeptChoice(`diff ${JSON.stringify([sessionId, changeId, path])}`);
  const diff = useDiff(open, sessionId, changeId, path);
  return (
    <View>
      <Press
        scale={0.99}
        expanded={open}
        accessibilityLabel={speak(
          verbatim(named(tr(label), path)),
          binary ? 'binary' : verbatim(`+${added || 0} −${removed || 0}`),
        )}
        onPress={() => {
          // What failed is asked for anew when it is opened again.
          if (diff.failure) diff.retry();
          setOpen(!open);
        }}
        style={styles.row}
      >
        <View style={[styles.badge, { backgroundColor: background }]}>
          <Text maxFontSizeMultiplier={1} style={[styles.sign, { color }]}>
            {verbatim(sign)}
          </Text>
        </View>
        <FilePath path={path} isGone={status === 'deleted'} />
        {binary ? (
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.small}>
            binary
          </Text>
        ) : (
          <LineCounts added={added} removed={removed} />
        )}
      </Press>
      {open ? <DiffView diff={diff.value} hasFailed={diff.failure !== undefined} /> : null}
    </View>
  );
}

/**
 * The sign never grows with the reader's font size, so its line of 20 stays within the badge of
 * 24.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      borderRadius: radius.sm,
    },
    badge: {
      width: 24,
      height: 24,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: tileRadius(24),
    },
    sign: { fontFamily: font.mono, fontSize: size.ui, lineHeight: 20, fontWeight: weight.semibold },
  }),
);
