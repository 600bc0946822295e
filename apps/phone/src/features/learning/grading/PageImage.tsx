/*
 * Shows a photographed page with a pin on each place that won or lost points, and a note for the
 * one pin that is open. Pin boxes are fractions of the page, so they are placed only once the
 * layout has told the width. Pressing a pin measures where it stands on the screen; from that
 * PageImage decides whether the note goes above or below, and besides finds a spot clear of
 * neighbouring pins. Sheet loads the picture, offers a retry and opens the full-screen viewer.
 * Preloading shares its cache setting with the picture.
 */
import type { SubmissionPage } from '@ruvo/protocol/learning/class-answers';
import { Image } from 'expo-image';
import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { borderW, colors, radius, shadow, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Picture } from '#/features/files/pictures/Picture';
import { ImageViewer } from '#/features/files/viewer/ImageViewer';
import { inOnePiece } from '#/i18n/in-one-piece';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { API_URL } from '#/state/connection/server-choice';
import { type PagePin, signed } from './grading-rules';

interface PageImageProps {
  page: Pick<SubmissionPage, 'url' | 'w' | 'h'>;
  pins?: readonly PagePin[];
  label?: Words;
}

/** Paper is light, whatever the app looks like. */
const PAPER = '#F6F6F4';
/**
 * Goes with PAPER and is just as fixed; a theme colour could be too light to read on it.
 */
const INK = '#5F5F66';
/** The usual shape of a page. */
const TALL = 1.3;
/**
 * Least width and height of a mark, so that a tiny box can still be seen and pressed.
 */
const LEAST_PIN = 18;
/** Marks that are nearer than this stand together. */
const CLOSE = 24;
/** How far the points stand out above their mark. */
const MARKER_RISE = 11;
/** Somebody's homework doesn't stay on the device. */
const CACHE = 'memory';

/**
 * A path such as /a/b gets the API address in front; a full address stays as it is.
 */
const addressOf = (url: string) => (url.startsWith('/') ? API_URL + url : url);

/** Has pages ready for who comes to them next. */
export function preloadPages(pages: readonly Pick<SubmissionPage, 'url'>[]) {
  // A page without an address adds an empty list, which flatMap drops.
  const urls = pages.flatMap(({ url }) => (url ? addressOf(url) : []));
  // A failed preload is ignored on purpose: the page loads again when it is shown, and Sheet
  // reports a failure there.
  if (urls.length > 0) void Image.prefetch(urls, CACHE).catch(() => {});
}

/**
 * Layout units from the top left corner of the page as it is drawn.
 */
interface Place {
  left: number;
  top: number;
  width: number;
  height: number;
}

/**
 * Turns fractions into layout units. On a page of 300 by 390, the box [0.1, 0.5, 0.02, 0.1] gives
 * left 30, top 195 and height 39; its width of 6 is raised to 18. A raised size grows to the right
 * and down, since left and top stay.
 */
const placeOn = (width: number, height: number, [x, y, across, down]: PagePin['box']): Place => ({
  left: x * width,
  top: y * height,
  width: Math.max(LEAST_PIN, across * width),
  height: Math.max(LEAST_PIN, down * height),
});

/** Where its note has room, from the page's top or bottom: past the marks that stand close to it. */
function besides(own: Place, all: readonly Place[], isAbove: boolean, page: number): number {
  // For a note above, distances run from the bottom of the page, because the note is then placed
  // by its bottom. The far end adds the points that stand out above the mark.
  const reach = ({ top, height }: Place) =>
    isAbove ? { from: page - top - height, to: page - top + MARKER_RISE } : { from: top, to: top + height };
  // Moves the edge past each mark that starts less than CLOSE beyond it. Below a mark from 100 to
  // 120, one from 140 to 170 starts before 144 and moves the edge to 170; one at 200 lies past 194
  // and leaves it. The order matters: unsorted, a mark could be passed over before the edge has
  // come near it. Left and right don't count, as the note spans the page.
  return all
    .map(reach)
    .sort((a, b) => a.from - b.from)
    .reduce((edge, { from, to }) => (from < edge + CLOSE ? Math.max(edge, to) : edge), reach(own).to);
}

