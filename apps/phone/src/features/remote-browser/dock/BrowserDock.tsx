import { useId } from 'react';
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
import { useSelected } from '#/state/useSelected';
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
/** With less to be seen, only the page and what is typed stay. */
const CROWDED = 640;

/** The assistant's browser, live, between the conversation and the composer. */
export function BrowserDock({ pane, hidden = false }: BrowserDockProps) {
  const { tabs, front, streaming, browsing } = useSelected(pane.state, (state) => ({
    tabs: state.tabs,
    front: state.front,
    streaming: state.streaming,
    browsing: state.browsing,
  }));
  const list = useId();
  const crowded = useIsCrowded(CROWDED);
  const ownHeight = Math.round(Math.max(LEAST_HEIGHT, SHARE_OF_WINDOW * useWindowDimensions().height));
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
      {crowded ? null : (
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
        <Viewport key={front.id} pane={pane} tab={front} crowded={crowded} />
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
