import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { radius, size, space, weight } from '#/design/theme';
import { Picture } from '#/features/files/pictures/Picture';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { joinedBy } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import type { CaptureShot } from './shots';

interface ShotStripProps {
  shots: readonly CaptureShot[];
  /** The key of the page that is taken again. */
  retaking: string | null;
  onPress: (key: string, page: number) => void;
}

const STATUS_WORDS: Record<CaptureShot['status'], string | null> = {
  local: null,
  uploading: 'uploading',
  sent: 'sent',
  error: "didn't arrive",
};

/** The pages so far, in their order. */
export const ShotStrip = ({ shots, retaking, onPress }: ShotStripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={{ flexGrow: 0 }}
    contentContainerStyle={styles.strip}
  >
    {shots.map(({ key, uri, status }, index) => {
      const words = STATUS_WORDS[status];
      return (
        <Press
          key={key}
          accessibilityLabel={verbatim(joinedBy(', ', trf('Page {n}', { n: index + 1 }), words && tr(words)))}
          onPress={() => onPress(key, index + 1)}
          style={[styles.page, key === retaking && styles.retaking]}
        >
          <Picture source={uri} />
          <Text maxFontSizeMultiplier={1} style={styles.number}>
            {verbatim(String(index + 1))}
          </Text>
          <View style={styles.status}>
            <StatusMark status={status} />
          </View>
        </Press>
      );
    })}
  </ScrollView>
);

function StatusMark({ status }: Pick<CaptureShot, 'status'>) {
  if (status === 'uploading') return <Spinner size={14} color={ON_CAMERA.text} />;
  if (status === 'sent') return <Icon name="checkmark-circle" size={18} color="#3DD68C" />;
  return status === 'error' ? <Icon name="alert-circle" size={18} color="#FF8080" /> : null;
}

const styles = StyleSheet.create({
  strip: { gap: space(2), paddingHorizontal: space(4), paddingVertical: space(1) },
  page: {
    width: 54,
    height: 72,
    borderRadius: radius.xs,
    overflow: 'hidden',
    backgroundColor: ON_CAMERA.glass,
  },
  retaking: { borderWidth: 2, borderColor: '#FFC46B' },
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
