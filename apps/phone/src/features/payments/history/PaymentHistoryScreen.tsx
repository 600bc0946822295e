import { type HistoryFilter, historyFilter, splitHistory } from '@ruvo/client/payments/payment-lists';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { PageTitle } from '#/design/headers/PageTitle';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { FailureBar } from '#/design/status/FailureBar';
import { Refresh } from '#/design/status/Refresh';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { FlatList } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useLastExpiry } from '#/features/payments/expiry';
import { localWords } from '#/features/payments/local-words';
import { useOlder } from '#/features/shared/useOlder';
import { useStore } from '#/state/account/account-store';
import { loadOlderPayments, PAYMENTS_MAX, refreshPayments } from '#/state/lifecycle/account-loads';
import { HistoryItem } from './HistoryItem';
import { WaitingItem } from './WaitingItem';

/** Everything that the assistant has paid for, after what it still wants to. */
export function PaymentHistoryScreen() {
  const payments = useStore((state) => state.payments);
  const [filter, setFilter] = useState<HistoryFilter>('all');
  const { scrolled, scrollProps } = useScrolled();
  const asOf = useLastExpiry(payments);
  const isAsked = useAsked(asOf);
  const { waiting, past } = useMemo(() => splitHistory(payments, asOf), [payments, asOf]);
  const shown = useMemo(
    () => past.filter((payment) => historyFilter(payment, filter, asOf)),
    [past, filter, asOf],
  );
  // The first load brings all, unless there are very many.
  const mayHaveMore = payments.length >= PAYMENTS_MAX;
  const older = useOlder('payments', loadOlderPayments);
  return (
    <View style={styles.screen}>
      <ScreenHeader title="Payment history" largeTitle scrolled={scrolled} fallback="/" />
      <FlatList
        {...scrollProps}
        data={shown}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => <HistoryItem p={item} index={index} />}
        ItemSeparatorComponent={Rule}
        refreshControl={<Refresh onRefresh={refreshPayments} />}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <>
            <PageTitle title="Payment history" lead="Everything Ruvo paid for, with receipts and refunds." />
            <Waiting payments={waiting} />
            {past.length > 0 ? <Filter value={filter} onChange={setFilter} /> : null}
          </>
        }
        onEndReached={mayHaveMore ? older.onEnd : undefined}
        ListFooterComponent={
          !mayHaveMore ? null : older.isLoading ? (
            <Text style={styles.end}>Loading…</Text>
          ) : older.failure ? (
            <FailureBar failure={older.failure} onRetry={older.retry} />
          ) : older.hasAll ? (
            <Text style={styles.end}>These are your latest payments.</Text>
          ) : null
        }
        ListEmptyComponent={
          <Nothing isFiltered={past.length > 0} isWaiting={waiting.length > 0} isAsked={isAsked} />
        }
      />
    </View>
  );
}

/** Loads the payments, and again when one has run out of time: its record tells so then. */
function useAsked(asOf: number): boolean {
  const [isAsked, setAsked] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each expiry is a reason to ask.
  useEffect(() => {
    void refreshPayments().then(() => setAsked(true));
  }, [asOf]);
  return isAsked;
}

const Waiting = ({ payments }: { payments: readonly Payment[] }) =>
  payments.length > 0 ? (
    <>
      <SectionTitle>{verbatim(localWords('waiting.title'))}</SectionTitle>
      <Text style={styles.note}>{verbatim(localWords('waiting.description'))}</Text>
      <View style={styles.waiting}>
        {payments.map((payment) => (
          <WaitingItem key={payment.id} p={payment} />
        ))}
      </View>
    </>
  ) : null;

interface FilterProps {
  value: HistoryFilter;
  onChange: (value: HistoryFilter) => void;
}

const Filter = ({ value, onChange }: FilterProps) => (
  <View style={styles.filter}>
    <Segmented
      label={verbatim(localWords('filter.label'))}
      value={value}
      options={(['all', 'paid', 'unpaid'] as const).map((option) => ({
        value: option,
        label: verbatim(localWords(`filter.${option}`)),
      }))}
      onChange={onChange}
    />
  </View>
);

interface NothingProps {
  isFiltered: boolean;
  isWaiting: boolean;
  isAsked: boolean;
}

function Nothing({ isFiltered, isWaiting, isAsked }: NothingProps) {
  const failure = useStore(({ failures }) => failures.payments);
  if (isFiltered) return <Empty icon="filter-outline" title={verbatim(localWords('emptyFiltered'))} />;
  if (isWaiting) return null;
  if (!isAsked) return <SkeletonRows />;
  if (failure) {
    return (
      <NotLoaded
        title="Your payments couldn't be loaded"
        body={failure}
        onRetry={() => void refreshPayments()}
      />
    );
  }
  return (
    <Empty
      icon="receipt-outline"
      title="No payments yet"
      body="When Ruvo pays for something you approve, it shows up here with its receipt."
    />
  );
}

const Rule = () => <View style={styles.rule} />;

const styles = themed(() =>
  StyleSheet.create({
    screen: { flex: 1 },
    list: { paddingHorizontal: space(4), paddingBottom: space(16) },
    note: { ...type.small, paddingHorizontal: space(4), marginBottom: space(3) },
    waiting: { gap: space(3) },
    filter: { marginTop: space(6), marginBottom: space(2) },
    end: { ...type.small, textAlign: 'center', paddingVertical: space(4) },
    rule: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  }),
);
