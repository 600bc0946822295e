import { healthView, sortStores, storeLabel } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { SHOPIFY_UNSUPPORTED } from '@ruvo/protocol/stores/store-words';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Chevron } from '#/design/icons/Chevron';
import { Stagger } from '#/design/motion/Stagger';
import { FailureBar } from '#/design/status/FailureBar';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { Chip } from '#/design/work-kit/Chip';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { PendingShopifyApprovals } from '#/features/stores/approvals/PendingShopifyApprovals';
import { ConnectStore } from '#/features/stores/connect/ConnectStore';
import { StorePage } from '#/features/stores/StorePage';
import { approvals, stores, useStores } from '#/features/stores/stores-state';
import { useReplace } from '#/features/stores/useReplace';
import { tr } from '#/i18n/lookup';
import { say } from '#/i18n/say';

const refresh = () => Promise.all([stores.reload(), approvals.reload()]);

/** All of the user's shops, and the way to connect one. */
export function StoreOps() {
  const known = useStores();
  const failure = stores.use((state) => state.failure);
  useEffect(() => void refresh(), []);
  return (
    <StorePage title="Store Ops" lead="Run your Shopify store from chat" onRefresh={refresh}>
      <PendingShopifyApprovals title="Waiting for your OK" />
      <FailureBar failure={failure ?? undefined} onRetry={() => void stores.reload()} />
      {known || failure ? null : <Loading n={2} label="Loading your stores…" />}
      {known?.length === 0 ? <NoStore /> : null}
      {known && known.length > 0 ? <Stores all={known} /> : null}
    </StorePage>
  );
}

function NoStore() {
  const replace = useReplace();
  return (
    <View>
      <EmptyState
        icon="storefront-outline"
        title="No store connected yet"
        body="Connect your Shopify store and ask Ruvo to handle products, orders, customers, discounts and more."
      />
      <ConnectStore onConnected={({ id }) => replace(`/shopify/${id}`)} />
      <SectionTitle>What Ruvo can't do</SectionTitle>
      <View style={styles.limits}>
        {SHOPIFY_UNSUPPORTED.map((limit) => (
          <Text key={limit} style={type.small}>
            {verbatim(`• ${tr(limit)}`)}
          </Text>
        ))}
      </View>
    </View>
  );
}

const Stores = ({ all }: { all: readonly ShopifyStore[] }) => (
  <View>
    <SectionTitle>Your stores</SectionTitle>
    <View style={styles.list}>
      {sortStores(all).map((store, index) => (
        <Stagger key={store.id} i={index}>
          <StoreCard store={store} />
        </Stagger>
      ))}
      <Button
        kind="secondary"
        size="md"
        icon="add"
        title="Connect another store"
        onPress={() => router.navigate('/shopify/connect')}
      />
      <Text style={styles.footnote}>
        Also works with your own Claude Code and Codex: open a store, then Coding agents.
      </Text>
    </View>
  </View>
);

function StoreCard({ store }: { store: ShopifyStore }) {
  const { id, shop, isDefault } = store;
  const { label, tone } = healthView(store, undefined, say);
  const spoken = `${storeLabel(store)}, ${shop}. ${tr(label)}.${isDefault ? ` ${tr('Default store.')}` : ''}`;
  return (
    <Card label={verbatim(spoken)} onPress={() => router.navigate(`/shopify/${id}`)} style={styles.store}>
      <CardHead
        icon="storefront-outline"
        title={verbatim(storeLabel(store))}
        subtitle={verbatim(shop)}
        lines={1}
        right={<Chevron />}
      />
      <View style={styles.chips}>
        <Chip label={label} tone={tone} />
        {isDefault ? <Chip label="Default" /> : null}
      </View>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    limits: { gap: space(1.5), paddingHorizontal: space(4) },
    list: { gap: space(3) },
    store: { gap: space(3) },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    footnote: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  }),
);
