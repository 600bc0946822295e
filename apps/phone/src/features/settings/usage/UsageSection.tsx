import { SettingsPage } from '#/features/settings/SettingsPage';
import { AllowanceCard } from './AllowanceCard';
import { usePlanUsage } from './usePlanUsage';

export function UsageSection() {
  const { usage, reload } = usePlanUsage();
  return (
    <SettingsPage title="Usage" lead="Today's AI allowance and what counts toward it." onRefresh={reload}>
      <AllowanceCard usage={usage} onRetry={() => void reload()} />
    </SettingsPage>
  );
}
