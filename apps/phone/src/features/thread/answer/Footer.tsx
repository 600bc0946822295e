import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { height, space } from '#/design/theme';
import { copyText } from '#/platform/clipboard';

interface FooterProps {
  /** The answer. */
  text: string;
  onRetry?: () => void;
  onMore?: () => void;
}

const COPIED_FOR_MS = 1400;

/** What can be done with an answer. */
export function Footer({ text, onRetry, onMore }: FooterProps) {
  const [copied, setCopied] = useState(false);
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_FOR_MS);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = () =>
    copyText(text).then(
      () => setCopied(true),
      () => {},
    );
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
