/*
 * Shows a square button that copies `text` and swaps its icon for a check mark while `useCopy`
 * reports a copy. The spoken label changes with the icon.
 */
import Animated from 'react-native-reanimated';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';
import { useCopy } from './useCopy';

interface CopyBtnProps {
  text: string;
  label?: Words;
  color?: string;
  /** The colour of the check mark after a copy. */
  done?: string;
  /** How long that shows, in ms. */
  shownFor?: number;
}

/** Copies a text that stands beside it. */
export function CopyBtn(props: CopyBtnProps) {
  const { text, label = 'Copy', color = colors.textDim, done = colors.text, shownFor } = props;
  const [copied, copy] = useCopy(text, shownFor);
  // The key goes from "false" to "true" and back, so each swap mounts a new view and its fade
  // plays; under a constant key the icon would change at once.
  return (
    <Press
      scale={0.92}
      hitSlop={hitSlopFor(height.sm)}
      accessibilityLabel={copied ? 'Copied' : label}
      onPress={copy}
      style={SQUARE}
    >
      <Animated.View key={String(copied)} entering={fade(DURATION.fast)}>
        <Icon name={copied ? 'checkmark' : 'copy-outline'} size={16} color={copied ? done : color} />
      </Animated.View>
    </Press>
  );
}

/**
 * As wide as it is high, so the button keeps its size whichever icon it shows.
 */
const SQUARE = {
  width: height.sm,
  height: height.sm,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radius.xs,
} as const;
