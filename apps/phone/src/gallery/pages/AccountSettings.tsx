/*
 * Shows the settings about allowance, approvals, devices and a day's activity, filled with fixed
 * samples. Data takes two ways: the allowance card and the activity lists get their samples as
 * props, while the cards for computer, engines and devices get no props, so the page first writes
 * to the account store. That store is shared, and nothing here restores it when the page closes.
 * The handlers for retrying, clearing and disconnecting do nothing; just the limit is kept in
 * local state.
 */
import { DEFAULT_SETTINGS } from '@ruvo/protocol/account/settings';
import { useState } from 'react';
import { AccessList } from '#/features/settings/activity/AccessList';
import { AppList } from '#/features/settings/activity/AppList';
import { ApprovedList } from '#/features/settings/activity/ApprovedList';
import { FileList } from '#/features/settings/activity/FileList';
import type { Today } from '#/features/settings/activity/load-today';
import { LimitField } from '#/features/settings/approvals/LimitField';
import { ModeCard } from '#/features/settings/approvals/ModeCard';
import { CloudCard } from '#/features/settings/devices/CloudCard';
import { DeviceList } from '#/features/settings/devices/DeviceList';
import { EngineCards } from '#/features/settings/devices/EngineCards';
import { AllowanceCard } from '#/features/settings/usage/AllowanceCard';
import type { PlanUsage } from '#/features/settings/usage/allowance';
import { Specimen } from '#/gallery/Specimen';
import { setState } from '#/state/account/account-store';

/**
 * The numbers belong together: 8 left and 4.5 used make 12.5, and 4.5 / 12.5 is the fraction 0.36
 * of 'In money'.
 */
const display = { limit: 12.5, left: 8, used: 4.5, currency: 'CAD' };
/**
 * Date.UTC counts months from zero, so 2 is the third month. The result is in milliseconds and
 * doesn't depend on the device's time zone.
 */
const NOON = Date.UTC(2026, 2, 4, 12);

/**
 * Undefined and null are different states here. Object.entries also lists a key whose value is
 * undefined, so 'Loading' gets its specimen.
 */
const ALLOWANCES: Record<string, PlanUsage | null | undefined> = {
  Loading: undefined,
  'Not loaded': null,
  'In money': { scope: 'plan', fraction: 0.36, display },
  'Nearly used up': { scope: 'plan', fraction: 0.9 },
  'Used up': { scope: 'plan', fraction: 1, reached: true, display },
  'Paid by a company': { scope: 'org', fraction: null },
};

const DEVICES = [
  { id: 'phone', name: 'Robin’s phone', platform: 'android', current: true },
  {
    id: 'old',
    name: 'The old phone in the drawer beside the door',
    platform: 'ios',
    lastSeenAt: '2026-01-04',
  },
  { id: 'browser', name: 'Chrome at work', platform: 'browser', os: 'chrome' },
];

/**
 * The counts are written by hand and have to follow the approvals: approved, session and always
 * make 3, denied makes 1.
 */
const TODAY: Today = {
  since: NOON,
  apps: [
    { id: 'computer', label: 'Your computer', kind: 'computer', count: 16, verbs: ['Ran a command', 'Read'] },
    { id: 'conn:mail', label: 'Google', kind: 'service', count: 1, verbs: ['Read'], connectionId: 'google' },
    { id: 'cafe.example', label: 'cafe.example', kind: 'site', count: 2, verbs: ['Opened cafe.example'] },
  ],
  filesRead: [{ name: 'the-opening-hours-of-all-our-houses-in-spring.md', chats: 1 }],
  filesChanged: [{ name: 'hours.json', chats: 1 }],
  commands: 2,
  payments: 0,
  approvals: (['approved', 'session', 'always', 'denied'] as const).map((choice) => ({
    id: choice,
    ts: NOON,
    summary: 'rm -rf build && npm run build -- --release',
    choice,
  })),
  approvedCount: 3,
  deniedCount: 1,
  alwaysCount: 1,
  access: [
    { connectionId: 'google', name: 'Google', account: 'Harbour House, front desk', usedToday: true },
    { connectionId: 'trello', name: 'Trello', account: null, usedToday: false },
  ],
  chats: [],
  empty: false,
  lacksChats: false,
  lacksConnections: false,
};
/**
 * Its empty apps also keep the React keys apart, which are the lengths 3 and 0.
 */
const EMPTY: Today = { ...TODAY, apps: [], filesRead: [], filesChanged: [], approvals: [], access: [] };

const nothing = async () => {};

/** What people decide about their assistant, and what they see of it. */
export function AccountSettings() {
  const [limit, setLimit] = useState(100);
  // Runs in the first render, before the children render, so they find the samples at once; an
  // effect would come too late for that. React may call an initialiser twice in development, which
  // is harmless since it writes the same values.
  useState(() =>
    setState({
      settings: { ...DEFAULT_SETTINGS, codingDefaultEngine: 'codex' },
      instance: { status: 'running' },
      devices: DEVICES,
      engine: { engine: 'codex', connected: { claude_code: false, codex: true }, needsChoice: false },
    }),
  );
  return (
    <>
      {Object.entries(ALLOWANCES).map(([name, usage]) => (
        <Specimen key={name} title={name} bare>
          <AllowanceCard usage={usage} onRetry={nothing} />
        </Specimen>
      ))}
      <Specimen title="How much it asks" bare>
        <ModeCard mode="smart" />
      </Specimen>
      <Specimen title="A limit">
        <LimitField label="Per month" limit={limit} onSave={setLimit} />
      </Specimen>
      <Specimen title="Its computer and engines" bare>
        <CloudCard />
        <EngineCards />
      </Specimen>
      <Specimen title="Where an account is signed in" bare>
        <DeviceList />
      </Specimen>
      {[TODAY, EMPTY].map((today) => (
        <Specimen key={today.apps.length} title={today === EMPTY ? 'A quiet day' : 'A day'} bare>
          <AppList today={today} doing={null} onDisconnect={nothing} />
          <FileList today={today} />
          <ApprovedList today={today} doing={null} onClear={nothing} onAskAlways={nothing} />
          <AccessList today={today} doing={null} onDisconnect={nothing} />
        </Specimen>
      ))}
    </>
  );
}
