import { launcherPrompt, storeLabel } from '@ruvo/client/stores/store-views';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { StoreMissing } from '#/features/stores/StoreMissing';
import { StorePage } from '#/features/stores/StorePage';
import { stores } from '#/features/stores/stores-state';
import { useChosenStore } from '#/features/stores/useChosenStore';
import { setFirstMessage } from '#/state/chats/first-message';
import { Launcher } from './Launcher';

export function LauncherScreen() {
  const store = useChosenStore();
  // What may be asked depends on the store's permissions.
  useEffect(() => void stores.reload(), []);
  const count = stores.use(({ rows }) => rows.size);
  const ask = (request: string) => {
    setFirstMessage({ text: launcherPrompt(request, store ?? null, count) });
    router.navigate('/session/new');
  };
  return (
    <StorePage title="What can I ask?" lead={store ? verbatim(storeLabel(store)) : undefined}>
      {store === null ? (
        <StoreMissing body="Once a store is connected, pick an idea here and Ruvo gets to work." />
      ) : (
        <>
          <PendingShopifyApprovals storeId={store?.id} />
          <Text style={type.small}>
            Tap an idea and Ruvo starts working on it in a new chat. Changes still ask for your OK according
            to your permission mode.
          </Text>
          <Launcher store={store ?? null} onPick={ask} />
        </>
      )}
    </StorePage>
  );
}
