// Paired computers as the software on them reports them, and where the assistant runs.

import type { Computer } from '@ruvo/client/computers/computer';
import type { RunnerPlacement } from '@ruvo/client/computers/runner-placement';
import type { App } from './app';
import { addDevice } from './devices';
import { ownState } from './own-state';
import type { Account, Device } from './world';

/** What a computer says of itself. The rest is what the account knows of the device. */
type Report = Omit<Computer, 'id' | 'name' | 'os' | 'last_seen'>;
export type News = Partial<Report>;

/** A Mac on which everything is set up. */
export const MAC = {
  os: 'macos',
  version: '0.4.1',
  app_version: '2.3.0',
  computer_status: {
    installed: true,
    stopped: false,
    ready: true,
    permissions: { accessibility: true, screen_recording: true },
    apps: 3,
    approval: true,
  },
};

export const reportOf = ownState(
  (_computer: Device): Report => ({ online: true, caps: ['terminal'], computer: true }),
);

export const computersOf = (account: Account) =>
  account.devices.filter(({ platform, revokedAt }) => platform === 'node' && !revokedAt);

/** A computer comes online, for the first time or again, or has something else to say of itself. */
export function connectComputer(account: Account, name: string, { os, ...news }: News & { os?: string }) {
  const known = computersOf(account).find((computer) => computer.name === name);
  const computer = known ?? addDevice(account, { name, platform: 'node', os });
  hearFrom(account, computer, news);
  return computer;
}

export function hearFrom(account: Account, computer: Device, news: News) {
  const { online } = Object.assign(reportOf(computer), news);
  computer.lastSeenAt = new Date().toISOString();
  account.announce('device.presence', { deviceId: computer.id, online, at: computer.lastSeenAt });
}

export function computers(app: App) {
  app.get('/u/ostrel-cloud/nodes', (c) => c.json({ nodes: computersOf(c.var.account).map(nodeRow) }));
  app.get('/v1/runner/placement', (c) => c.json(placementOf(computersOf(c.var.account))));
}

const nodeRow = (computer: Device): Computer => ({
  id: computer.id,
  name: computer.name,
  os: computer.os ?? '',
  last_seen: computer.lastSeenAt,
  ...reportOf(computer),
});

/** The assistant runs on the first computer that is on and has the desktop app. */
function placementOf(all: Device[]): RunnerPlacement {
  const devices = all.map((computer) => {
    const { online, app_version } = reportOf(computer);
    const reason = online ? (app_version ? null : 'no_pack') : 'offline';
    return { id: computer.id, role: reason ? 'ineligible' : 'candidate', reason };
  });
  const runner = all.find(({ id }) => devices.some((one) => one.id === id && !one.reason));
  return runner
    ? { primary: { kind: 'node', name: runner.name }, reason: 'best', devices }
    : { primary: { kind: 'cloud', name: 'Cloud' }, reason: 'no_eligible', devices };
}
