/*
 * Draws one pending attachment as a thumbnail or a name tile, with a spoken description, buttons
 * to retry or remove it, and a bar while it uploads. All of it derives from the item passed in;
 * the one piece of state kept here is that the picture failed to load. The visible line and the
 * spoken one are worked out separately from the same status, error, wait and warning, so a new
 * state has to be added to both. Presses go back to the owner with the item's key.
 */
import { attachProblem, finishing, uploadPct } from '@ruvo/client/files/attach-rules';
import { formatBytes } from '@ruvo/client/files/format-bytes';
import { mismatchText } from '@ruvo/client/files/mismatch-text';
import { Image } from 'expo-image';
import { type Ref, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSTransitionProperties, FadeOut, LinearTransition } from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import type { PendingAttachment } from '#/features/chat/attachments/pending-attachment';
import { useThumb } from '#/features/files/cache/useCachedFile';
import { kindName } from '#/features/files/cards/file-facts';
import { fileIcon } from '#/features/files/cards/kind-icons';
import { inOwnDigits } from '#/i18n/digits';
import { tr, trf } from '#/i18n/lookup';

interface AttachmentChipProps {
  item: PendingAttachment;
  onRetry: (key: string) => void;
  onRemove: (key: string) => void;
  /**
   * Reaches the outermost animated view, which the row measures to scroll this chip into sight.
   */
  ref?: Ref<View>;
}

/** A file on its way into the message: its picture or its name, how far it has come, and what can be done about it. */
export function AttachmentChip({ item, onRetry, onRemove, ref }: AttachmentChipProps) {
  const { key, uri, name, kind, status, warning, info } = item;
  // Set when the image can't be drawn, and not reset here: the chip then shows the name tile for
  // as long as it stays mounted, even if another source turns up.
  const [unseen, setUnseen] = useState(false);
  // After a restart only the file service has it.
  const { value: thumb } = useThumb(kind === 'image' && !uri ? info?.id : null);
  // The local file wins. The thumbnail is asked for by the uploaded file's id, and only for an
  // image without a local uri.
  const source = uri || thumb;
  // A failed upload gives up its picture, because the tile has the text that tells the reason. An
  // image whose thumbnail hasn't come yet is shown as a tile too.
  const isPicture = kind === 'image' && source && status !== 'error' && !unseen;
  // Trying again makes no other file of it.
  const canRetry = status === 'error' && !attachProblem(item);
  // These are lookup keys with a slot for the name, so their wording must match the translations.
  // Both lead to the same onRemove.
  const removal = status === 'uploading' ? 'Cancel {name}' : 'Remove {name}';
  return (
    <Animated.View
      ref={ref}
      role="listitem"
      entering={fade(DURATION.base)}
      exiting={motion(FadeOut.duration(150))}
      layout={motion(LinearTransition.duration(DURATION.base))}
      style={styles.chip}
    >
      <View accessible role="img" aria-label={spokenState(item)} style={styles.shown}>
        {isPicture ? (
          <Image source={source} contentFit="cover" onError={() => setUnseen(true)} style={styles.picture} />
        ) : (
          <File item={item} />
        )}
        {warning ? (
          <View style={[styles.badge, isPicture ? styles.onPicture : styles.onTile]}>
            <Text maxFontSizeMultiplier={1} style={styles.badgeText}>
              {verbatim('!')}
            </Text>
          </View>
        ) : null}
      </View>
      {canRetry ? (
        <Press
          accessibilityLabel={verbatim(trf('Retry {name}', { name }))}
          onPress={() => onRetry(key)}
          style={styles.retry}
        >
          <Icon name="refresh" size={18} color={colors.dangerText} />
        </Press>
      ) : null}
      <Press
        accessibilityLabel={verbatim(trf(removal, { name }))}
        onPress={() => onRemove(key)}
        style={[styles.corner, !canRetry && styles.overEnd]}
      >
        <View style={styles.cross}>
          <Glyph name="x" size={11} color={colors.inkFg} stroke={2.8} />
        </View>
      </Press>
      {status === 'uploading' ? <Progress item={item} /> : null}
    </Animated.View>
  );
}

function File({ item }: { item: PendingAttachment }) {
  const { name, mime, status, error, warning } = item;
  // The warning colours the text only once the upload is done, as until then the line tells of
  // progress. The badge on the chip doesn't wait for that.
  const isWarned = warning && status === 'done';
  // An error outranks a warning. The colour is for the second line alone; the name keeps its own.
  const color = status === 'error' ? colors.dangerText : isWarned ? colors.warnText : colors.textDim;
  return (
    <View style={styles.file}>
      <View style={styles.tile}>
        <Icon name={fileIcon(name, mime)} size={18} color={colors.textDim} />
      </View>
      <View style={[styles.texts, status === 'error' && styles.reason]}>
        <Text
          numberOfLines={1}
          ellipsizeMode="middle"
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={styles.name}
        >
          {verbatim(name)}
        </Text>
        <Text
          numberOfLines={status === 'error' ? undefined : 2}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.state, { color }]}
        >
          {verbatim(error ?? shownState(item))}
        </Text>
      </View>
    </View>
  );
}

