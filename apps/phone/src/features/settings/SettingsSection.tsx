/*
 * Picks the settings section named by the route's section parameter and draws it inside a
 * boundary, after asking for fresh account data once on mount. A name that isn't in the map leads
 * back to the settings.
 */
import { Redirect } from 'expo-router';
import { type ComponentType, useEffect } from 'react';
import { useParams } from '#/features/shared/useParams';
import { refreshMe } from '#/state/lifecycle/account-loads';
import { AccountSection } from './account/AccountSection';
import { AppearanceSection } from './appearance/AppearanceSection';
import { ApprovalsSection } from './approvals/ApprovalsSection';
import { CredentialsSection } from './credentials/CredentialsSection';
import { DangerSection } from './danger/DangerSection';
import { DevicesSection } from './devices/DevicesSection';
import { NotificationsSection } from './notifications/NotificationsSection';
import { SectionBoundary } from './SectionBoundary';
import { UsageSection } from './usage/UsageSection';

/**
 * Keys are the last part of the path, as in /settings/usage. The title here serves the boundary's
 * failure page, since the section itself is drawn without props.
 */
const SECTIONS: ReadonlyMap<string, [title: string, Section: ComponentType]> = new Map([
  ['account', ['Account', AccountSection]],
  ['usage', ['Usage', UsageSection]],
  ['appearance', ['Appearance', AppearanceSection]],
  ['credentials', ['Saved credentials', CredentialsSection]],
  ['approvals', ['Approvals', ApprovalsSection]],
  ['notifications', ['Notifications', NotificationsSection]],
  ['devices', ['Devices', DevicesSection]],
  ['danger', ['Danger zone', DangerSection]],
]);

export function SettingsSection() {
  const { section } = useParams<{ section: string }>();
  const [title, Section] = SECTIONS.get(section) ?? [];
  // Another device may have chosen something else, and no event tells of that.
  useEffect(() => void refreshMe(), []);
  // An unknown name gives the empty array, so both parts are undefined. Below, the key gives
  // another section a new boundary; otherwise a failure in one would still hide the next.
  if (!title || !Section) return <Redirect href="/settings" />;
  return (
    <SectionBoundary key={section} title={title}>
      <Section />
    </SectionBoundary>
  );
}
