import { defaultStore } from '@ruvo/client/stores/store-views';
import { useState } from 'react';
import { useParams } from '#/features/shared/useParams';
import { stores, useStores } from './stores-state';

/**
 * The store that the screen's address names, or the default one, which then stays on this screen even when another becomes
 * the default. Nothing while they are loading, null without any, or when they couldn't be loaded.
 */
export function useChosenStore() {
  const { storeId } = useParams<{ storeId?: string }>();
  const [shownId, setShownId] = useState<string>();
  const known = useStores();
  const hasFailed = stores.use(({ failure }) => failure !== null);
  if (!known) return hasFailed ? null : undefined;
  const named = (wanted: string | undefined) => known.find(({ id }) => id === wanted);
  const store = named(storeId) ?? named(shownId) ?? defaultStore(known);
  if (store && store.id !== shownId) setShownId(store.id);
  return store;
}
