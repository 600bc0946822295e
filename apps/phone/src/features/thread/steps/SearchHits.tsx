/*
 * Lists the hits of a web search in one card, each with a tile that bears its host's first letter,
 * then the title, the host and a snippet if there is one.
 */
import type { SearchHit } from '@ruvo/client/transcript/tool-results';
import { hostOf } from '@ruvo/client/transcript/web-host';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { SiteName } from '#/design/text/SiteName';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from './FirstLine';

/**
 * Only rows after the first get a line above them, so three hits have two lines between them and
 * none at the card's edges.
 */
export const SearchHits = ({ hits }: { hits: SearchHit[] }) => (
  <Card style={styles.card}>
    {hits.map((hit, index) => (
      <View key={index} style={index > 0 && styles.next}>
        <Hit {...hit} />
      </View>
    ))}
  </Card>
);

/**
 * As a component of its own, each hit can call a hook; inside the `map` the number of calls would
 * change with the number of hits.
 */
function Hit({ title, url, snippet }: SearchHit) {
  // `||` also catches an empty host, so the whole url stands in for it. The tile uses the same
  // value: `example.org` gives `E`.
  const host = hostOf(url) || url;
  const mostLines = useMostLines(2);
  return (
    <View style={styles.hit}>
      <FirstLine height={type.ui.lineHeight}>
        <View aria-hidden style={styles.tile}>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.initial}>
            {verbatim(host.charAt(0).toUpperCase())}
          </Text>
        </View>
      </FirstLine>
      <View style={styles.texts}>
        <Text numberOfLines={mostLines} style={styles.title}>
          {verbatim(title)}
        </Text>
        <SiteName style={type.caption}>{host}</SiteName>
        {snippet ? (
          <Text numberOfLines={mostLines} style={styles.snippet}>
            {verbatim(snippet)}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The tile stays 24 by 24 whatever the text size, which is why its letter has a capped scale while
 * the texts beside it don't.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { paddingVertical: space(1) },
    hit: { flexDirection: 'row', gap: space(3), paddingVertical: space(3) },
    next: { borderTopWidth: borderW, borderColor: colors.hairline },
    tile: {
      width: 24,
      height: 24,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.xs,
      backgroundColor: colors.hover,
    },
    initial: { fontSize: size.caption, fontWeight: weight.semibold, color: colors.textDim },
    texts: { flex: 1, minWidth: 0 },
    title: { ...type.ui, fontWeight: weight.medium },
    snippet: { ...type.small, marginTop: space(1) },
  }),
);
