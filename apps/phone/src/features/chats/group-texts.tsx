/*
 * Holds the plain text lines of the chats list: the titles over groups and the note below an empty
 * workspace.
 */
import { StyleSheet } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** Names the chats below it. */
export const GroupTitle = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
    {text}
  </Text>
);

/** Stands where a workspace has no chats to show. */
export const NoteLine = ({ text }: { text: string }) => <Text style={styles.note}>{text}</Text>;

/**
 * The title has more room above than below, which ties it to the chats that follow.
 */
const styles = themed(() =>
  StyleSheet.create({
    title: { ...type.tiny, marginTop: space(6), marginBottom: space(1) },
    note: { ...type.small, paddingVertical: space(2) },
  }),
);
