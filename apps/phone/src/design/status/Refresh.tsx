import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { colors } from '#/design/theme';

interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
  /** What covers the top of the list, in points. */
  covered?: number;
}

/** For the `refreshControl` of a list or scroll view: pulled down on a phone, a button in a browser. */
export function Refresh({ onRefresh, covered = 0, ...fromScroller }: RefreshProps) {
  const [refreshing, setRefreshing] = useState(false);
  return (
    <RefreshControl
      {...fromScroller}
      refreshing={refreshing}
      progressViewOffset={covered}
      tintColor={colors.textDim}
      colors={[colors.accent]}
      progressBackgroundColor={colors.float}
      onRefresh={() => {
        setRefreshing(true);
        onRefresh().finally(() => setRefreshing(false));
      }}
    />
  );
}
