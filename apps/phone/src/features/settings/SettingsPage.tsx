/*
 * Lays out a settings page: a header, then a scroller that holds the title, the optional lead and
 * the children. The same title goes to both the ScreenHeader and the PageTitle, and useScrolled
 * links the scroller to the header.
 */
import type { PropsWithChildren, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { PageTitle } from '#/design/headers/PageTitle';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import type { ScrollView } from '#/design/surfaces/scrolling';
import type { Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';

interface SettingsPageProps extends PropsWithChildren {
  title: Words;
  lead?: Words;
  /**
   * Without it the page has no pull to refresh. The promise is handed on to Refresh, so it should
   * settle when loading is over.
   */
  onRefresh?: () => Promise<unknown>;
  /**
   * For a parent that has to move the scroller itself; it ends up as the ref of the FieldScroll.
   */
  scroll?: RefObject<ScrollView | null>;
}

/** What all pages of the settings have in common. */
export function SettingsPage({ title, lead, onRefresh, scroll, children }: SettingsPageProps) {
  const { scrolled, scrollProps } = useScrolled();
  // With "handled", a tap on a button inside the page counts even while the keyboard is up, where
  // the default would spend that first tap on closing the keyboard.
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader title={title} largeTitle scrolled={scrolled} fallback="/settings" />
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
