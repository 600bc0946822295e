/*
 * Lays out the foot of the camera view: the strip of pages, then a row with the photo library, the
 * shutter and the button that uses the pages, then a note on privacy. Everything it shows comes
 * from the scanning state it is given, and each press goes back to a function of that state. The
 * strip and the use button exist only once there is a page.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Press } from '#/design/buttons/Press';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { radius, size, space, weight } from '#/design/theme';
import { trf, trn } from '#/i18n/lookup';
import { GlassButton } from './GlassButton';
import { ON_CAMERA } from './on-camera';
import { PageStrip } from './PageStrip';
import { Shutter } from './Shutter';
import { MAX_SCAN_PAGES } from './scan-pages';
import type { Scanning } from './useScan';

/** Takes pages, and takes them along. */
export function Controls({ pages, busy, shoot, choose, finish, remove }: Scanning) {
  // Added to the bottom padding to keep the note clear of the system's home bar.
  const { bottom } = useSafeAreaInsets();
  // The shutter is off during work and from the page limit on, so at the limit a page must go
  // before another can be taken. Both sides of the row have flex 1 and stay even when empty, which
  // holds the shutter in the middle: without the right one it would move when the first page
  // arrives.
  return (
    <View style={[styles.controls, { paddingBottom: bottom + space(3) }]}>
      {pages.length > 0 ? <PageStrip pages={pages} onRemove={remove} /> : null}
      <View style={styles.row}>
        <View style={styles.side}>
          <GlassButton icon="images-outline" label="Choose from photos" size={44} onPress={choose} />
        </View>
        <Shutter
          label="Take photo of page"
          disabled={busy || pages.length >= MAX_SCAN_PAGES}
          onPress={shoot}
        />
        <View style={[styles.side, { alignItems: 'flex-end' }]}>
          {pages.length > 0 ? <UseButton count={pages.length} busy={busy} onPress={finish} /> : null}
        </View>
      </View>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.note}>
        Photos stay on your phone until you attach them. Avoid scanning IDs, cards or medical papers unless
        you want Ruvo to read them.
      </Text>
    </View>
  );
}

interface UseButtonProps {
  count: number;
  busy: boolean;
  onPress: () => void;
}

/**
 * There is room for "Use 3" only, so a screen reader gets the full "Use 3 pages". During work the
 * spinner takes the place of the text, and the button is disabled without being dimmed, so the
 * spinner stays easy to see.
 */
const UseButton = ({ count, busy, onPress }: UseButtonProps) => (
  <Press
    accessibilityLabel={verbatim(trn(count, 'one:Use {n} page|other:Use {n} pages'))}
    disabled={busy}
    dim={false}
    busy={busy}
    onPress={onPress}
    style={styles.use}
  >
    {busy ? (
      <Spinner color={ON_CAMERA.dark} />
    ) : (
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.useText}>
        {verbatim(trf('Use {n}', { n: count }))}
      </Text>
    )}
  </Press>
);

/**
 * The outer box has no side padding, so the strip can scroll from edge to edge; the row and the
 * note bring their own. The use button's minimum width keeps it from collapsing around the
 * spinner.
 */
const styles = StyleSheet.create({
  controls: { gap: space(4), paddingTop: space(4), backgroundColor: ON_CAMERA.shade },
  row: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingHorizontal: space(6) },
  side: { flex: 1, alignItems: 'flex-start' },
  use: {
    minWidth: 76,
    minHeight: 44,
    paddingHorizontal: space(4),
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ON_CAMERA.light,
  },
  useText: { fontSize: size.read, fontWeight: weight.semibold, textAlign: 'center', color: ON_CAMERA.dark },
  note: {
    alignSelf: 'center',
    maxWidth: 480,
    paddingHorizontal: space(6),
    textAlign: 'center',
    fontSize: size.caption,
    lineHeight: 16,
    color: ON_CAMERA.dim,
  },
});
