/*
 * Shows one store's page, picked by the id in the route, and brings together its approvals,
 * health, change mode, latest changes, coding agents and management. StoreDetail finds the row in
 * the shared store list and decides between the page, a placeholder and a notice that the store is
 * missing. The inner Store then loads changes and agents for that id, but draws them from shared
 * lists, so what those already hold can show before the load ends.
 */
import { agentKindSummary } from '@ruvo/client/stores/store-agents';
import { storeLabel } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FailureBar } from '#/design/status/FailureBar';
import { breakable } from '#/design/text/breakable';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { LinkCard } from '#/design/work-kit/LinkCard';
import { Loading } from '#/design/work-kit/Loading';
import { Section } from '#/design/work-kit/Section';
import { useParams } from '#/features/shared/useParams';
import { useRecord } from '#/features/shared/useRecord';
import { useServerNow } from '#/features/shared/useServerNow';
import { ModeCard } from '#/features/stores/approvals/ModeCard';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { ChangeRow } from '#/features/stores/history/ChangeRow';
import { useListedChanges } from '#/features/stores/history/useListedChanges';
import { StoreMissing } from '#/features/stores/StoreMissing';
import { StorePage } from '#/features/stores/StorePage';
import { loadAgents, loadChanges, stores, useAgents } from '#/features/stores/stores-state';
import { tr, trf } from '#/i18n/lookup';
import { HealthCard } from './HealthCard';
import { ManageCard } from './ManageCard';

/**
 * The page shows just a short extract; the full list is behind the "All activity and restore"
 * link.
 */
const SHOWN_CHANGES = 3;

export function StoreDetail() {
  const { id } = useParams<{ id: string }>();
  const store = stores.useRow(id);
  // A failed load ends the waiting as well; otherwise the placeholder would stay for as long as no
  // list could be fetched. It matters only while no row is found, since a known store is drawn
  // straight away.
  const isKnown = stores.use(({ isLoaded, failure }) => isLoaded || failure !== null);
  // Reloads once per mount, even if the row is already there, so that a store opened from an older
  // list gets refreshed.
  useEffect(() => void stores.reload(), []);
  // The key makes a new Store for each id. Without it, the loaded flag, the error and any held
  // change of one store would carry over to the next.
  if (store) return <Store key={id} store={store} />;
  return (
    <StorePage title="Store">
      {isKnown ? (
        <StoreMissing
          title="This store isn't connected"
          body="It may have been disconnected. Go back to see your stores."
          button={{ title: 'All stores', kind: 'secondary' }}
        />
      ) : (
        <Loading n={3} />
      )}
    </StorePage>
  );
}

/** One shop: whether it is well, what was done in it, and how freely Ruvo may change it. */
function Store({ store }: { store: ShopifyStore }) {
  const { id, shop, installKind } = store;
  const now = useServerNow(30_000);
  // Both loads count as one: if either fails, the whole record has failed, and a retry asks for
  // both again. The result is used only to tell that loading is over.
  const { data, error, reload } = useRecord(() => Promise.all([loadChanges(id), loadAgents(id)]));
  const isLoaded = data !== null;
  // A row whose restore has begun is held through hold, so that newer changes do not push it out
  // of this short list while somebody is busy with it.
  const { changes: latest, hold } = useListedChanges(id, SHOWN_CHANGES);
  // This is empty both before the load and when no agent is connected. The link therefore leaves
  // its subtitle out until isLoaded is true or a connected kind turns up, and does not claim too
  // early that there is none.
  const connected = agentKindSummary(useAgents(id), id).filter((kind) => kind.connected);
  return (
    <StorePage
      title={verbatim(storeLabel(store))}
      lead={verbatim(breakable(shop))}
      onRefresh={() => Promise.all([stores.reload(), reload()])}
    >
      <PendingShopifyApprovals storeId={id} title="Waiting for your OK" />
      <Button
        title="Ask Ruvo about this store"
        onPress={() => router.navigate({ pathname: '/shopify/launcher', params: { storeId: id } })}
      />
      <Section title="Connection">
        <HealthCard
          store={store}
          onReconnect={() => router.navigate({ pathname: '/shopify/connect', params: { shop } })}
        />
      </Section>
      <Section title="When Ruvo changes your store">
        <ModeCard store={store} />
      </Section>
      <Section title="What is Ruvo doing?">
        <View style={styles.list}>
          {latest.map((change) => (
            <ChangeRow
              key={change.id}
              change={change}
              now={now}
              onHold={(isHeld) => hold(change.id, isHeld)}
            />
          ))}
          <FailureBar failure={error ?? undefined} onRetry={() => void reload()} />
          {latest.length === 0 && !isLoaded && !error ? <Loading n={1} /> : null}
          {latest.length === 0 && isLoaded ? (
            <Card>
              <Text style={type.small}>
                No changes yet. Everything Ruvo or your coding agents change is recorded here, and most
                changes can be restored.
              </Text>
            </Card>
          ) : null}
          <LinkCard
            icon="time-outline"
            title="All activity and restore"
            subtitle={latest.length === 0 ? 'History of changes' : undefined}
            onPress={() => router.navigate({ pathname: '/shopify/history', params: { storeId: id } })}
          />
        </View>
      </Section>
      <Section title="Coding agents">
        <LinkCard
          icon="terminal-outline"
          title="Claude Code and Codex"
          subtitle={isLoaded || connected.length > 0 ? connectedText(connected) : undefined}
          onPress={() => router.navigate({ pathname: '/shopify/agents', params: { storeId: id } })}
        />
      </Section>
      <Section title="Manage">
        <ManageCard store={store} />
        <Text aria-hidden style={styles.kind}>
          {installKind === 'oauth' ? 'Connected with Shopify sign-in' : 'Connected with a custom app token'}
        </Text>
      </Section>
    </StorePage>
  );
}

/**
 * Only the first two entries matter: none gives the fixed sentence, one gives its own label, and
 * two or more give the joint name. A single entry labelled "Codex" becomes "Codex connected".
 */
function connectedText([first, second]: readonly { label: string }[]): Words {
  if (!first) return 'No coding agent connected';
  return verbatim(trf('{agents} connected', { agents: second ? tr('Claude Code and Codex') : first.label }));
}

const styles = themed(() =>
  StyleSheet.create({
    list: { gap: space(3) },
    kind: { ...type.caption, color: colors.textFaint, textAlign: 'center', marginTop: space(3) },
  }),
);
