/*
 * Draws the drawer over the screens while somebody is signed in, and a strip at the screen's start
 * edge from which a swipe brings it in. One number, `out`, moves the panel and dims what lies
 * behind it, so the two can't drift apart under a finger. Swipes, presses beside the panel and a
 * change of path change the shared open flag, and the motion then follows that flag. The strip is
 * there only while the drawer is closed on a tab's first screen, the layer only while `shown`
 * holds.
 */
import { usePathname, useSegments } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { comeOver } from '#/design/buttons/second-press';
import { Target } from '#/design/buttons/Target';
import { closeDrawer, drawerIsThere } from '#/design/headers/drawer-open';
import { contentMaxWidth } from '#/design/layout-widths';
import { cover } from '#/design/overlays/covering';
import { UNFRAMED } from '#/design/styles';
import { colors, depth, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import { layoutIsRtl } from '#/platform/locale';
import { HostBoundary } from '#/shell/HostBoundary';
import { useStore } from '#/state/account/account-store';
import { DrawerContent } from './DrawerContent';
import { useDrawerMotion } from './useDrawerMotion';
import { useOverlay } from './useOverlay';

const WIDEST = 320;
const SHARE_OF_WINDOW = 0.86;

/** The app's top-level navigation: it comes in from the side, over whatever screen is open. */
export function DrawerHost() {
  // Asked out here, so that signing out unmounts the whole drawer: its hooks clean up, and its
  // motion starts afresh at the next sign-in.
  const signedIn = useStore((state) => state.signedIn);
  return signedIn ? <Drawer /> : null;
}

function Drawer() {
  const path = usePathname();
  const layer = useRef<View>(null);
  const isTopLevel = useIsTopLevel();
  const { width: windowWidth } = useWindowDimensions();
  // In a window 360 wide this is 310 (309.6, rounded); from 372 on it stays at 320.
  const width = Math.min(WIDEST, Math.round(windowWidth * SHARE_OF_WINDOW));
  /** What a wide window leaves free on either side of the app is dimmed with it. */
  const beside = -Math.max(0, windowWidth - (contentMaxWidth(windowWidth) ?? windowWidth)) / 2;
  // `open` turns false as soon as closing begins, `shown` only when the panel has slid out.
  // Unmounting by `open` would cut that movement off.
  const { open, shown, out, opening, closing } = useDrawerMotion(width);
  // `shown` is set during the render that first sees `open`, so the layer is mounted, and its ref
  // filled, before this hook's effects look for it.
  useOverlay({ layer, shown, open, close: closeDrawer });
  useCloseOnLeaving(path);
  // Tied to `open` and not to `shown`: what this returns runs when closing begins, while the panel
  // is still on its way out.
  useEffect(() => (open ? cover() : undefined), [open]);
  useEffect(() => (open ? comeOver() : undefined), [open]);
  useEffect(drawerIsThere, []);

  // The panel rests at the start edge, so away is left, or right in a right-to-left layout. With a
  // width of 310, `out` at 0 shifts it by -310, at 0.5 by -155 and at 1 not at all.
  const away = layoutIsRtl() ? width : -width;
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: (1 - out.value) * away }] }));
  const dim = useAnimatedStyle(() => ({ opacity: out.value }));

  return (
    <>
      {!open && isTopLevel ? (
        <GestureDetector gesture={opening} touchAction="pan-y">
          <View style={styles.edge} />
        </GestureDetector>
      ) : null}
      {shown ? (
        <GestureDetector gesture={closing} touchAction="pan-y" userSelect="auto" enableContextMenu>
          <View
            ref={layer}
            role="dialog"
            aria-modal
            aria-label={tr('Menu')}
            accessibilityViewIsModal
            onAccessibilityEscape={closeDrawer}
            tabIndex={-1}
            style={[StyleSheet.absoluteFill, UNFRAMED, { pointerEvents: open ? 'auto' : 'none' }]}
          >
            <View style={styles.window}>
              <Animated.View testID="drawer" style={[styles.panel, { width }, slide]}>
                <HostBoundary>
                  <DrawerContent />
                </HostBoundary>
              </Animated.View>
            </View>
            {/* Drawn behind the panel, but last in order: who moves by keyboard begins at the panel. */}
            <Animated.View style={[styles.backdrop, { start: beside, end: beside }, dim]}>
              <Target label="Close menu" tabIndex={-1} onPress={closeDrawer} style={styles.fill} />
            </Animated.View>
          </View>
        </GestureDetector>
      ) : null}
    </>
  );
}

/** Whether a tab's first screen is open: a swipe from the edge of any other goes back. */
function useIsTopLevel() {
  const segments: string[] = useSegments();
  // The group and one name after it still count as top level; a third segment is a screen further
  // in, where the strip has to give way.
  return segments[0] === '(tabs)' && segments.length <= 2;
}

/** A browser's own back button leaves the screen below. */
function useCloseOnLeaving(path: string) {
  // Begins with the path at mounting, so the effect's first run closes nothing.
  const last = useRef(path);
  useEffect(() => {
    if (last.current !== path) closeDrawer();
    last.current = path;
  }, [path]);
}

/**
 * `window` comes before the backdrop, so its zIndex is what keeps the panel on top. Its `box-none`
 * lets presses beside the panel through to the backdrop, and its clipping hides the panel's part
 * outside.
 */
const styles = themed(() =>
  StyleSheet.create({
    fill: { flex: 1 },
    edge: { position: 'absolute', top: 96, bottom: 120, start: 0, width: 20 },
    window: { ...StyleSheet.absoluteFill, zIndex: 1, overflow: 'hidden', pointerEvents: 'box-none' },
    backdrop: { position: 'absolute', top: 0, bottom: 0, backgroundColor: colors.scrim },
    panel: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      start: 0,
      ...depth.e3,
      borderWidth: 0,
      borderEndWidth: depth.e3.borderWidth,
      borderTopEndRadius: radius.sheet,
      borderBottomEndRadius: radius.sheet,
      backgroundColor: colors.bg,
    },
  }),
);
