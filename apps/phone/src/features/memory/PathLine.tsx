import { StyleSheet, View } from 'react-native';
import { useBesideTitle } from '#/design/headers/beside-title';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** Where in the tree a topic or a skill stands, in place of a page's title. */
export const PathLine = ({ path }: { path: string }) => (
  <View style={styles.line}>
    <Text selectable style={styles.path}>
      {verbatim(path)}
    </Text>
    {useBesideTitle()}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center' },
    path: { ...type.small, flex: 1, paddingHorizontal: space(4) },
  }),
);
