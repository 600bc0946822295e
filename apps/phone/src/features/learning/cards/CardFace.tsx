/*
 * Lays out one side of a flashcard: its label, the Markdown text in a scroll view of its own, and
 * below it the source page if there is one. FlipCard puts two of these back to back and gives a
 * page only to the answer side.
 */
import { StyleSheet } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';

interface CardFaceProps {
  label: string;
  text: string;
  size: 'lg' | 'xl';
  /** Of the source from which it was taken. */
  page?: number;
}

/** One side of a flashcard. */
export const CardFace = ({ label, text, size, page }: CardFaceProps) => (
  <>
    <Text style={styles.label}>{label}</Text>
    <ScrollView nestedScrollEnabled contentContainerStyle={styles.words}>
      {/* Several paragraphs need the room between them. */}
      <Markdown text={text} size={size} center tight={!text.includes('\n\n')} />
    </ScrollView>
    {page === undefined ? null : (
      <Text style={styles.label}>{verbatim(trf('From page {page}', { page }))}</Text>
    )}
  </>
);

/**
 * flexGrow lets the words fill the view, so a short text is centred and a long one still scrolls.
 */
const styles = themed(() =>
  StyleSheet.create({
    label: { ...type.small, textAlign: 'center' },
    words: { flexGrow: 1, justifyContent: 'center' },
  }),
);
