/*
 * Turns a search snippet into text, once plain and once with its hits set off by weight and
 * colour. Both go through `snippetParts`, so they agree on the words.
 */
import { snippetParts } from '@ruvo/client/chats/session-search';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, type, weight } from '#/design/theme';

/**
 * Joins the parts without a separator, since the spaces between words have to come from the parts
 * themselves.
 */
export const snippetText = (snippet: string): string =>
  snippetParts(snippet)
    .map(({ text }) => text)
    .join('');

/** The passage in which a search has found a chat. */
export const Snippet = ({ snippet }: { snippet: string }) => (
  <Text numberOfLines={useMostLines(2)} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
    {snippetParts(snippet).map(({ text, hit }, index) =>
      hit ? (
        <Text key={index} style={{ fontWeight: weight.semibold, color: colors.text }}>
          {verbatim(text)}
        </Text>
      ) : (
        verbatim(text)
      ),
    )}
  </Text>
);
