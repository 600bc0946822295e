/*
 * Shows "True" and "False" side by side as a radio group and reports a press as a boolean. Each
 * choice gets its mark from choiceMark, and that mark decides its colours and the words spoken
 * with it.
 */
import type { AnswerFeedback } from '@ruvo/protocol/learning/study-answers';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { type ChoiceMark, choiceMark } from './choice-mark';
import { MARK_WORDS, markLook } from './mark-look';
import type { Response } from './question-rules';

interface TrueFalseProps {
  response: Response;
  feedback: AnswerFeedback | null;
  disabled: boolean;
  onChange: (response: boolean) => void;
}

const CHOICES = [
  { value: true, label: 'True' },
  { value: false, label: 'False' },
];
/**
 * choiceMark compares these with the expected answer, so they have to match its words exactly,
 * capitals included.
 */
const LABELS = CHOICES.map(({ label }) => label);

export const TrueFalse = ({ response, feedback, disabled, onChange }: TrueFalseProps) => (
  <View role="radiogroup" style={styles.choices}>
    {CHOICES.map(({ value, label }) => {
      // Strict equality leaves both unchecked while there is no boolean response. If "True" was
      // chosen and "False" expected, "True" is marked wrong and "False" missed.
      const mark = choiceMark(label, response === value, feedback, LABELS);
      return (
        <Press
          key={label}
          role="radio"
          checked={response === value}
          disabled={disabled}
          dim={false}
          accessibilityLabel={speak(label, MARK_WORDS[mark])}
          onPress={() => onChange(value)}
          style={[styles.choice, markLook(mark)]}
        >
          <Text style={[styles.label, { color: colorOf(mark) }]}>{label}</Text>
        </Press>
      );
    })}
  </View>
);

/**
 * A missed choice is the right answer, so it shares the colour of success.
 */
function colorOf(mark: ChoiceMark) {
  if (mark === 'wrong') return colors.dangerText;
  return mark === 'right' || mark === 'missed' ? colors.successText : colors.text;
}

const styles = themed(() =>
  StyleSheet.create({
    choices: { flexDirection: 'row', gap: space(3) },
    choice: {
      flex: 1,
      minHeight: 52,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderRadius: radius.field,
    },
    label: { ...type.body, fontWeight: weight.semibold },
  }),
);
