import { router } from 'expo-router';
import { Button } from '#/design/buttons/Button';
import { EmptyState } from '#/design/work-kit/EmptyState';

/** Stands in for what needs a store, while there is none. */
export const StoreMissing = ({ body }: { body: string }) => (
  <EmptyState
    icon="storefront-outline"
    title="Connect a store first"
    body={body}
    action={<Button size="md" title="Connect a store" onPress={() => router.replace('/shopify')} />}
  />
);
