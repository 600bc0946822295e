/*
 * Previews a deck in the chat with its first three cards and a button that opens it for study. The
 * deck is fetched by `id`, and the number of due cards is worked out here from the states that
 * come with it. Each previewed card keeps for itself which face is up, so turning one affects
 * neither the others nor the schedule.
 */
import type { StudyCard, StudyDeck } from '@ruvo/protocol/learning/study-answers';
import { spokenText } from '@ruvo/visuals/markdown/spoken-text';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { cardFaces } from '#/features/learning/cards/card-faces';
import { deckDueCount } from '#/features/learning/cards/review-session';
import { edu } from '#/features/learning/edu';
import { openItem } from '#/features/learning/open-item';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { Shell, Waiting } from './Shell';
import { useEduCard } from './useEduCard';

const SHOWN = 3;
/** Three go beside each other on a phone, and fewer in large text. */
const WIDTH = 92;

/** A deck with a first look at its cards. */
export function DeckCard({ id, label }: { id: string; label: string }) {
  const { data, error } = useEduCard<StudyDeck>('deck', id, () => edu.deck(id));
  if (!data) return <Waiting tool="cards" label={label} error={error} />;
  // Uses the server's time, because the due dates were set by the server and the phone's clock may
  // differ.
  const due = deckDueCount(data, new Date(ostrel.serverTime.now()));
  // Counts suspended cards too, which the due count leaves out, so the two numbers can differ even
  // if nothing was ever reviewed.
  const sub = joined(trn(data.cards.length, 'one:{n} card|other:{n} cards'), data.description);
  return (
    <Shell tool="cards" title={verbatim(data.title)} sub={verbatim(sub)}>
      <View style={styles.cards}>
        {data.cards.slice(0, SHOWN).map((card) => (
          <Taste key={card.id} card={card} />
        ))}
      </View>
      <Button
        size="md"
        title={due > 0 ? verbatim(trf('Study now · {count} due', { count: due })) : 'Study now'}
        onPress={() => openItem('deck', id)}
      />
    </Shell>
  );
}

function Taste({ card }: { card: StudyCard }) {
  const [flipped, setFlipped] = useState(false);
  // The basis grows with the text: at a scale of 1.5 it is 138 instead of 92, and the row wraps
  // sooner. `flexGrow` then shares out the space that remains.
  const flexBasis = WIDTH * useFontScale(ROW_MAX_SCALE);
  const { front, back } = cardFaces(card);
  const text = flipped ? back : front;
  const words = useMemo(() => spokenText(text), [text]);
  // The label names what a press will do and then reads the face that is up, as plain words
  // without Markdown signs.
  return (
    <Press
      accessibilityLabel={verbatim(`${tr(flipped ? 'Show front' : 'Flip card')}. ${words}`)}
      onPress={() => setFlipped(!flipped)}
      style={[styles.card, { flexBasis }, flipped && { backgroundColor: colors.accentSoft }]}
    >
      <Text style={styles.caption}>{flipped ? 'Answer' : 'Term'}</Text>
      <Markdown text={text} size="sm" tight />
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    cards: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    card: {
      flexGrow: 1,
      alignSelf: 'stretch',
      minHeight: 92,
      gap: space(1),
      padding: space(2.5),
      borderWidth: borderW,
      borderColor: colors.border,
      borderRadius: radius.field,
    },
    caption: { fontSize: size.caption, color: colors.textDim },
  }),
);