/**
 * The first match wins, so the order matters: a reason to wait hides the percentage, and a warning
 * takes the place of the size. An item's own error text is preferred by the caller, which makes
 * the first case the fallback for a failure without one. At the end, a size of 0 bytes gives the
 * name of the kind instead.
 */
function shownState(item: PendingAttachment): string {
  if (item.status === 'error') return tr('Upload failed');
  if (item.waits) return tr(item.waits);
  if (item.status === 'uploading')
    return finishing(item) ? tr('Finishing…') : inOwnDigits(`${uploadPct(item)}%`);
  if (item.warning) return mismatchText(item.warning, trf).short;
  return sizeOf(item);
}

/** Of a file that was sent before, only the name may be known. */
const sizeOf = ({ size: bytes, kind }: PendingAttachment) =>
  bytes > 0 ? inOwnDigits(formatBytes(bytes)) : kindName(kind);

/** What a screen reader says in the place of all that is seen. */
function spokenState(item: PendingAttachment): string {
  const { name, status, error, warning } = item;
  // Texts for all three statuses are built and one is then picked by status. They start in lower
  // case since they follow the name and a comma.
  const states = {
    error: error ?? tr('upload failed'),
    uploading: item.waits
      ? tr(item.waits)
      : finishing(item)
        ? tr('finishing')
        : trf('uploading {n}%', { n: uploadPct(item) }),
    done: sizeOf(item),
  };
  // An upload at 40% reads "plan.pdf, uploading 40%". With a warning, its long text follows after
  // a full stop; without one, the filter drops the empty part, so no stray ". " is left at the
  // end.
  return [`${name}, ${states[status]}`, warning && mismatchText(warning, trf).text]
    .filter(Boolean)
    .join('. ');
}

/**
 * Drawn over the chip's lower edge while the status is 'uploading', which includes a file that
 * still waits.
 */
function Progress({ item }: { item: PendingAttachment }) {
  const isFinishing = finishing(item);
  // At least 6, so that a bar at the very start can be seen: 0% and 3% are both drawn as 6%, 40%
  // as 40%. While finishing it is full but dimmed to 0.55, which sets it apart from a completed
  // one. The const assertion keeps the type a percentage string, as the width style demands.
  const width = `${isFinishing ? 100 : Math.max(6, uploadPct(item))}%` as const;
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.sent, { width, opacity: isFinishing ? 0.55 : 1 }, GROWING]} />
    </View>
  );
}

/**
 * Progress comes in steps; the 700 ms let the bar glide from one to the next, and fade as it turns
 * to finishing.
 */
const GROWING = motion<CSSTransitionProperties>({
  transitionProperty: ['width', 'opacity'],
  transitionDuration: 700,
  transitionTimingFunction: 'ease-out',
});

/**
 * Shared by the chip's least height, both sides of the picture and the height of the two press
 * areas, so they stay aligned. The chip itself may grow beyond it with enlarged texts.
 */
const HEIGHT = 52;

/**
 * Some numbers depend on each other. The tile starts at space(2) and is 36 wide; its badge starts
 * 26 further in and is 16 wide, so it ends at 42 and juts out 6 past the tile. The file's end
 * padding of 30 leaves room for the cross, which is 18 wide with 5 around it. When a retry button
 * is there, its negative margin of 28 draws it back into that padding, and the remove button takes
 * its own place in the row instead of lying over the end.
 */
const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      minHeight: HEIGHT,
      borderRadius: radius.field,
      overflow: 'hidden',
      backgroundColor: colors.hover,
    },
    shown: { flexDirection: 'row' },
    picture: { width: HEIGHT, height: HEIGHT },
    file: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      paddingStart: space(2),
      paddingEnd: 30,
    },
    tile: {
      width: 36,
      height: 36,
      borderRadius: radius.sm,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.surface,
    },
    texts: { maxWidth: 140 },
    reason: { maxWidth: 180, paddingVertical: 3 },
    name: { fontSize: size.label, lineHeight: 17, fontWeight: weight.medium, color: colors.text },
    state: { ...type.caption, lineHeight: 14 },
    badge: {
      position: 'absolute',
      width: 16,
      height: 16,
      borderRadius: 8,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.warning,
    },
    onPicture: { top: 4, start: 4 },
    onTile: { top: 3, start: space(2) + 26 },
    badgeText: { fontSize: 11, lineHeight: 14, fontWeight: weight.bold, color: '#0B0B10' },
    retry: {
      width: MIN_HIT,
      height: HEIGHT,
      marginStart: -28,
      alignItems: 'center',
      justifyContent: 'center',
    },
    corner: { width: MIN_HIT, height: HEIGHT, alignItems: 'flex-end', padding: 5 },
    // What can be seen there can't be pressed.
    overEnd: { position: 'absolute', end: 0 },
    cross: {
      width: 18,
      height: 18,
      borderRadius: 9,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.ink,
      opacity: 0.75,
    },
    // Between the round corners, which would hide how it begins.
    track: {
      position: 'absolute',
      bottom: 0,
      start: radius.field,
      end: radius.field,
      height: 3,
      backgroundColor: colors.hover,
    },
    sent: { height: '100%', backgroundColor: colors.accent },
  }),
);
