/*
 * Shows the diff of one file, or what stands in for it: a loading notice, a failure, or a sentence
 * when there are no lines to draw. DiffView chooses between these, and Lines draws the coloured
 * lines in a box of limited height that scrolls both ways. Fetching and cutting to length are done
 * before the diff gets here.
 */
import type { DiffLine } from '@ruvo/client/transcript/file-changes';
import { useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { Spinner } from '#/design/status/Spinner';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { WayBox } from '#/features/rich-text/Way';
import { Code } from '#/features/thread/steps/Code';
import type { ShownDiff } from './shown-diff';

/**
 * Serves both as the box's limit and as the test for overflow. The two must stay equal, or the box
 * could take focus with nothing to scroll, or scroll without taking focus.
 */
const MAX_HEIGHT = 320;

interface DiffViewProps {
  /** Absent until it has come. */
  diff: ShownDiff | undefined;
  /**
   * Looked at only while there is no diff. One that has come is shown even if this is true.
   */
  hasFailed: boolean;
}

/** What has become of the lines of a file. */
export function DiffView({ diff, hasFailed }: DiffViewProps) {
  if (!diff) {
    // Loading and failure share one Live region, so the failure replaces the spinner inside a
    // region that is already there and can be announced.
    return (
      <Live style={styles.notice}>
        {hasFailed ? (
          <Text style={styles.failure}>Couldn't load the changes.</Text>
        ) : (
          <>
            <Spinner size={14} color={colors.textDim} />
            <Text style={type.small}>Loading changes…</Text>
          </>
        )}
      </Live>
    );
  }
  // Binary wins over any lines. A diff of nothing but file heads has no lines and so reads "No
  // text changes." The notice about length is separate and may follow any of these.
  const { lines, binary, isCut } = diff;
  return (
    <View style={styles.diff}>
      {lines.length > 0 && !binary ? (
        <Lines lines={lines} />
      ) : (
        <Text style={type.small}>{binary ? 'Binary file: no preview.' : 'No text changes.'}</Text>
      )}
      {isCut ? <Text style={type.caption}>This diff is too long to show in full.</Text> : null}
    </View>
  );
}

function Lines({ lines }: { lines: DiffLine[] }) {
  // Stays false until the content has been measured. What is measured is the full content and not
  // the capped box: 320 still fits, 321 makes the box a tab stop, so that a keyboard can scroll
  // it.
  const [overflows, setOverflows] = useState(false);
  // Lines are keyed by index because the same text may occur many times. An empty line is drawn as
  // a space to keep its height.
  return (
    <WayBox way="ltr">
      <ScrollView
        nestedScrollEnabled
        tabIndex={overflows ? 0 : undefined}
        onContentSizeChange={(_, height) => setOverflows(height > MAX_HEIGHT)}
        style={styles.box}
      >
        <SidewaysScroll contentStyle={styles.content}>
          <View style={styles.lines}>
            {lines.map(({ kind, text }, index) => (
              <Code key={index} style={[styles.line, lookOf(kind)]}>
                {verbatim(text || ' ')}
              </Code>
            ))}
          </View>
        </SidewaysScroll>
      </ScrollView>
    </WayBox>
  );
}

/**
 * Context lines get no style and keep the colour of Code. Kinds other than add, del and ctx are
 * dimmed.
 */
function lookOf(kind: DiffLine['kind']): TextStyle | undefined {
  if (kind === 'add') return { color: colors.successText, backgroundColor: colors.successSoft };
  if (kind === 'del') return { color: colors.dangerText, backgroundColor: colors.dangerSoft };
  return kind === 'ctx' ? undefined : { color: colors.textDim };
}

const styles = themed(() =>
  StyleSheet.create({
    notice: { flexDirection: 'row', alignItems: 'center', gap: space(2), paddingVertical: space(2) },
    failure: { ...type.small, color: colors.dangerText },
    diff: { gap: space(2), paddingVertical: space(1) },
    box: { maxHeight: MAX_HEIGHT, borderRadius: radius.md, backgroundColor: colors.codeBg },
    // Short lines reach as far as long ones, so that their colour doesn't end with their words.
    content: { minWidth: '100%' },
    lines: { flexGrow: 1, paddingVertical: space(2) },
    line: { paddingHorizontal: space(3) },
  }),
);
