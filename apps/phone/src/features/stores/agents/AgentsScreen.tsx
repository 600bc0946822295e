/*
 * Puts the coding agents of the chosen store on a page, below the approvals that wait for the same
 * store. The agents are keyed by the store's id, so another store starts with fresh state and
 * never shows a half-finished connection or a token of the one before.
 */
import { storeLabel } from '@ruvo/client/stores/store-views';
import { verbatim } from '#/design/text/verbatim';
import { Loading } from '#/design/work-kit/Loading';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { StoreMissing } from '#/features/stores/StoreMissing';
import { StorePage } from '#/features/stores/StorePage';
import { useChosenStore } from '#/features/stores/useChosenStore';
import { CodingAgents } from './CodingAgents';

export function AgentsScreen() {
  // Three cases: a store, null when there is none to choose, and undefined while that is still
  // unknown. Only null may ask the user to connect one; undefined shows the loading rows.
  const store = useChosenStore();
  return (
    <StorePage title="Coding agents" lead={store ? verbatim(storeLabel(store)) : undefined}>
      {store ? (
        <>
          <PendingShopifyApprovals storeId={store.id} title="Waiting for your OK" />
          <CodingAgents key={store.id} storeId={store.id} />
        </>
      ) : null}
      {store === null ? <StoreMissing body="Coding agents connect to one store." /> : null}
      {store === undefined ? <Loading n={3} /> : null}
    </StorePage>
  );
}
