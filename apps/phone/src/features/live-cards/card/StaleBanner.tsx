import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Glyph } from '#/design/icons/Glyph';
import { pop } from '#/design/motion/entrances';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';

/** A new version came while somebody was at work on the one before. */
export const StaleBanner = ({ onRefresh }: { onRefresh: () => void }) => (
  <Animated.View entering={pop()} style={styles.banner}>
    <Glyph name="refund" size={16} color={colors.warnText} />
    <Text style={[look.text, look.fill]}>{verbatim(lt('changed'))}</Text>
    <Button kind="secondary" size="sm" title={verbatim(lt('refresh'))} onPress={onRefresh} />
  </Animated.View>
);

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
