import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Spinner } from '#/design/status/Spinner';
import { Empty } from '#/design/surfaces/Empty';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';

interface NothingFoundProps {
  isSearching: boolean;
  /** The server has looked through all messages. */
  everywhere: boolean;
}

/** It stays as it is while somebody types on. */
export const NothingFound = memo(({ isSearching, everywhere }: NothingFoundProps) =>
  isSearching ? (
    <View style={styles.rows}>
      <SkeletonRows n={3} />
    </View>
  ) : (
    <Empty
      icon="search-outline"
      title="No matching chats"
      body={everywhere ? 'Try a different word.' : 'Only the chats on this phone were searched.'}
      isNews
    />
  ),
);

/** Stands under the rows while more may come. */
export const MoreToCome = ({ text }: { text: string }) => (
  <View style={styles.more}>
    <Spinner size={14} color={colors.textDim} />
    <Text style={type.small}>{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  rows: { paddingTop: space(5) },
  more: { flexDirection: 'row', alignItems: 'center', gap: space(2), paddingVertical: space(4) },
});
