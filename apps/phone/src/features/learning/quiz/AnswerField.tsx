/*
 * Shows the field for written answers and shapes it by the question's kind: placeholder, help,
 * keyboard, writing direction and number of lines. It keeps no text itself. The value comes in as
 * the response and each change goes out through onChange, so the field shows a new letter once the
 * caller has stored it.
 */
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import type { TextStyle } from 'react-native';
import { Field } from '#/design/fields/Field';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, font } from '#/design/theme';
import { trf } from '#/i18n/lookup';
import type { Response } from './question-rules';

interface AnswerFieldProps {
  q: Pick<QuizQuestion, 'kind' | 'unit'>;
  response: Response;
  /** Null before it is judged. */
  isRight: boolean | null;
  disabled: boolean;
  onChange: (text: string) => void;
  onSubmit: () => void;
}

function placeholderOf({ kind, unit }: AnswerFieldProps['q']): Words {
  if (kind === 'math') return 'Type an expression, e.g. 4t + 3';
  if (kind === 'numeric') return unit ? verbatim(trf('Number ({unit})', { unit })) : 'Number';
  return kind === 'short' ? 'Write your answer' : 'Your answer';
}

/** For answers that are written. */
export function AnswerField({ q, response, isRight, disabled, onChange, onSubmit }: AnswerFieldProps) {
  // The kind called short is the one with room for several lines. It gets no submit handler,
  // because the return key is needed for new lines, so the screen has to offer another way to send
  // it.
  const isLong = q.kind === 'short';
  const value = response === null ? '' : String(response);
  const style: TextStyle[] = [];
  // The placeholder is no formula, and needs the room.
  if (q.kind === 'math' && value) style.push({ fontFamily: font.mono });
  // Among Arabic texts, too: "-5" must not read "5-".
  if ((q.kind === 'math' || q.kind === 'numeric') && value) style.push({ writingDirection: 'ltr' });
  // Null means not judged and keeps the usual border. A plain test for truth would paint unjudged
  // answers as wrong.
  if (isRight !== null) style.push({ borderColor: isRight ? colors.success : colors.danger });
  return (
    <Field
      value={value}
      placeholder={placeholderOf(q)}
      help={q.kind === 'math' ? 'Use ^ for powers, * or a space to multiply, sqrt(), sin(), pi.' : undefined}
      editable={!disabled}
      autoCorrect={isLong}
      multiline={isLong}
      keyboardType={q.kind === 'numeric' ? 'numbers-and-punctuation' : 'default'}
      returnKeyType={isLong ? undefined : 'done'}
      onChangeText={onChange}
      onSubmitEditing={isLong ? undefined : onSubmit}
      style={style}
    />
  );
}
