import { isPendingApproval, visibleApprovals } from '@ruvo/client/stores/store-approvals';
import { StyleSheet, View } from 'react-native';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { textOf } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useShopify } from '#/features/stores/stores-state';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { ShopifyApprovalCard } from './ShopifyApprovalCard';

interface PendingShopifyApprovalsProps {
  /** Left out for those of all stores. */
  storeId?: string;
  title?: string;
}

/** The changes that wait for the user's OK, and for a moment those just decided. Nothing while there are none. */
export function PendingShopifyApprovals({ storeId, title }: PendingShopifyApprovalsProps) {
  const approvals = useShopify((state) => state.approvals);
  const listed = (now: number) =>
    visibleApprovals(approvals, now).filter((approval) => !storeId || approval.storeId === storeId);
  const now = useEachSecond(listed(clock.now()).length > 0, (time) => time - (time % 1000));
  const shown = listed(now);
  if (shown.length === 0) return null;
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
