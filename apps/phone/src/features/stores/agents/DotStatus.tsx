/*
 * Shows a state as a small dot with a text beside it, translating the stores' tones into those
 * that the dot knows.
 */
import type { StoreTone } from '@ruvo/client/stores/store-views';
import { StyleSheet, View } from 'react-native';
import { Dot } from '#/design/status/Dot';
import { Text } from '#/design/text/Text';
import { space, type, weight } from '#/design/theme';

/**
 * `accent` and `dim` both become `off`, so the text alone tells them apart.
 */
const DOTS = { ok: 'on', warn: 'warn', bad: 'bad', accent: 'off', dim: 'off' } as const;

export const DotStatus = ({ tone, text }: { tone: StoreTone; text: string }) => (
  <View style={styles.status}>
    <Dot tone={DOTS[tone]} />
    <Text style={styles.text}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  text: { ...type.small, flexShrink: 1, fontWeight: weight.medium },
});
