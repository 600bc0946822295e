import { router } from 'expo-router';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import { FailureBar } from '#/design/status/FailureBar';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { stores } from './stores-state';

interface StoreMissingProps {
  title?: string;
  body: string;
  /** Leads to the stores. */
  button?: Pick<ButtonProps, 'title' | 'kind'>;
}

/** Stands in for what needs a store, while there is none, or nobody could tell whether there is. */
export function StoreMissing({
  title = 'Connect a store first',
  body,
  button = { title: 'Connect a store' },
}: StoreMissingProps) {
  const failure = stores.use((state) => state.failure);
  if (failure) return <FailureBar failure={failure} onRetry={() => void stores.reload()} />;
  return (
    <EmptyState
      icon="storefront-outline"
      title={title}
      body={body}
      action={<Button size="md" {...button} onPress={() => router.replace('/shopify')} />}
    />
  );
}
