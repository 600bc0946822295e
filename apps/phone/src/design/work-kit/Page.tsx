import type { Href } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { ScrollPage } from '#/design/headers/ScrollPage';
import type { Words } from '#/design/text/verbatim';
import { Header } from './Header';
import { PAGE_GAP } from './page-gap';

interface PageProps extends PropsWithChildren {
  title: Words;
  /** It lies on top of another page. */
  back?: boolean;
  /** Where its back button leads when nothing lies below. */
  fallback?: Href;
  /** Its content begins with the title. */
  largeTitle?: boolean;
  onRefresh?: () => Promise<unknown>;
}

/** What the pages of an organization and of its stores have in common. */
export const Page = ({ title, back = true, fallback, largeTitle, ...page }: PageProps) => (
  <ScrollPage
    {...page}
    header={(scrolled) => (
      <Header title={title} back={back} fallback={fallback} largeTitle={largeTitle} scrolled={scrolled} />
    )}
    style={{ gap: PAGE_GAP }}
  />
);
