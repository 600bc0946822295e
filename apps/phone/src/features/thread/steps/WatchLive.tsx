/*
 * Offers a chip that opens the browser at the step now running there. The step is looked up anew
 * on each render, so the chip goes away once no browser step is running.
 */
import { isBrowserTool } from '@ruvo/client/chats/browser-tools';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Chevron } from '#/design/icons/Chevron';
import { Dot } from '#/design/status/Dot';
import { styles } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { colors, height } from '#/design/theme';

interface WatchLiveProps {
  steps: ToolStep[];
  /**
   * Called with the id of the running step, not with that of the group.
   */
  onOpenBrowser: (stepId: string) => void;
}

/** Leads to the assistant's browser while it is at work there. */
export function WatchLive({ steps, onOpenBrowser }: WatchLiveProps) {
  // Searches from the end, so that the newest one wins if several browser steps run at once.
  const step = steps.findLast(({ status, name }) => status === 'running' && isBrowserTool(name));
  if (!step) return null;
  return (
    <Press
      hitSlop={hitSlopFor(height.chip)}
      accessibilityLabel="Watch Ruvo’s browser live"
      onPress={() => onOpenBrowser(step.id)}
      style={[styles.chip, { alignSelf: 'flex-start', backgroundColor: colors.hover }]}
    >
      <Dot tone="bad" size={6} />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.chipText}>
        Watch live
      </Text>
      <Chevron />
    </Press>
  );
}
