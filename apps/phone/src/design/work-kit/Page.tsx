import type { Href } from 'expo-router';
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import type { Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Header } from './Header';
import { PAGE_GAP } from './page-gap';
import { Screen } from './Screen';

interface PageProps extends PropsWithChildren {
  title: Words;
  /** It lies on top of another page. */
  back?: boolean;
  /** Where its back button leads when nothing lies below. */
  fallback?: Href;
  /** Its content begins with the title. */
  largeTitle?: boolean;
  onRefresh?: () => Promise<unknown>;
  /** Stands at the end of the header. */
  right?: ReactNode;
}

/** What the pages of an organization and of its stores have in common. */
export function Page({
  title,
  back = true,
  fallback,
  largeTitle = true,
  onRefresh,
  right,
  children,
}: PageProps) {
  const { scrolled, scrollProps } = useScrolled();
  return (
    <Screen>
      <Header
        title={title}
        back={back}
        fallback={fallback}
        largeTitle={largeTitle}
        scrolled={scrolled}
        right={right}
      />
      <FieldScroll
        {...scrollProps}
        keyboardDismissMode="on-drag"
        refreshControl={onRefresh ? <Refresh onRefresh={onRefresh} /> : undefined}
        contentContainerStyle={styles.page}
      >
        {children}
      </FieldScroll>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16), gap: PAGE_GAP },
});
