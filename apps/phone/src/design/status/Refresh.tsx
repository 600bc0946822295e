import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { colors } from '#/design/theme';

export interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
}

/** For the `refreshControl` of a list or scroll view: pulled down on a phone, a button in a browser. */
export function Refresh({ onRefresh, ...fromScroller }: RefreshProps) {
  const [refreshing, setRefreshing] = useState(false);
  return (
    <RefreshControl
      {...fromScroller}
      refreshing={refreshing}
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
