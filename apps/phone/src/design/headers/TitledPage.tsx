import type { Href } from 'expo-router';
import type { PropsWithChildren, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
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
  onRefresh?: () => Promise<unknown>;
  scroll?: RefObject<ScrollView | null>;
}

/** A screen that begins with its title, which moves into the header when the page moves up. */
export function TitledPage({ title, lead, fallback, onRefresh, scroll, children }: TitledPageProps) {
  const { scrolled, scrollProps } = useScrolled();
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader title={title} largeTitle scrolled={scrolled} fallback={fallback} />
      <FieldScroll
        ref={scroll}
        {...scrollProps}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        refreshControl={onRefresh ? <Refresh onRefresh={onRefresh} /> : undefined}
        contentContainerStyle={styles.page}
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