/** A photographed page, with marks where points were given or lost. A mark tells why when it is pressed. */
export function PageImage({ page, pins = [], label = 'Submitted page' }: PageImageProps) {
  const { url, w = 0, h = 0 } = page;
  const [width, setWidth] = useState(0);
  // Keeps the key, not the pin, because the pins are made anew when ticks change. An open note
  // survives that, and closes if its pin is gone.
  const [opened, setOpened] = useState({ key: '', isLow: false });
  // At a width of 300, a picture of 1000 by 1400 becomes 420 high and one of unknown size 390.
  // Before the first layout 300 stands in.
  const height = width > 0 ? width * (w > 0 && h > 0 ? h / w : TALL) : 300;
  const places = pins.map(({ box }) => placeOn(width, height, box));
  const index = pins.findIndex(({ key }) => key === opened.key);
  const open = pins[index];
  // A pin low on the screen has its note above, so isLow is passed as isAbove and the result is
  // used as bottom instead of top.
  const edge = places[index] && besides(places[index], places, opened.isLow, height);
  // The note stands outside the frame, which would cut it off. The page with an open note is
  // raised so that the note can lie over what follows.
  return (
    <View style={open && styles.inFront}>
      <View
        testID="page-image"
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={[styles.frame, { height }]}
      >
        <Sheet key={url.split('?', 1)[0]} page={page} label={label} />
        {width > 0
          ? pins.map((pin, place) => (
              <Pin
                key={pin.key}
                pin={pin}
                place={places[place]}
                isOpen={pin === open}
                onPress={(isLow) => setOpened({ key: pin === open ? '' : pin.key, isLow })}
              />
            ))
          : null}
      </View>
      <Live style={[styles.beside, opened.isLow ? { bottom: edge } : { top: edge }]}>
        {open ? <Note pin={open} /> : null}
      </Live>
    </View>
  );
}

/**
 * Only 'Try again' leads from failed back to loading.
 */
type SheetState = 'loading' | 'loaded' | 'failed';

/**
 * PageImage keys this by the address without its query. A new query alone keeps the picture and
 * its state; another path starts afresh.
 */
function Sheet({ page: { url, w, h }, label }: Required<Pick<PageImageProps, 'page' | 'label'>>) {
  const [state, setState] = useState<SheetState>('loading');
  // The right to see it may be another one after each load. The first one serves for as long as it does.
  const [source, setSource] = useState(url);
  const [viewed, setViewed] = useState(false);
  // Comes after the hooks, which have to run in the same order on each render.
  if (!url) {
    return (
      <View style={styles.middle}>
        <Text style={styles.paperText}>No image</Text>
      </View>
    );
  }
  if (state === 'failed') {
    return (
      <View style={styles.middle}>
        <Text style={styles.paperText}>Couldn't load this page.</Text>
        <Press
          onPress={() => {
            // Takes the address as it is now, since the query may have changed since the first
            // load. Going back to loading mounts the Picture again, which starts the new attempt.
            setSource(url);
            setState('loading');
          }}
          style={styles.again}
        >
          <Text style={styles.againText}>Try again</Text>
        </Press>
      </View>
    );
  }
  return (
    <>
      <Press
        scale={1}
        busy={state === 'loading'}
        accessibilityLabel={label}
        accessibilityHint="View full screen"
        onPress={() => setViewed(true)}
        style={styles.sheet}
      >
        <Picture
          source={addressOf(source)}
          contentFit="contain"
          cachePolicy={CACHE}
          onLoad={() => setState('loaded')}
          onError={() => setState('failed')}
        />
        {state === 'loading' ? (
          <View style={[styles.middle, styles.loading]}>
            <Spinner color={INK} />
            <Text style={styles.paperText}>Loading page…</Text>
          </View>
        ) : (
          <View style={styles.enlarge}>
            <Icon name="expand-outline" size={18} color={INK} />
          </View>
        )}
      </Press>
      {viewed ? (
        <ImageViewer
          src={{ uri: addressOf(source) }}
          name={textOf(label)}
          size={w && h ? { width: w, height: h } : undefined}
          onClose={() => setViewed(false)}
        />
      ) : null}
    </>
  );
}

