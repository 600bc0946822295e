import { useId, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { useIsCrowded, useLimitedByKeyboard } from '#/design/fields/above-keyboard';
import { fade } from '#/design/motion/entrances';
import { Spinner } from '#/design/status/Spinner';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { colors, depth, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { dockStarting } from '#/features/remote-browser/browser-rules';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import type { PaneState } from '#/features/remote-browser/pane/pane-state';
import { useSelected } from '#/state/useSelected';
import { clickToType } from './click-to-type';
import { TabChip } from './TabChip';
import { Viewport } from './Viewport';

interface BrowserDockProps {
  pane: BrowserPane;
  /** Out of sight, but not gone: what was typed stays. */
  hidden?: boolean;
}

const LEAST_HEIGHT = 260;
const SHARE_OF_WINDOW = 0.44;
/** The conversation keeps the rest. */
const MOST_OF_SCREEN = 0.55;
/** On a window as low as that, the page needs the room of what is said about it. */
const LOW = 640;
/** And here, or with so little left by a keyboard, that of the tabs as well. */
const LOWEST = 480;

/** Most views only tell of the assistant's pointer. */
const shownIn = ({ tabs, front, handed, streaming, browsing }: PaneState) => ({
  tabs,
  front,
  handed,
  streaming,
  browsing,
});

/** The assistant's browser, live, between the conversation and the composer. */
export function BrowserDock({ pane, hidden = false }: BrowserDockProps) {
  const { tabs, front, handed, streaming, browsing } = useSelected(pane.state, shownIn);
  const list = useId();
  const [keys] = useState(clickToType);
  const windowHeight = useWindowDimensions().height;
  const isCrowded = useIsCrowded(LOW) || windowHeight < LOWEST;
  const ownHeight = Math.round(Math.max(LEAST_HEIGHT, SHARE_OF_WINDOW * windowHeight));
  return (
    <Animated.View
      entering={fade()}
      testID="browser-dock"
      style={[
        styles.dock,
        { height: ownHeight },
        useLimitedByKeyboard(MOST_OF_SCREEN),
        hidden && styles.hidden,
      ]}
    >
      {isCrowded ? null : (
        <View style={styles.strip}>
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tabs}>
            {/* In a browser, a list of tabs holds nothing else: so it names them, and their crosses stand beside it. */}
            {IS_WEB ? (
              <View role="tablist" {...{ 'aria-owns': tabs.map((_, index) => list + index).join(' ') }} />
            ) : null}
            <View role={IS_WEB ? undefined : 'tablist'} style={styles.tabs}>
              {tabs.map((tab, index) => (
                <TabChip
                  key={tab.id}
                  id={list + index}
                  tab={tab}
                  selected={tab === front}
                  streaming={streaming}
                  onPick={pane.pick}
                  onDismiss={pane.dismiss}
                />
              ))}
            </View>
          </ScrollView>
          <IconButton icon="chevron-down" label="Hide browser" size={height.chip} onPress={pane.close} />
        </View>
      )}
      {front ? (
        <Viewport
          key={front.id}
          pane={pane}
          tab={front}
          handed={handed}
          keys={keys}
          bare={isCrowded || windowHeight < LOW}
        />
      ) : (
        <Nothing starting={dockStarting(browsing, tabs.length)} />
      )}
    </Animated.View>
  );
}

const IS_WEB = Platform.OS === 'web';

const Nothing = ({ starting }: { starting: boolean }) => (
  <View style={styles.nothing}>
    {starting ? <Spinner color={colors.textDim} /> : null}
    <Text style={styles.note}>
      {starting ? 'Starting Ruvo’s browser…' : 'The browser isn’t open right now.'}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    dock: {
      flexShrink: 1,
      gap: space(1.5),
      padding: space(2),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    hidden: { display: 'none' },
    strip: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
    tabs: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
    nothing: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space(3) },
    note: { ...type.small, textAlign: 'center' },
  }),
);
