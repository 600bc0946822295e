import { Redirect, useLocalSearchParams } from 'expo-router';
import type { ComponentType } from 'react';
import { AccountSection } from './account/AccountSection';
import { AppearanceSection } from './appearance/AppearanceSection';
import { ApprovalsSection } from './approvals/ApprovalsSection';
import { CredentialsSection } from './credentials/CredentialsSection';
import { DangerSection } from './danger/DangerSection';
import { DevicesSection } from './devices/DevicesSection';
import { NotificationsSection } from './notifications/NotificationsSection';
import { UsageSection } from './usage/UsageSection';

const SECTIONS: ReadonlyMap<string, ComponentType> = new Map([
  ['account', AccountSection],
  ['usage', UsageSection],
  ['appearance', AppearanceSection],
  ['credentials', CredentialsSection],
  ['approvals', ApprovalsSection],
  ['notifications', NotificationsSection],
  ['devices', DevicesSection],
  ['danger', DangerSection],
]);

export function SettingsSection() {
  const { section } = useLocalSearchParams<{ section: string }>();
  const Section = SECTIONS.get(section);
  return Section ? <Section /> : <Redirect href="/settings" />;
}
