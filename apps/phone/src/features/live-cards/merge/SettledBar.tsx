/*
 * Shows a check mark with a word and, where changes are allowed, two quiet buttons beside it. It
 * keeps no state: a press goes to the owner, who decides what becomes of the pick. The number is
 * passed on to both buttons for their spoken names.
 */
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { lt } from '#/i18n/live-texts';
import { HunkButton } from './HunkButton';

interface SettledBarProps {
  /** Of the conflict. */
  number: number;
  /**
   * When false, the mark stands alone and neither callback can be reached.
   */
  editable: boolean;
  onChange: () => void;
  onEdit: () => void;
}

/** Says that a conflict is settled, and lets go back on it. */
export const SettledBar = ({ number, editable, onChange, onEdit }: SettledBarProps) => (
  <View style={styles.bar}>
    <View style={styles.mark}>
      <Glyph name="check" size={14} color={colors.success} stroke={2.4} />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.small}>
        {verbatim(lt('resolved'))}
      </Text>
    </View>
    {editable ? (
      <>
        <HunkButton
          kind="ghost"
          title={lt('change')}
          number={number}
          onPress={onChange}
          style={styles.quiet}
        />
        <HunkButton kind="ghost" title={lt('edit')} number={number} onPress={onEdit} style={styles.quiet} />
      </>
    ) : null}
  </View>
);

/**
 * The negative margin at the end equals the side padding of the quiet buttons, so the title of the
 * last one lines up with the edge of the content.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginEnd: -space(2.5) },
  mark: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: space(1.5) },
  // Without a surface they need less room around their titles.
  quiet: { paddingHorizontal: space(2.5) },
});
