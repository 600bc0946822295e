import { storeLabel } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Stagger } from '#/design/motion/Stagger';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { FailureBar } from '#/design/status/FailureBar';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { StoreMissing } from '#/features/stores/StoreMissing';
import { StorePage } from '#/features/stores/StorePage';
import { refreshChanges, useShopify } from '#/features/stores/stores-state';
import { useChosenStore } from '#/features/stores/useChosenStore';
import { failureText } from '#/state/connection/friendly';
import { useDoing } from '#/state/useDoing';
import { ChangeRow } from './ChangeRow';

const TITLE = 'What is Ruvo doing?';

export function HistoryScreen() {
  const store = useChosenStore();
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
  const now = useEachSecond(true, (time) => time - (time % 30_000));
  const changes = useShopify((state) => state.changes).filter(({ storeId }) => storeId === id);
  /** Of the next older page. Undefined until the first one has come. */
  const [cursor, setCursor] = useState<string | null>();
  const [failure, setFailure] = useState<string>();
  const older = useDoing<'older'>();

  async function load() {
    setFailure(undefined);
    await refreshChanges(id).then(setCursor, (error) =>
      setFailure(failureText(error, "Couldn't load the history.")),
    );
  }
  const opened = useEffectEvent(load);
  useEffect(() => void opened(), []);
  const loadOlder = (before: string) =>
    void older.run('older', async () => setCursor(await refreshChanges(id, before)), "Couldn't load more.");

  return (
    <StorePage title={TITLE} lead={verbatim(storeLabel(store))} onRefresh={load}>
      <PendingShopifyApprovals storeId={id} title="Waiting for your OK" />
      <Text style={type.small}>
        Every change Ruvo or your coding agents make is recorded. Restore puts a change back, after showing
        you what will happen.
      </Text>
      <FailureBar failure={failure} onRetry={() => void load()} />
      {changes.length === 0 && cursor === undefined && !failure ? <Loading n={3} /> : null}
      {changes.length === 0 && cursor !== undefined ? (
        <EmptyState
          icon="time-outline"
          title="Nothing yet"
          body="When Ruvo changes your store, each change shows up here with who did it and a way to restore it."
        />
      ) : null}
      {changes.map((change, index) => (
        <Stagger key={change.id} i={index}>
          <ChangeRow change={change} now={now} />
        </Stagger>
      ))}
      {cursor ? (
        <Button
          kind="ghost"
          size="md"
          title="Show older changes"
          busy={older.doing !== null}
          onPress={() => loadOlder(cursor)}
        />
      ) : null}
      <ErrorText>{older.error}</ErrorText>
    </StorePage>
  );
}