interface PinProps {
  pin: PagePin;
  place: Place | undefined;
  isOpen: boolean;
  /** Hears whether it is in the lower half of the screen. */
  onPress: (isLow: boolean) => void;
}

function Pin({ pin: { points, label }, place, isOpen, onPress }: PinProps) {
  // Needed to measure the pin when it is pressed. Its place on the page doesn't tell where it is
  // on the screen, which depends on scrolling. On a screen 800 high, a pin at 500 is low and one
  // at 300 isn't.
  const own = useRef<View>(null);
  const screen = useWindowDimensions();
  return (
    <Press
      ref={own}
      scale={0.98}
      hitSlop={6}
      expanded={isOpen}
      accessibilityLabel={verbatim(trf('{label}, {points} points', { label, points: signed(points) }))}
      onPress={() => own.current?.measureInWindow((_x, y) => onPress(y > screen.height / 2))}
      style={[styles.pin, place, isOpen && { backgroundColor: colors.dangerSoft }]}
    >
      <View style={[styles.marker, { backgroundColor: points < 0 ? colors.dangerStrong : colors.go }]}>
        <Text maxFontSizeMultiplier={1} style={styles.points}>
          {verbatim(signed(points))}
        </Text>
      </View>
    </Press>
  );
}

const Note = ({ pin: { questionLabel, points, label } }: { pin: PagePin }) => (
  <View style={styles.note}>
    <View style={styles.noteFill}>
      <Text style={styles.noteTitle}>
        {verbatim(joined(trf('Question {label}', { label: questionLabel }), inOnePiece(signed(points))))}
      </Text>
      <Text style={type.small}>{verbatim(label)}</Text>
    </View>
  </View>
);

/**
 * The marker is lifted by MARKER_RISE, the same number that besides adds for a note above. Changed
 * in one place only, the note would cover the points or leave a gap.
 */
const styles = themed(() =>
  StyleSheet.create({
    frame: {
      width: '100%',
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: borderW,
      borderColor: colors.border,
      backgroundColor: PAPER,
      direction: 'ltr',
    },
    middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: space(2) },
    loading: { pointerEvents: 'none' },
    sheet: { ...StyleSheet.absoluteFill, alignSelf: 'stretch' },
    enlarge: {
      position: 'absolute',
      top: space(2),
      left: space(2),
      padding: space(1.5),
      borderRadius: radius.full,
      backgroundColor: 'rgba(255,255,255,0.85)',
    },
    paperText: { ...type.small, color: INK },
    again: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space(4) },
    againText: { ...type.ui, fontWeight: weight.semibold, color: INK },
    // The page is a picture: it doesn't turn with the language.
    pin: { position: 'absolute', borderWidth: 1.5, borderColor: colors.danger, borderRadius: 6 },
    marker: {
      position: 'absolute',
      top: -MARKER_RISE,
      right: -8,
      minWidth: 26,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      borderRadius: 10,
    },
    points: { fontSize: size.caption, fontWeight: weight.semibold, color: '#FFFFFF' },
    inFront: { zIndex: 1, elevation: 6 },
    beside: { position: 'absolute', start: space(2), end: space(2), paddingVertical: space(2) },
    note: { borderRadius: radius.md, backgroundColor: colors.float, ...shadow.float },
    // It lets through what lies below it.
    noteFill: { gap: 2, padding: space(3), borderRadius: radius.md, backgroundColor: colors.dangerSoft },
    noteTitle: { ...type.ui, fontWeight: weight.semibold, color: colors.text },
  }),
);
