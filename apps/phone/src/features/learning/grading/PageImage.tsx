import type { SubmissionPage } from '@ruvo/protocol/learning/class-answers';
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Spinner } from '#/design/status/Spinner';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { borderW, colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Picture } from '#/features/files/pictures/Picture';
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
const INK = '#5F5F66';
/** The usual shape of a page. */
const TALL = 1.3;
const LEAST_PIN = 18;
/** Somebody's homework doesn't stay on the device. */
const CACHE = 'memory';

const addressOf = (url: string) => (url.startsWith('/') ? API_URL + url : url);

/** Has pages ready for who comes to them next. */
export function preloadPages(pages: readonly Pick<SubmissionPage, 'url'>[]) {
  const urls = pages.flatMap(({ url }) => (url ? addressOf(url) : []));
  if (urls.length > 0) void Image.prefetch(urls, CACHE).catch(() => {});
}

/** A photographed page, with marks where points were given or lost. A mark tells why when it is pressed. */
export function PageImage({
  page: { url, w = 0, h = 0 },
  pins = [],
  label = 'Submitted page',
}: PageImageProps) {
  const [width, setWidth] = useState(0);
  const [openKey, setOpenKey] = useState<string | null>(null);
  const height = width > 0 ? width * (w > 0 && h > 0 ? h / w : TALL) : 300;
  const open = pins.find(({ key }) => key === openKey);
  return (
    <View>
      <View
        testID="page-image"
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={[styles.frame, { height }]}
      >
        <Sheet key={url} url={url} label={label} />
        {width > 0
          ? pins.map((pin) => (
              <Pin
                key={pin.key}
                pin={pin}
                width={width}
                height={height}
                isOpen={pin === open}
                onPress={() => setOpenKey(pin === open ? null : pin.key)}
              />
            ))
          : null}
      </View>
      <Live>{open ? <Note pin={open} /> : null}</Live>
    </View>
  );
}

type SheetState = 'loading' | 'loaded' | 'failed';

function Sheet({ url, label }: { url: string; label: Words }) {
  const [state, setState] = useState<SheetState>('loading');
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
        <Press onPress={() => setState('loading')} style={styles.again}>
          <Text style={styles.againText}>Try again</Text>
        </Press>
      </View>
    );
  }
  return (
    <View
      role="img"
      aria-label={textOf(label)}
      aria-busy={state === 'loading'}
      style={StyleSheet.absoluteFill}
    >
      <Picture
        source={addressOf(url)}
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
      ) : null}
    </View>
  );
}

interface PinProps {
  pin: PagePin;
  width: number;
  height: number;
  isOpen: boolean;
  onPress: () => void;
}

function Pin({ pin: { box, points, label }, width, height, isOpen, onPress }: PinProps) {
  const [x, y, across, down] = box;
  // The page is a picture: it doesn't turn with the language.
  const place = { position: 'absolute', left: x * width, top: y * height } as const;
  const sides = { width: Math.max(LEAST_PIN, across * width), height: Math.max(LEAST_PIN, down * height) };
  return (
    <Press
      scale={0.98}
      hitSlop={6}
      expanded={isOpen}
      accessibilityLabel={verbatim(trf('{label}, {points} points', { label, points: signed(points) }))}
      onPress={onPress}
      style={[place, sides, styles.pin, isOpen && { backgroundColor: colors.dangerSoft }]}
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
    <Text style={styles.noteTitle}>
      {verbatim(joined(trf('Question {label}', { label: questionLabel }), inOnePiece(signed(points))))}
    </Text>
    <Text style={type.small}>{verbatim(label)}</Text>
  </View>
);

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
    paperText: { ...type.small, color: INK },
    again: { minHeight: 44, justifyContent: 'center', paddingHorizontal: space(4) },
    againText: { ...type.ui, fontWeight: weight.semibold, color: INK },
    pin: { borderWidth: 1.5, borderColor: colors.danger, borderRadius: 6 },
    marker: {
      position: 'absolute',
      top: -11,
      right: -8,
      minWidth: 26,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 5,
      borderRadius: 10,
    },
    points: { fontSize: size.caption, fontWeight: weight.semibold, color: '#FFFFFF' },
    note: {
      gap: 2,
      marginTop: space(2),
      padding: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.dangerSoft,
    },
    noteTitle: { ...type.ui, fontWeight: weight.semibold, color: colors.text },
  }),
);
