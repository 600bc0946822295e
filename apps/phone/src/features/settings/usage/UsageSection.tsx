/*
 * Shows the usage page, where the page's refresh and the card's retry share one `reload`.
 */
import { TitledPage } from '#/design/headers/TitledPage';
import { AllowanceCard } from './AllowanceCard';
import { usePlanUsage } from './usePlanUsage';

export function UsageSection() {
  const { usage, reload } = usePlanUsage();
  return (
    <TitledPage title="Usage" lead="Today's AI allowance and what counts toward it." onRefresh={reload}>
      <AllowanceCard usage={usage} onRetry={() => void reload()} />
    </TitledPage>
  );
}
