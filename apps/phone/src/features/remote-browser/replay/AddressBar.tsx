/*
 * Shows the address of a replayed page on one line, with the host in full colour and the rest
 * fainter.
 */
import { hostOf } from '@ruvo/client/transcript/web-host';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** What follows the host, with the query. */
function pathOf(address: string): string {
  try {
    const { pathname, search } = new URL(address);
    const path = pathname + search;
    // A bare "/" says nothing and is left out, but "/?q=1" stays, as does "/a?q=1". A fragment
    // after "#" is never shown.
    return path === '/' ? '' : path;
  } catch {
    // `new URL` throws on anything that isn't a whole address, also on the empty default. The bar
    // then goes without a path instead of failing to render.
    return '';
  }
}

export const AddressBar = ({ url = '' }: { url?: string }) => (
  <View style={styles.bar}>
    <Icon name="lock-closed" size={11} color={colors.textFaint} />
    <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.host}>
      {verbatim(hostOf(url) || 'about:blank')}
      <Text style={{ color: colors.textFaint }}>{verbatim(pathOf(url))}</Text>
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1.5),
      minHeight: 32,
      paddingHorizontal: space(3),
      backgroundColor: colors.surface2,
    },
    host: { ...type.small, flex: 1, color: colors.text },
  }),
);
