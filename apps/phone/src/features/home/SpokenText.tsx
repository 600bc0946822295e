/*
 * Shows a text while it is read aloud, cut into paragraphs of numbered words, with the current
 * word marked and those before and after it in different shades. The store gives the word's index
 * within the whole text, and each paragraph gets it as a place of its own. After a new word is
 * laid out, the effect measures its paragraph, estimates how far down the word is and tells
 * onWord.
 */
import { clamp } from '@ruvo/protocol/values/clamp';
import { memo, type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { directionOf } from '#/design/text/direction';
import { Text } from '#/design/text/Text';
import { textBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { WordSpan } from '#/features/voice/word-times';
import type { ReadAloud } from './read-aloud';
import { spokenParagraphs } from './spoken-paragraphs';

/** Told where on the screen the word is that is being said. */
export type FollowWord = (y: number) => void;

interface SpokenTextProps {
  aloud: ReadAloud;
  text: string;
  onWord: FollowWord;
}

/** An answer while it is read aloud, with the word that is being said. */
export function SpokenText({ aloud, text, onWord }: SpokenTextProps) {
  // It is -1 while nothing is read. No paragraph is current then, and the whole text looks unsaid.
  const word = useStore(aloud.view, (reading) => reading?.word ?? -1);
  // Keeps the arrays the same from word to word, without which memo on Paragraph would be of no
  // use.
  const paragraphs = useMemo(() => spokenParagraphs(text), [text]);
  const current = useRef<View>(null);
  // Runs when the ref already sits on the new paragraph. The height is an estimate that spreads
  // the words evenly: with top 300, height 100 and ten words from index 20, word 25 gives 300 +
  // 100 * 5 / 10 = 350.
  useLayoutEffect(() => {
    const words = paragraphs.find((paragraph) => paragraph.some(({ index }) => index === word));
    const { top, height } = current.current?.getBoundingClientRect() ?? {};
    if (!words || top === undefined || height === undefined) return;
    onWord(top + height * ((word - words[0]!.index) / words.length));
  }, [word, paragraphs, onWord]);
  return (
    <View>
      {paragraphs.map((words) => {
        // Needs at least one word per paragraph and indexes without gaps. For ten words from index
        // 20, word 5 is clamped to -1, word 25 becomes 5 and word 40 becomes 10. So paragraphs
        // wholly before or after the current word keep equal props and aren't rendered again.
        const first = words[0]!.index;
        const isCurrent = word >= first && word < first + words.length;
        return (
          <Paragraph
            key={first}
            place={isCurrent ? current : undefined}
            words={words}
            at={clamp(word - first, -1, words.length)}
          />
        );
      })}
    </View>
  );
}

interface ParagraphProps {
  words: WordSpan[];
  /** The word that is being said. -1 before them all. */
  at: number;
  /**
   * Given to the current paragraph alone, so that the one shared ref points at what has to be
   * measured.
   */
  place?: RefObject<View | null>;
}

const Paragraph = memo(({ words, at, place }: ParagraphProps) => {
  const said = (from: number, to?: number) =>
    words
      .slice(from, to)
      .map(({ word }) => word)
      .join(' ');
  // Undefined at both ends, for -1 and for words.length, and then nothing is marked.
  const word = words[at]?.word;
  // Without the lower bound, -1 would reach slice as an end and count as said all but the last
  // word.
  const before = said(0, Math.max(at, 0));
  // At -1 this starts from 0 and takes the whole paragraph. Past the last word it is empty.
  const after = said(at + 1);
  return (
    <View ref={place}>
      <Text style={[styles.text, textBase(directionOf(words[0]?.word ?? ''))]}>
        <Text style={styles.before}>{verbatim(before && `${before} `)}</Text>
        {word ? <Text style={styles.word}>{verbatim(word)}</Text> : null}
        {verbatim(word && after ? ` ${after}` : after)}
      </Text>
    </View>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    text: { ...type.reading, marginBottom: space(3), color: colors.textFaint },
    before: { color: colors.textDim },
    // Browsers draw it as a soft mark; phones know no corners within a text.
    word: {
      color: colors.text,
      backgroundColor: colors.accentSoft,
      borderRadius: 4,
      boxShadow: `0 0 0 3px ${colors.accentSoft}`,
    },
  }),
);
