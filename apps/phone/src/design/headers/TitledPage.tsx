import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import type { Words } from '#/design/text/verbatim';
import { PageTitle } from './PageTitle';
import { ScreenHeader } from './ScreenHeader';
import { ScrollPage, type ScrollPageProps } from './ScrollPage';

interface TitledPageProps extends Omit<ScrollPageProps, 'header'> {
  title: Words;
  lead?: Words;
  /** Where its back button leads when nothing lies below. */
  fallback?: Href;
  /** Stands at the end of the header. */
  right?: ReactNode;
}

/** A page that begins with its title, which moves into the header when the page moves up. */
export const TitledPage = ({ title, lead, fallback, right, children, ...page }: TitledPageProps) => (
  <ScrollPage
    {...page}
    header={(scrolled) => (
      <ScreenHeader title={title} largeTitle scrolled={scrolled} fallback={fallback} right={right} />
    )}
  >
    <PageTitle title={title} lead={lead} />
    {children}
  </ScrollPage>
);
