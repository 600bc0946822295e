/*
 * Lays out the common frame of result cards: an icon, a title with an optional subtitle, and
 * something at the end of that row, with the card's own content below. It keeps no state; callers
 * hand in words that are ready to show.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';

interface ResultCardProps extends PropsWithChildren {
  icon: IconName;
  iconColor?: string;
  title: Words;
  /**
   * An empty one counts as none, so no blank line is left under the title.
   */
  subtitle?: Words;
  /** What it is about is gone. */
  isGone?: boolean;
  /** Stands at the end of the title. */
  right?: ReactNode;
}

/** What a step brought back, under a head that sums it up. */
export function ResultCard({ icon, iconColor, title, subtitle, isGone, right, children }: ResultCardProps) {
  // Called whether or not there is a subtitle, because React needs the same hooks in each render.
  const mostLines = useMostLines(2);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <IconTile icon={icon} color={iconColor} />
        <View style={styles.texts}>
          <CardTitle isGone={isGone}>{title}</CardTitle>
          {subtitle ? (
            <Text numberOfLines={mostLines} style={type.small}>
              {subtitle}
            </Text>
          ) : null}
        </View>
        {right}
      </View>
      {children}
    </Card>
  );
}

/**
 * The texts take the width that the icon and the right side leave over.
 */
const styles = StyleSheet.create({
  card: { gap: space(4) },
  head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
