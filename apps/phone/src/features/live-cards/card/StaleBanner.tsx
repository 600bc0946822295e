import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, type View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Glyph } from '#/design/icons/Glyph';
import { pop } from '#/design/motion/entrances';
import { toast } from '#/design/overlays/toast';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';

interface StaleBannerProps {
  /** It has just happened. */
  isNews: boolean;
  onRefresh: () => void;
}

/** Higher up, the screen's header covers it. */
const SEEN_FROM = 80;

/** A new version came while somebody was at work on the one before. */
export function StaleBanner({ isNews, onRefresh }: StaleBannerProps) {
  const banner = useRef<View>(null);
  const changed = verbatim(lt('changed'));
  // Who fills in the end of a long card sees nothing of its beginning.
  const tell = useEffectEvent(() =>
    banner.current?.measureInWindow((_x, y) => isNews && y < SEEN_FROM && toast(changed, 'alert-circle')),
  );
  useEffect(() => tell(), []);
  return (
    <Animated.View ref={banner} entering={pop()} style={styles.banner}>
      <Glyph name="refund" size={16} color={colors.warnText} />
      <Text style={[look.text, look.fill]}>{changed}</Text>
      <Button kind="secondary" size="sm" title={verbatim(lt('refresh'))} onPress={onRefresh} />
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    banner: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2.5),
      paddingVertical: space(2),
      paddingStart: space(3),
      paddingEnd: space(2),
      borderRadius: radius.md,
      backgroundColor: colors.warnSoft,
    },
  }),
);
