import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { Target } from '#/design/buttons/Target';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { OnFieldFocus } from '#/design/fields/field-focus';
import { keyboard, useKeyboardInset } from '#/design/fields/keyboard';
import { dismissOrClose } from '#/design/fields/keyboard-rules';
import { SHEET_MAX_WIDTH } from '#/design/layout-widths';
import { DURATION, easeIn, REDUCED_MOTION, SPRING } from '#/design/motion/motion';
import { UNFRAMED } from '#/design/styles';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, depth, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useCovering } from './covering';
import { confirmDiscard } from './dialog';
import { FadingEdge } from './FadingEdge';
import { Layer } from './Layer';
import { sheetLayout } from './sheet-layout';
import { useLeaving } from './sheet-turns';
import { TopLayer } from './TopLayer';
import { ToastHost } from './toast';
import { useDragDown } from './useDragDown';
import { useTouches } from './useTouches';

export interface SheetPanelProps {
  open: boolean;
  /** Called by every way of dismissing. The owner closes the sheet through `open`, or leaves it open. */
  onClose: () => void;
  /** The sheet has left the screen. */
  onGone: () => void;
  title?: Words;
  /** Stands over the title, which then keeps to the middle. */
  picture?: ReactNode;
  children?: ReactNode;
  /** Stands under the body and doesn't scroll. */
  footer?: ReactNode;
  maxHeight?: number | `${number}%`;
  padded?: boolean;
  scroll?: boolean;
  /** Closing would lose changes: the person is asked first. */
  dirty?: boolean;
  /** Nobody opened it: it comes over whatever is open. */
  uninvited?: boolean;
  testID?: string;
}

const nothing = () => {};

/** How far the sheet has come in, from 0 to 1. */
function usePresence(open: boolean, onGone: () => void) {
  const presence = useSharedValue(REDUCED_MOTION ? 1 : 0);
  const gone = useEffectEvent(onGone);
  useEffect(() => {
    const leave = () => gone();
    presence.value = open
      ? withSpring(1, SPRING.sheet)
      : withTiming(0, { duration: DURATION.base, easing: easeIn }, (finished) => {
          if (finished) scheduleOnRN(leave);
        });
  }, [open, presence]);
  return presence;
}

