import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';

/** A row's `pill` that always stands below its texts: names and addresses are long, and keep their room. */
export const BelowTexts = ({ children }: PropsWithChildren) => <View style={styles.below}>{children}</View>;

const styles = StyleSheet.create({
  below: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(2) },
});
