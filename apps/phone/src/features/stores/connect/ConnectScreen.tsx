import { useLocalSearchParams } from 'expo-router';
import { goBack } from '#/design/headers/go-back';
import { verbatim } from '#/design/text/verbatim';
import { StorePage } from '#/features/stores/StorePage';
import { useReplace } from '#/features/stores/useReplace';
import { ConnectStore } from './ConnectStore';

export function ConnectScreen() {
  const { shop } = useLocalSearchParams<{ shop?: string }>();
  const replace = useReplace();
  return (
    <StorePage title={shop ? 'Reconnect store' : 'Connect a store'} lead={shop ? verbatim(shop) : undefined}>
      <ConnectStore
        key={shop}
        shop={shop}
        onConnected={({ id }) => replace(`/shopify/${id}`)}
        onCancel={() => goBack('/shopify')}
      />
    </StorePage>
  );
}
