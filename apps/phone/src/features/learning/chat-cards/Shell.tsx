/*
 * Draws the common look of a study card: a tool tile, a title with an optional second line, an
 * optional element at the right, and the card's own content below. Shell gets all it shows through
 * props. Waiting fills the same frame while there is no record to show, with either two skeleton
 * lines or an error text, so the head keeps its layout once the real content takes its place.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CARD_WIDTH } from '#/design/layout-widths';
import { Skeleton } from '#/design/status/Skeleton';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import type { LearnTool } from '#/features/learning/kit/tools';

interface ShellProps extends PropsWithChildren {
  tool: LearnTool;
  title: Words;
  sub?: Words;
  right?: ReactNode;
}

/** The frame of every study card in an answer. */
export function Shell({ tool, title, sub, right, children }: ShellProps) {
  // Both hooks run on every render, even without a sub, because React needs hooks to be called in
  // the same order each time.
  const [titleLines, subLines] = [useMostLines(2), useMostLines(2)];
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <ToolTile tool={tool} />
        <View style={styles.texts}>
          <Text numberOfLines={titleLines} style={type.heading}>
            {title}
          </Text>
          {sub ? (
            <Text numberOfLines={subLines} style={type.small}>
              {sub}
            </Text>
          ) : null}
        </View>
        {right}
      </View>
      {children}
    </Card>
  );
}

interface WaitingProps {
  tool: LearnTool;
  /** How the answer names it. */
  label: string;
  error: string | null;
}

/** Stands there until the study item does, or says why it doesn't. */
export function Waiting({ tool, label, error }: WaitingProps) {
  // The error wins over the loading state: it becomes the second line, and no skeleton is drawn.
  // Null and an empty text both count as still loading. An empty label falls back to a general
  // title, so the head isn't left blank.
  if (error) return <Shell tool={tool} title={label ? verbatim(label) : 'Study item'} sub={error} />;
  return (
    <Shell tool={tool} title={label ? verbatim(label) : 'Loading…'}>
      <View accessible role="progressbar" aria-label={textOf('Loading')} style={styles.lines}>
        <Skeleton width="86%" height={12} />
        <Skeleton width="62%" height={12} />
      </View>
    </Shell>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { ...CARD_WIDTH, gap: space(3) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    texts: { flex: 1 },
    lines: { gap: space(2) },
  }),
);
