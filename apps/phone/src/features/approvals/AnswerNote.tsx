import type { StyleProp, TextStyle } from 'react-native';
import { ErrorText } from '#/design/text/ErrorText';
import { colors } from '#/design/theme';
import { useAnswer } from './answers';

/** What is known of an answer that didn't simply arrive. */
export function AnswerNote({ id, style }: { id: string; style?: StyleProp<TextStyle> }) {
  const { isUnsure, failure } = useAnswer(id);
  return <ErrorText style={[style, isUnsure && { color: colors.warnText }]}>{failure}</ErrorText>;
}
