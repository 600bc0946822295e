/*
 * Shows a list that can be pulled to refresh, where each pull adds a row at the top after a short
 * wait.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Refresh } from '#/design/status/Refresh';
import { FlatList } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export function Refreshing() {
  const [rows, setRows] = useState(['Calendar', 'Mail', 'Music', 'Travel']);
  // Returns a promise that lasts as long as the wait, so the refresh control can tell when loading
  // is over.
  const load = async () => {
    await pause(800);
    // Four rows give "News 1", five give "News 2". The growing number keeps the names unique,
    // which they must be as keys of the list.
    setRows((known) => [`News ${known.length - 3}`, ...known]);
  };
  return (
    <FlatList
      data={rows}
      keyExtractor={(name) => name}
      refreshControl={<Refresh onRefresh={load} />}
      contentContainerStyle={{ padding: space(4), gap: space(2) }}
      renderItem={({ item }) => (
        <View style={{ padding: space(4), borderRadius: radius.lg, backgroundColor: colors.surface }}>
          <Text style={type.body}>{verbatim(item)}</Text>
        </View>
      )}
    />
  );
}
