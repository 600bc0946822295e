/*
 * Lists the approvals of one store, or of all, and renders nothing when none is visible. Rows come
 * from the shared approvals state, are filtered by server time and by isInSight, and each goes to
 * its own card with the same now.
 */
import { isPendingApproval, visibleApprovals } from '@ruvo/client/stores/store-approvals';
import { StyleSheet, View } from 'react-native';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { textOf } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { isInSight } from '#/features/approvals/answers';
import { useServerNow } from '#/features/shared/useServerNow';
import { approvals } from '#/features/stores/stores-state';
import { trn } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { ShopifyApprovalCard } from './ShopifyApprovalCard';

interface PendingShopifyApprovalsProps {
  /** Left out for those of all stores. */
  storeId?: string;
  /**
   * Also names the group for screen readers. Without it, the name is the count of waiting
   * approvals.
   */
  title?: string;
}

const allOf = ({ rows }: ReturnType<typeof approvals.get>) => [...rows.values()];

/** The changes that wait for the user's OK, and for a moment those just decided. Nothing while there are none. */
export function PendingShopifyApprovals({ storeId, title }: PendingShopifyApprovalsProps) {
  const all = approvals.use(allOf);
  const listed = (time: number) =>
    visibleApprovals(all, time, isInSight).filter((approval) => !storeId || approval.storeId === storeId);
  // The list is worked out twice: first with the current server time, to learn whether a clock of
  // 1000 ms is needed at all, then with the ticking now, so that approvals expire on screen.
  const now = useServerNow(1000, listed(ostrel.serverTime.now()).length > 0);
  const shown = listed(now);
  if (shown.length === 0) return null;
  // Cards just decided are still shown but not counted. With three shown and one of them decided,
  // the label says two.
  const waiting = shown.filter((approval) => isPendingApproval(approval, now)).length;
  return (
    <View
      role="group"
      aria-label={
        title
          ? textOf(title)
          : trn(waiting, 'one:{n} Shopify approval waiting|other:{n} Shopify approvals waiting')
      }
    >
      {title ? <SectionTitle>{title}</SectionTitle> : null}
      <View style={styles.list}>
        {shown.map((approval) => (
          <ShopifyApprovalCard key={approval.id} approval={approval} now={now} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ list: { gap: space(3) } });
