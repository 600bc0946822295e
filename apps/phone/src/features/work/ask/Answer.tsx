/*
 * Shows one answer: its confidence, its paragraphs with source marks inside them, its sources and
 * the documents its reader may ask for. The markdown is cut into paragraphs once, and both the
 * screen and the spoken announcement use that same list. Each Paragraph splits its text again at
 * the citation numbers and puts a pressable Mark at each. The component speaks only when it
 * mounts, so a parent has to mount it anew for each answer.
 */
import { answerParts, confidenceLabel, sourceChips } from '@ruvo/client/organization/answer-words';
import type { Citation, KnowledgeAnswer } from '@ruvo/protocol/organization/work-records';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { Stagger } from '#/design/motion/Stagger';
import { announce } from '#/design/text/announce';
import { directionOf } from '#/design/text/direction';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { textBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Chip } from '#/design/work-kit/Chip';
import { openDoc } from '#/design/work-kit/open-doc';
import { Section } from '#/design/work-kit/Section';
import { inOwnDigits } from '#/i18n/digits';
import { trf, trn } from '#/i18n/lookup';
import { RestrictedHintCard } from './RestrictedHintCard';
import { SourceChip } from './SourceChip';

/**
 * Both bounds belong to the better tone: 0.75 is ok, 0.74 and 0.45 are dim, 0.44 is warn.
 */
const toneOf = (confidence: number) => {
  if (confidence >= 0.75) return 'ok';
  return confidence >= 0.45 ? 'dim' : 'warn';
};

/**
 * Bold marks go first, then two or more line breaks split the text. "**Yes.**\n\n\nAsk Ann" gives
 * "Yes." and "Ask Ann". A single line break stays inside its paragraph, and blank text gives an
 * empty list.
 */
const paragraphsOf = (text: string) =>
  text
    .replace(/\*\*([^\n*]+)\*\*/g, '$1')
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);

/** An answer with its sources. */
export function Answer({ answer, question }: { answer: KnowledgeAnswer; question: string }) {
  const { answer_md, confidence, citations, verifiedAnswerId, gapId, restrictedHints } = answer;
  // This list feeds the count and the Sources section, where documentId is the key, so a document
  // should stand in it once. The marks in the text look in the full citations instead.
  const sources = sourceChips(citations);
  const paragraphs = paragraphsOf(answer_md);
  // As an effect event it can read the current values without being a dependency of the effect
  // below.
  const say = useEffectEvent(() => {
    announce(speak(confidenceLabel(confidence), verbatim(paragraphs.join(' '))));
  });
  // The empty list means one announcement per mount. Ask clears the old answer before it fetches
  // the next, so a question asked twice is announced twice.
  useEffect(() => say(), []);
  return (
    <Animated.View entering={fade(DURATION.slow)} style={styles.answer}>
      <View style={styles.chips}>
        <Chip label={confidenceLabel(confidence)} tone={toneOf(confidence)} />
        {verifiedAnswerId ? <Chip label="Verified answer" tone="ok" /> : null}
        {sources.length > 0 ? (
          <Chip label={verbatim(trn(sources.length, 'one:{n} source|other:{n} sources'))} />
        ) : null}
      </View>
      {paragraphs.map((paragraph, index) => (
        <Paragraph key={index} text={paragraph} citations={citations} />
      ))}
      {gapId && citations.length === 0 ? (
        <Text style={type.small}>
          Nobody has written this down yet. The space owner will see it in this week's gaps.
        </Text>
      ) : null}
      {sources.length > 0 ? (
        <Section title="Sources" style={styles.list}>
          {sources.map((citation, index) => (
            <Stagger key={citation.documentId} i={index}>
              <SourceChip citation={citation} />
            </Stagger>
          ))}
        </Section>
      ) : null}
      {restrictedHints.length > 0 ? (
        <Section title="You may not have access" style={styles.list}>
          {restrictedHints.map((hint) => (
            <RestrictedHintCard key={hint.documentId} hint={hint} question={question} />
          ))}
        </Section>
      ) : null}
    </Animated.View>
  );
}

/**
 * The writing direction is worked out for each paragraph from its own text. answerParts gets the
 * numbers of the known citations and returns parts that hold either text or a cited number.
 */
const Paragraph = ({ text, citations }: { text: string; citations: Citation[] }) => (
  <Text selectable style={[type.body, textBase(directionOf(text))]}>
    {answerParts(
      text,
      citations.map(({ n }) => n),
    ).map((part, index) =>
      'text' in part ? (
        verbatim(part.text)
      ) : (
        <Mark key={index} citation={citations.find(({ n }) => n === part.cites)} />
      ),
    )}
  </Text>
);

/**
 * A number without a matching citation draws nothing, so a mark never leads nowhere.
 */
const Mark = ({ citation }: { citation: Citation | undefined }) =>
  citation ? (
    <Text
      role="link"
      aria-label={trf('Source {n}: {title}', { n: citation.n, title: citation.title })}
      onPress={() => {
        // A mark is plain text and not a button, so it gives its own haptic tap.
        tap();
        openDoc(citation.url);
      }}
      style={styles.mark}
    >
      {verbatim(inOwnDigits(` ${citation.n} `))}
    </Text>
  ) : null;

/**
 * Wrapped in themed because the mark's color comes from the theme.
 */
const styles = themed(() =>
  StyleSheet.create({
    answer: { gap: space(4) },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    list: { gap: space(3) },
    mark: { ...type.caption, fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);
