/*
 * Frames a store page: the title goes both to the page and to the heading inside it, the lead to
 * the heading alone, and `/connections` is the fallback of every such page.
 */
import type { PropsWithChildren } from 'react';
import { PageTitle } from '#/design/headers/PageTitle';
import type { Words } from '#/design/text/verbatim';
import { Page } from '#/design/work-kit/Page';

interface StorePageProps extends PropsWithChildren {
  title: Words;
  lead?: Words;
  onRefresh?: () => Promise<unknown>;
}

/** What all pages about stores have in common. */
export const StorePage = ({ title, lead, onRefresh, children }: StorePageProps) => (
  <Page title={title} fallback="/connections" onRefresh={onRefresh}>
    <PageTitle title={title} lead={lead} />
    {children}
  </Page>
);
