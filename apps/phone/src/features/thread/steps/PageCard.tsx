/*
 * Shows a page's title, its host and, unless it is empty, some of its text in a card.
 */
import { StyleSheet } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { SiteName } from '#/design/text/SiteName';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface PageCardProps {
  title: string;
  host: string;
  text: string;
}

/** A web page that was read. */
export function PageCard({ title, host, text }: PageCardProps) {
  // Both limits come from hooks, so they are asked for up here even when there is no text; a call
  // inside the condition would break the order of hooks. The title asks for 2 lines, the text for
  // 3.
  const titleLines = useMostLines(2);
  const textLines = useMostLines(3);
  return (
    <Card>
      <Text numberOfLines={titleLines} style={styles.title}>
        {verbatim(title)}
      </Text>
      <SiteName style={type.caption}>{host}</SiteName>
      {text ? (
        <Text numberOfLines={textLines} style={styles.text}>
          {verbatim(text)}
        </Text>
      ) : null}
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    title: { ...type.ui, fontWeight: weight.medium },
    text: { ...type.small, marginTop: space(2) },
  }),
);
