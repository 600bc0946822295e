import { defaultStore } from '@ruvo/client/stores/store-views';
import { useLocalSearchParams } from 'expo-router';
import { useEffect } from 'react';
import { getShopify, refreshStores, useShopify } from './stores-state';

/** The store that the screen's address names, or the default one. Nothing while they are loading, null without any. */
export function useChosenStore() {
  const { storeId } = useLocalSearchParams<{ storeId?: string }>();
  const stores = useShopify((state) => state.stores);
  useEffect(() => {
    if (!getShopify().stores) void refreshStores();
  }, []);
  return stores ? (stores.find(({ id }) => id === storeId) ?? defaultStore(stores)) : undefined;
}
