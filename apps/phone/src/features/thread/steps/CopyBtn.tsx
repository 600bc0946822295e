/*
 * A square button that copies its text and shows a check mark for a moment afterwards. One flag,
 * `copied`, picks the icon, its colour and the label that is read out.
 */
import { useState } from 'react';
import Animated from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { colors, height, radius } from '#/design/theme';
import { copyText } from '#/platform/clipboard';

interface CopyBtnProps {
  text: string;
  color?: string;
  /** The colour of the check mark after a copy. */
  done?: string;
}

/**
 * In milliseconds.
 */
const SHOWN_FOR = 1400;

export function CopyBtn({ text, color = colors.textDim, done = colors.text }: CopyBtnProps) {
  const [copied, setCopied] = useState(false);
  // The check mark waits for `copyText` to finish. If that throws, the flag stays as it was, so no
  // copy is claimed that didn't happen.
  const copy = async () => {
    try {
      await copyText(text);
      setCopied(true);
      setTimeout(() => setCopied(false), SHOWN_FOR);
    } catch {
      // The text can still be selected.
    }
  };
  // The key changes along with `copied`, so React mounts a new view and the fade plays at each
  // swap, not just the first time.
  return (
    <Press
      scale={0.92}
      hitSlop={hitSlopFor(height.sm)}
      accessibilityLabel={copied ? 'Copied' : 'Copy'}
      onPress={copy}
      style={SQUARE}
    >
      <Animated.View key={String(copied)} entering={fade(DURATION.fast)}>
        <Icon name={copied ? 'checkmark' : 'copy-outline'} size={16} color={copied ? done : color} />
      </Animated.View>
    </Press>
  );
}

const SQUARE = {
  width: height.sm,
  height: height.sm,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radius.xs,
} as const;
