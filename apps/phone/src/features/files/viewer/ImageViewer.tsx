/*
 * Lays a picture on a dark full screen, with a bar of controls at the top and an optional line of
 * facts at the bottom. The picture is first fitted into the space between the bars, and that
 * fitted size goes to useZoom, which gives back the gesture, the controls for keys and wheel, and
 * the animated styles. Those styles move the picture and fade the dark, the controls and the facts
 * each in their own way. A finished load reports the picture's size into state, and a failed one
 * records its uri, so that a notice takes the picture's place.
 */
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '#/design/buttons/IconButton';
import { DarkScreen } from '#/design/overlays/DarkScreen';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size as fontSize, space, weight } from '#/design/theme';
import { tr } from '#/i18n/lookup';
import { fit, type Size } from './placement';
import { useKeysAndWheel } from './useKeysAndWheel';
import { useZoom } from './useZoom';

/**
 * While src is null, missing chooses between the spinner and the notice. A src that fails to load
 * shows the notice whatever missing says.
 */
interface ImageViewerProps {
  /** Null until there is one. */
  src: { uri: string } | null;
  /** What the picture shows, or its name. */
  name?: string;
  /** The picture's own size in pixels, if known. */
  size?: Size;
  /** A line below it. */
  facts?: string;
  /** There won't be one. */
  missing?: boolean;
  /** A button that shares it. */
  share?: ReactNode;
  /**
   * Reached in several ways: the close button, the surrounding DarkScreen, a throw up or down, and
   * a tap beside the fitted picture.
   */
  onClose: () => void;
}

/**
 * Height left free above and below the fitted picture, on top of the safe area. The gradient
 * behind the controls reaches two of these below the top inset.
 */
const BAR = 60;

/** Shows a picture alone on the screen, to be enlarged and moved about. Mount it to open it. */
export function ImageViewer({
  src,
  name = '',
  size,
  facts,
  missing = false,
  share,
  onClose,
}: ImageViewerProps) {
  const screen = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  // Counts only while the caller gives no size.
  const [loaded, setLoaded] = useState<Size>();
  // Holds the uri that failed instead of a flag, so that when src changes from the thumbnail to
  // the full file, the new uri no longer matches and gets its own try.
  const [broken, setBroken] = useState('');
  // A window of 400 by 800 with insets of 50 and 30 leaves 800 - 80 - 120 = 600. At least 1 is
  // kept, since a very low window would otherwise give the picture a height of zero or less.
  const frame = { width: screen.width, height: Math.max(1, screen.height - top - bottom - 2 * BAR) };
  // With no size known, the frame is fitted into itself and fills it, which gives the spinner
  // room. Once 4000 by 3000 is known, a frame of 400 by 600 gives 400 by 300.
  const shown = fit(size ?? loaded ?? frame, frame);
  // The zoom is given the whole window, not the frame, so an enlarged picture may move beneath the
  // bars. Whatever isn't the gesture or the controls stays in motion as animated styles.
  const { gesture, controls, ...motion } = useZoom(shown, screen, onClose);
  const viewer = useRef<View>(null);
  // On the web, the ref tells whether a key or a turn of the wheel was meant for this viewer. On
  // phones the hook does nothing.
  useKeysAndWheel(viewer, controls);

  return (
    <DarkScreen title={name ? verbatim(name) : 'Image'} onClose={onClose}>
      <View ref={viewer} style={styles.fill}>
        <Animated.View style={[styles.dark, motion.darkMotion]} />
        <GestureDetector gesture={gesture}>
          <View style={styles.room}>
            <Animated.View style={[shown, motion.pictureMotion]}>
              {src && src.uri !== broken ? (
                <Image
                  source={src}
                  contentFit="contain"
                  // Whoever shows it decides whether it stays on the device.
                  cachePolicy="memory"
                  accessible
                  accessibilityLabel={name || tr('Image')}
                  onError={() => setBroken(src.uri)}
                  onLoad={({ source }) => setLoaded({ width: source.width, height: source.height })}
                  style={styles.fill}
                />
              ) : (
                <View style={styles.room}>
                  {missing || src ? (
                    <Text style={styles.missing}>Not available</Text>
                  ) : (
                    <Spinner color="#FFFFFF" label="Loading" />
                  )}
                </View>
              )}
            </Animated.View>
          </View>
        </GestureDetector>
        <Animated.View style={[styles.top, motion.controlsMotion]}>
          <LinearGradient colors={['rgba(0,0,0,0.6)', 'rgba(0,0,0,0)']} style={{ height: top + 2 * BAR }} />
        </Animated.View>
        <Animated.View style={[styles.bar, { top: top + space(2) }, motion.controlsMotion]}>
          <IconButton icon="close" label="Close" onPress={onClose} {...OVER_PICTURE} />
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
            {verbatim(name)}
          </Text>
          {share}
        </Animated.View>
        {facts ? (
          <Animated.View style={[styles.facts, { bottom: bottom + space(4) }, motion.besideMotion]}>
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.fact}>
              {verbatim(facts)}
            </Text>
          </Animated.View>
        ) : null}
      </View>
    </DarkScreen>
  );
}

/** The look of a button over a picture. */
export const OVER_PICTURE = { size: 44, color: '#FFFFFF', bg: 'rgba(255,255,255,0.14)' } as const;

/**
 * The gradient and the facts let touches through, and the bar itself does too, so that a drag or a
 * pinch can begin under them; only the bar's children can catch a touch.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  dark: { ...StyleSheet.absoluteFill, backgroundColor: '#000000' },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  top: { position: 'absolute', top: 0, start: 0, end: 0, pointerEvents: 'none' },
  bar: {
    position: 'absolute',
    start: space(4),
    end: space(4),
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    pointerEvents: 'box-none',
  },
  name: {
    flex: 1,
    fontSize: fontSize.input,
    fontWeight: weight.medium,
    textAlign: 'center',
    color: '#FFFFFF',
  },
  missing: { fontSize: fontSize.read, color: '#FFFFFF' },
  facts: { position: 'absolute', start: space(4), end: space(4), pointerEvents: 'none' },
  fact: { fontSize: fontSize.label, textAlign: 'center', color: 'rgba(255,255,255,0.7)' },
});
