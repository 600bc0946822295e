/*
 * Lists the recorded changes of the chosen store page by page, each with its way to be restored.
 * HistoryScreen settles which store is meant; History loads the first page and draws the rows from
 * the shared list that useListedChanges reads. The loads themselves hand back only the cursor for
 * the next older page, which decides whether "Show older changes" is offered.
 */
import { storeLabel } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { Button } from '#/design/buttons/Button';
import { Stagger } from '#/design/motion/Stagger';
import { FailureBar } from '#/design/status/FailureBar';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { useRecord } from '#/features/shared/useRecord';
import { useServerNow } from '#/features/shared/useServerNow';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { StoreMissing } from '#/features/stores/StoreMissing';
import { StorePage } from '#/features/stores/StorePage';
import { loadChanges } from '#/features/stores/stores-state';
import { useChosenStore } from '#/features/stores/useChosenStore';
import { useDoing } from '#/state/useDoing';
import { ChangeRow } from './ChangeRow';
import { useListedChanges } from './useListedChanges';

const TITLE = 'What is Ruvo doing?';

export function HistoryScreen() {
  // Null means that there is no store to show, which gets a notice; an undefined answer is still
  // open and gets the placeholder.
  const store = useChosenStore();
  // The key starts afresh for another store, since a cursor from one history is no use in another.
  if (store) return <History key={store.id} store={store} />;
  return (
    <StorePage title={TITLE}>
      {store === null ? <StoreMissing body="What Ruvo changes in a store shows here." /> : <Loading n={3} />}
    </StorePage>
  );
}

/** Everything that was changed in a store, the newest first. */
function History({ store }: { store: ShopifyStore }) {
  const { id } = store;
  const now = useServerNow(30_000);
  const { changes, hold } = useListedChanges(id);
  // The cursor is wrapped in an object to tell two cases apart: data is null until something has
  // loaded, while an object with an empty next means loaded with nothing older. The empty state
  // relies on that difference.
  const { data, error, setData, reload } = useRecord(async () => ({ next: await loadChanges(id) }), {
    failed: "Couldn't load the history.",
  });
  // Kept apart from the first load, so a failure to get older changes shows beneath the button and
  // leaves the bar at the top alone.
  const older = useDoing<'older'>();
  // Asks for the page before the given cursor and then stores the new one. If the load throws,
  // setData is not reached, so the old cursor stays and the same button can try again.
  const loadOlder = (before: string) =>
    void older.run(
      'older',
      async () => setData({ next: await loadChanges(id, before) }),
      "Couldn't load more.",
    );

  return (
    <StorePage title={TITLE} lead={verbatim(storeLabel(store))} onRefresh={reload}>
      <PendingShopifyApprovals storeId={id} title="Waiting for your OK" />
      <Text style={type.small}>
        Every change Ruvo or your coding agents make is recorded. Restore puts a change back, after showing
        you what will happen.
      </Text>
      <FailureBar failure={error ?? undefined} onRetry={() => void reload()} />
      {changes.length === 0 && !data && !error ? <Loading n={3} /> : null}
      {changes.length === 0 && data ? (
        <EmptyState
          icon="time-outline"
          title="Nothing yet"
          body="When Ruvo changes your store, each change shows up here with who did it and a way to restore it."
        />
      ) : null}
      {changes.map((change, index) => (
        <Stagger key={change.id} i={index}>
          <ChangeRow change={change} now={now} onHold={(isHeld) => hold(change.id, isHeld)} />
        </Stagger>
      ))}
      {data?.next ? (
        <Button
          kind="ghost"
          size="md"
          title="Show older changes"
          busy={older.doing !== null}
          onPress={() => data.next && loadOlder(data.next)}
        />
      ) : null}
      <ErrorText>{older.error}</ErrorText>
    </StorePage>
  );
}
