/*
 * Wraps the connect form in a page, for a new store or for the one named by the shop parameter. An
 * address that can't be normalized counts as none, and the page then offers a new connection.
 */
import { normalizeShopDomain } from '@ruvo/protocol/stores/shop-address';
import { goBack } from '#/design/headers/go-back';
import { verbatim } from '#/design/text/verbatim';
import { useParams } from '#/features/shared/useParams';
import { StorePage } from '#/features/stores/StorePage';
import { useReplace } from '#/features/stores/useReplace';
import { ConnectStore } from './ConnectStore';

export function ConnectScreen() {
  // A link may say anything: only a shop's address is shown as one.
  const shop = normalizeShopDomain(useParams<{ shop?: string }>().shop ?? '') ?? undefined;
  // Replaces this screen once connected, so going back doesn't return to the form.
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
