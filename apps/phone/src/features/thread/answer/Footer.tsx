/*
 * Draws a row of small icon buttons for copying, retrying and opening more actions. Each appears
 * only when there is something for it to work on: a text to copy, or a handler from the caller.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { useCopy } from '#/design/buttons/useCopy';
import { height, space } from '#/design/theme';

interface FooterProps {
  /** The answer. */
  text: string;
  /**
   * Left out, the button goes and the others move up, since the row keeps no empty place.
   */
  onRetry?: () => void;
  onMore?: () => void;
}

/** What can be done with an answer. */
export function Footer({ text, onRetry, onMore }: FooterProps) {
  // While copied is true, the same button shows a check and the label 'Copied' in place of the
  // copy icon.
  const [copied, copy] = useCopy(text);
  return (
    <View style={styles.footer}>
      {text ? (
        <IconButton
          size={height.chip}
          iconSize={16}
          {...(copied ? { glyph: 'check', label: 'Copied' } : { icon: 'copy-outline', label: 'Copy answer' })}
          onPress={copy}
        />
      ) : null}
      {onRetry ? (
        <IconButton size={height.chip} iconSize={16} icon="refresh" label="Retry" onPress={onRetry} />
      ) : null}
      {onMore ? (
        <IconButton
          size={height.chip}
          iconSize={16}
          icon="ellipsis-horizontal"
          label="More"
          onPress={onMore}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // The first icon begins where the text does.
  footer: { flexDirection: 'row', gap: space(1), marginStart: -space(2) },
});
