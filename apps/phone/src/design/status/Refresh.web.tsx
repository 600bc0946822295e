import { cloneElement, type PropsWithChildren, type ReactElement, useState } from 'react';
import { View } from 'react-native';
import { Chip } from '#/design/buttons/Chip';
import { BesideTitle } from '#/design/headers/beside-title';

interface RefreshProps {
  /** Settles when the news is in. */
  onRefresh: () => Promise<unknown>;
  covered?: number;
}

/** Pulling does nothing in a browser, so a button stands beside the list's title, or above a list without one. */
export function Refresh({ onRefresh, children }: PropsWithChildren<RefreshProps>) {
  const [refreshing, setRefreshing] = useState(false);
  const [besideTitle, setBesideTitle] = useState(false);
  // React Native's browser version passes the whole scroll view as the only child. The button joins what it scrolls.
  const scroller = children as ReactElement<PropsWithChildren>;
  const button = (
    <Chip
      label={besideTitle ? undefined : 'Refresh'}
      accessibilityLabel="Refresh"
      icon="refresh"
      busy={refreshing}
      onPress={() => {
        if (refreshing) return;
        setRefreshing(true);
        onRefresh().finally(() => setRefreshing(false));
      }}
    />
  );
  return (
    // Beside a title its icon, not its frame, ends where the page's text does.
    <BesideTitle value={{ button: <View style={{ marginEnd: -8 }}>{button}</View>, onTaken: setBesideTitle }}>
      {cloneElement(
        scroller,
        {},
        besideTitle ? null : <View style={{ alignItems: 'center', paddingVertical: 6 }}>{button}</View>,
        scroller.props.children,
      )}
    </BesideTitle>
  );
}
