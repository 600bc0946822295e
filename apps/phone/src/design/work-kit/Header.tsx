import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { TabHeader } from '#/design/headers/TabHeader';
import type { Words } from '#/design/text/verbatim';

interface HeaderProps {
  title: Words;
  /** The screen lies on top of another one. */
  back?: boolean;
  fallback?: Href;
  right?: ReactNode;
  scrolled?: boolean;
  /** The page begins with a `PageTitle` of the same text. */
  largeTitle?: boolean;
}

export function Header({
  title,
  back,
  fallback = '/work',
  right = null,
  scrolled = false,
  largeTitle = true,
}: HeaderProps) {
  if (!back) return <TabHeader title={title} right={right} scrolled={scrolled} largeTitle={largeTitle} />;
  const shown = scrolled || !largeTitle ? title : undefined;
  return <ScreenHeader title={shown} right={right} scrolled={scrolled} fallback={fallback} />;
}
