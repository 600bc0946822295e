import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import type { Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Header } from '#/design/work-kit/Header';
import { Screen } from '#/design/work-kit/Screen';

interface WorkPageProps extends PropsWithChildren {
  title: Words;
  /** It lies on the organization's first page. */
  back?: boolean;
  /** Its content begins with the title. */
  largeTitle?: boolean;
  onRefresh?: () => Promise<unknown>;
  /** Stands at the end of the header. */
  right?: ReactNode;
}

/** What all pages of the organization have in common. */
export function WorkPage({
  title,
  back = true,
  largeTitle = true,
  onRefresh,
  right,
  children,
}: WorkPageProps) {
  const { scrolled, scrollProps } = useScrolled();
  return (
    <Screen>
      <Header title={title} back={back} largeTitle={largeTitle} scrolled={scrolled} right={right} />
      <FieldScroll
        {...scrollProps}
        keyboardShouldPersistTaps="handled"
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
  page: { paddingHorizontal: space(4), paddingBottom: space(16), gap: space(4) },
});
