import type { ViewStyle } from 'react-native';
import { colors } from '#/design/theme';
import type { ChoiceMark } from './choice-mark';

/** The edge and the fill of something that can be chosen, on a page as well as on a card. */
export function markLook(mark: ChoiceMark): ViewStyle {
  switch (mark) {
    case 'picked':
      return { borderColor: colors.accent, backgroundColor: colors.accentSoft };
    case 'right':
      return { borderColor: colors.success, backgroundColor: colors.successSoft };
    case 'missed':
      return { borderColor: colors.success, borderStyle: 'dashed', backgroundColor: colors.surface };
    case 'wrong':
      return { borderColor: colors.danger, backgroundColor: colors.dangerSoft };
    default:
      return { borderColor: colors.border, backgroundColor: colors.surface };
  }
}

/** What the colour says, for who can't see it. */
export const MARK_WORDS: Readonly<Record<ChoiceMark, string | null>> = {
  none: null,
  picked: null,
  right: 'Correct',
  missed: 'Missed¦choice',
  wrong: 'Not right',
};
