import type { PropsWithChildren, ReactNode, RefObject } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { Refresh } from '#/design/status/Refresh';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import { useScrolled } from './useScrolled';

export interface ScrollPageProps extends PropsWithChildren {
  /** Hears whether the page has moved up under it. */
  header: (scrolled: boolean) => ReactNode;
  onRefresh?: () => Promise<unknown>;
  scroll?: RefObject<ScrollView | null>;
  /** Of its content. */
  style?: StyleProp<ViewStyle>;
}

/** What is looked at stays in its place when something above it comes or goes. Most browsers see to that themselves. */
const HOLD = { minIndexForVisible: 0 };

/** A screen whose content scrolls below its header. */
export function ScrollPage({ header, onRefresh, scroll, style, children }: ScrollPageProps) {
  const { scrolled, scrollProps } = useScrolled();
  return (
    <View style={{ flex: 1 }}>
      {header(scrolled)}
      <FieldScroll
        ref={scroll}
        {...scrollProps}
        keyboardDismissMode="on-drag"
        maintainVisibleContentPosition={HOLD}
        refreshControl={onRefresh ? <Refresh onRefresh={onRefresh} /> : undefined}
        contentContainerStyle={[styles.page, style]}
      >
        {children}
      </FieldScroll>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16) },
});
