/*
 * Draws one choice as a row to press: a badge, the choice's Markdown and, for some marks, words
 * for screen readers. The mark alone drives the row's look, the badge and the checked state.
 * Nothing is stored here, so a press changes the row only when the caller answers it with a new
 * mark.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { CheckMark } from '#/design/icons/CheckMark';
import { Icon } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, weight } from '#/design/theme';
import { Markdown } from '#/features/rich-text/Markdown';
import type { ChoiceMark } from './choice-mark';
import { MARK_WORDS, markLook } from './mark-look';

interface ChoiceRowProps {
  text: string;
  letter: string;
  mark: ChoiceMark;
  /** Several may be chosen. */
  several: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Checked means that the learner chose it, which holds for picked, right and wrong. A missed
 * choice has a green tick but was not chosen, so it is announced as unchecked.
 */
export function ChoiceRow({ text, letter, mark, several, disabled, onPress }: ChoiceRowProps) {
  // The badge is hidden from screen readers, so a verdict told by colour and sign has to reach
  // them through these words.
  const words = MARK_WORDS[mark];
  return (
    <Press
      role={several ? 'checkbox' : 'radio'}
      checked={mark !== 'none' && mark !== 'missed'}
      disabled={disabled}
      dim={false}
      scale={0.99}
      onPress={onPress}
      style={[styles.row, markLook(mark)]}
    >
      <Badge letter={letter} mark={mark} several={several} />
      <View style={styles.text}>
        <Markdown text={text} tight />
      </View>
      {words ? <View accessible role="img" aria-label={textOf(words)} style={styles.words} /> : null}
    </Press>
  );
}

function Badge({ letter, mark, several }: Pick<ChoiceRowProps, 'letter' | 'mark' | 'several'>) {
  // Right and missed both show a tick, and the fill tells them apart: white on green if it was
  // chosen, green on the plain ground if it was not.
  const fill = {
    none: undefined,
    missed: undefined,
    picked: colors.accent,
    right: colors.success,
    wrong: colors.danger,
  };
  // The three conditions share out the five marks, so exactly one thing fills the badge: a tick, a
  // cross or the letter. A new mark needs a place in one of them and in the fills above.
  return (
    <View
      aria-hidden
      style={[styles.badge, several && styles.square, { backgroundColor: fill[mark] ?? colors.hover }]}
    >
      {mark === 'right' || mark === 'missed' ? (
        <CheckMark size={16} color={mark === 'right' ? '#FFFFFF' : colors.success} />
      ) : null}
      {mark === 'wrong' ? <Icon name="close" size={16} color="#FFFFFF" /> : null}
      {mark === 'none' || mark === 'picked' ? (
        <Text
          maxFontSizeMultiplier={1}
          style={[styles.letter, { color: mark === 'picked' ? '#FFFFFF' : colors.textDim }]}
        >
          {verbatim(letter)}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The badge's radius of 13 is half its width, which makes a circle. The square style comes later
 * in the array and overrides it where several may be chosen.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    minHeight: 52,
    paddingVertical: space(2.5),
    paddingHorizontal: space(3),
    borderWidth: 1.5,
    borderRadius: radius.field,
  },
  text: { flex: 1 },
  badge: { width: 26, height: 26, borderRadius: 13, alignItems: 'center', justifyContent: 'center' },
  square: { borderRadius: radius.xs },
  letter: { fontSize: size.label, fontWeight: weight.semibold },
  // Takes no room: the verdict comes while somebody reads.
  words: { position: 'absolute', bottom: 0, end: 0, width: 1, height: 1 },
});