export function SheetPanel({
  open,
  onClose,
  onGone,
  title,
  picture,
  children,
  footer,
  maxHeight = '88%',
  padded = true,
  scroll = true,
  dirty = false,
  uninvited = false,
  testID,
}: SheetPanelProps) {
  const Overlay = uninvited ? TopLayer : Layer;
  const insets = useSafeAreaInsets();
  const layerHeight = useSharedValue(useWindowDimensions().height);
  const inset = useKeyboardInset();
  const { touches, afterTouch } = useTouches();
  const presence = usePresence(open, () => afterTouch(onGone));
  useLeaving(!open);

  const leave = async () => {
    if (!dirty || (await confirmDiscard())) onClose();
  };
  const dismiss = () => dismissOrClose(keyboard, leave);
  const { drag, isPress, gesture } = useDragDown(dismiss);
  useCovering(dismiss, open);

  const place = useDerivedValue(() =>
    sheetLayout(inset.value, insets.bottom, layerHeight.value, insets.top, maxHeight),
  );
  const layerMotion = useAnimatedStyle(() => ({ paddingBottom: place.value.rootPad }));
  const scrimMotion = useAnimatedStyle(() => ({
    opacity: presence.value * (1 - Math.min(1, drag.value / 400)),
  }));
  // A text that scrolls runs to the edge of the screen, and ends above it. Whatever else is last stands above it.
  const runsOut = scroll && !footer;
  const panelMotion = useAnimatedStyle(() => ({
    transform: [{ translateY: (1 - presence.value) * Math.min(480, 0.6 * layerHeight.value) + drag.value }],
    opacity: Math.min(1, 4 * presence.value),
    paddingBottom: runsOut ? 0 : place.value.panelPad,
    maxHeight: place.value.maxH,
  }));

  // A browser's modal is the dialog itself and takes the name; on a phone the panel does.
  const name = { 'aria-label': title && textOf(title) };
  const body = padded && styles.padded;
  return (
    <Overlay transparent onRequestClose={dismiss} {...(Platform.OS === 'web' && name)}>
      {/* What lies below needs no room for fields in here. */}
      <OnFieldFocus value={nothing}>
        <GestureHandlerRootView style={styles.fill}>
          <Animated.View
            {...touches}
            style={[styles.layer, layerMotion]}
            onLayout={({ nativeEvent }) => {
              layerHeight.value = nativeEvent.layout.height;
            }}
          >
            <Animated.View
              accessibilityViewIsModal
              onAccessibilityEscape={leave}
              testID={testID}
              style={[styles.panel, UNFRAMED, panelMotion]}
              // The keyboard begins at the sheet itself, and not at what closes it.
              {...(Platform.OS === 'web' ? { tabIndex: -1 } : name)}
            >
              <GestureDetector gesture={gesture}>
                <View>
                  <Target
                    label="Close"
                    onPress={() => isPress() && dismiss()}
                    hitSlop={{ top: 10, bottom: 10 }}
                    style={styles.handle}
                  >
                    <View style={styles.bar} />
                  </Target>
                  {picture ? <View style={styles.picture}>{picture}</View> : null}
                  {title ? (
                    <Text
                      role="heading"
                      aria-level={2}
                      maxFontSizeMultiplier={TITLE_MAX_SCALE}
                      style={[styles.title, picture ? styles.underPicture : null]}
                    >
                      {title}
                    </Text>
                  ) : null}
                </View>
              </GestureDetector>
              {scroll ? (
                <FieldScroll
                  style={styles.scroller}
                  contentContainerStyle={[
                    body,
                    { paddingBottom: (padded ? space(1) : 0) + GAP + (runsOut ? insets.bottom : 0) },
                  ]}
                  showsVerticalScrollIndicator={false}
                  bounces={false}
                  keyboardDismissMode="on-drag"
                >
                  {children}
                </FieldScroll>
              ) : (
                <View style={[styles.shrinking, body]}>{children}</View>
              )}
              {footer ? (
                <View style={[styles.footer, scroll && styles.overText]}>
                  {scroll ? <FadingEdge height={GAP} /> : null}
                  <View style={styles.padded}>{footer}</View>
                </View>
              ) : null}
              <View style={styles.skirt} />
            </Animated.View>
            {/* Drawn behind the panel, yet last in order, so that the Tab key reaches the panel first. */}
            <Animated.View style={[styles.scrim, scrimMotion]}>
              <Target
                label="Close"
                onPress={dismiss}
                tabIndex={-1}
                style={styles.fill}
                testID={testID && `${testID}-backdrop`}
              />
            </Animated.View>
          </Animated.View>
          {/* The screens' own toasts would be hidden under this layer. */}
          <ToastHost />
        </GestureHandlerRootView>
      </OnFieldFocus>
    </Overlay>
  );
}

/** Between the body and whatever follows it. */
const GAP = space(3);

const styles = themed(() =>
  StyleSheet.create({
    fill: { flex: 1 },
    layer: { flex: 1, justifyContent: 'flex-end' },
    scrim: { ...StyleSheet.absoluteFill, backgroundColor: colors.scrim },
    panel: {
      ...depth.e3,
      zIndex: 1,
      width: '100%',
      maxWidth: SHEET_MAX_WIDTH,
      alignSelf: 'center',
      backgroundColor: colors.float,
      borderTopLeftRadius: radius.sheet,
      borderTopRightRadius: radius.sheet,
      borderBottomWidth: 0,
    },
    handle: {
      alignSelf: 'center',
      paddingTop: 8,
      paddingBottom: 12,
      paddingHorizontal: 40,
      borderRadius: radius.md,
      outlineOffset: -4,
    },
    bar: { width: 36, height: 5, borderRadius: 3, backgroundColor: colors.pressed },
    title: { ...type.title3, paddingHorizontal: space(5), paddingBottom: space(3) },
    picture: { alignItems: 'center', paddingBottom: space(3) },
    underPicture: { ...type.title2, textAlign: 'center', paddingBottom: space(1) },
    scroller: { flexGrow: 0, flexShrink: 1 },
    // For a list that scrolls by itself within the panel's height.
    shrinking: { flexShrink: 1 },
    padded: { paddingHorizontal: space(5) },
    // Fills the gap that opens under the panel when it springs a little too far up.
    skirt: {
      position: 'absolute',
      top: '100%',
      left: 0,
      right: 0,
      height: 24,
      backgroundColor: colors.float,
    },
    footer: { paddingTop: GAP },
    overText: { paddingTop: 0, marginTop: -GAP, pointerEvents: 'box-none' },
  }),
);
