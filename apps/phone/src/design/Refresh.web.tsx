import { cloneElement, type PropsWithChildren, type ReactElement, useState } from 'react';
import { View } from 'react-native';
import { Chip } from './Chip';

export interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
}

/** Pulling does nothing in a browser, so a button stands at the top of the list, where one would have pulled. */
export function Refresh({ onRefresh, children }: PropsWithChildren<RefreshProps>) {
  const [refreshing, setRefreshing] = useState(false);
  // The toolkit hands its scroller over as the only child; the button goes in with what scrolls.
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
