import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { colors } from './theme';

export interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
}

/** Hand it to any list or scroller as its `refreshControl`: pulled down on a phone, a button in the browser. */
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
