import { cloneElement, type PropsWithChildren, type ReactElement, useState } from 'react';
import { View } from 'react-native';
import { Chip } from '#/design/buttons/Chip';

export interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
}

/** Pulling does nothing in a browser, so the list begins with a button. */
export function Refresh({ onRefresh, children }: PropsWithChildren<RefreshProps>) {
  const [refreshing, setRefreshing] = useState(false);
  // React Native's browser version passes the whole scroll view as the only child. The button joins what it scrolls.
  const scroller = children as ReactElement<PropsWithChildren>;
  const button = (
    <View style={{ alignItems: 'center', paddingVertical: 6 }}>
      <Chip
        label="Refresh"
        icon="refresh"
        busy={refreshing}
        onPress={() => {
          if (refreshing) return;
          setRefreshing(true);
          onRefresh().finally(() => setRefreshing(false));
        }}
      />
    </View>
  );
  return cloneElement(scroller, {}, button, scroller.props.children);
}
