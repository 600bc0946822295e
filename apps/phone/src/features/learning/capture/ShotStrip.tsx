/*
 * Shows the photos as a strip of small pictures, each with its page number and a mark for its
 * status. The status is told twice, as an icon and as words in the label, so it doesn't depend on
 * seeing the icon. The parent owns the list and the page being retaken; a press only reports which
 * one was meant.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size, weight } from '#/design/theme';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { PhotoStrip, StripPhoto } from '#/features/files/scan/PhotoStrip';
import { comma, joinedBy } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import type { CaptureShot } from './shots';

interface ShotStripProps {
  shots: readonly CaptureShot[];
  /** The key of the page that is taken again. */
  retaking: string | null;
  /**
   * The page counts from 1, as on the badge: the first photo reports 1, not 0.
   */
  onPress: (key: string, page: number) => void;
}

/**
 * The Record type asks for an entry for each status, so a new one won't compile until it is added
 * here. Null adds nothing to the label.
 */
const STATUS_WORDS: Record<CaptureShot['status'], string | null> = {
  local: null,
  uploading: 'uploading',
  sent: 'sent',
  error: "didn't arrive",
  missing: 'photo is gone',
};

/** The pages so far, in their order. */
export const ShotStrip = ({ shots, retaking, onPress }: ShotStripProps) => (
  <PhotoStrip>
    {shots.map(({ key, uri, status }, index) => {
      // The second page reads "Page 2, uploading" while it is on its way, and just "Page 2" while
      // it is local.
      const words = STATUS_WORDS[status];
      return (
        <StripPhoto
          key={key}
          uri={uri}
          label={verbatim(joinedBy(comma(), trf('Page {n}', { n: index + 1 }), words && tr(words)))}
          onPress={() => onPress(key, index + 1)}
          style={key === retaking && styles.retaking}
        >
          <Text maxFontSizeMultiplier={1} style={styles.number}>
            {verbatim(index + 1)}
          </Text>
          <View style={styles.status}>
            <StatusMark status={status} />
          </View>
        </StripPhoto>
      );
    })}
  </PhotoStrip>
);

/**
 * Failed and missing photos share the alert icon; only the label tells them apart. A local photo
 * has no mark.
 */
function StatusMark({ status }: Pick<CaptureShot, 'status'>) {
  if (status === 'uploading') return <Spinner size={14} color={ON_CAMERA.text} />;
  if (status === 'sent') return <Icon name="checkmark-circle" size={18} color="#3DD68C" />;
  return status === 'local' ? null : <Icon name="alert-circle" size={18} color="#FF8080" />;
}

/**
 * The number's line height of 18, its least width of 18 and the radius of 9 make a circle for one
 * digit; the text is kept from scaling so that it fits. Start and end, unlike left and right, swap
 * sides in right-to-left languages.
 */
const styles = StyleSheet.create({
  retaking: { borderWidth: 2, borderColor: ON_CAMERA.amber },
  number: {
    position: 'absolute',
    top: 3,
    start: 3,
    minWidth: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: size.caption,
    lineHeight: 18,
    fontWeight: weight.semibold,
    color: ON_CAMERA.text,
    backgroundColor: ON_CAMERA.shade,
  },
  status: { position: 'absolute', bottom: 3, end: 3 },
});
