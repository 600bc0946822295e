import type { Href } from 'expo-router';
import type { PropsWithChildren, ReactNode, RefObject } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { Refresh } from '#/design/status/Refresh';
import type { ScrollView } from '#/design/surfaces/scrolling';
import type { Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { PageTitle } from './PageTitle';
import { ScreenHeader } from './ScreenHeader';
import { useScrolled } from './useScrolled';

interface TitledPageProps extends PropsWithChildren {
  title: Words;
  lead?: Words;
  /** Where its back button leads when nothing lies below. */
  fallback?: Href;
  /** Stands at the end of the header. */
  right?: ReactNode;
  onRefresh?: () => Promise<unknown>;
  scroll?: RefObject<ScrollView | null>;
  /** Of its content. */
  style?: StyleProp<ViewStyle>;
}

/** A screen that begins with its title, which moves into the header when the page moves up. */
export function TitledPage(props: TitledPageProps) {
  const { title, lead, fallback, right, onRefresh, scroll, style, children } = props;
  const { scrolled, scrollProps } = useScrolled();
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader title={title} largeTitle scrolled={scrolled} fallback={fallback} right={right} />
      <FieldScroll
        ref={scroll}
        {...scrollProps}
        keyboardDismissMode="on-drag"
        refreshControl={onRefresh ? <Refresh onRefresh={onRefresh} /> : undefined}
        contentContainerStyle={[styles.page, style]}
      >
        <PageTitle title={title} lead={lead} />
        {children}
      </FieldScroll>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16) },
});
