// What the assistant can do on a computer right now, and what stands in its way.

import { fill } from '@ruvo/protocol/values/fill';
import type { Computer, ComputerStatus } from './computer';
import { isMac, platformName, platformOf, systemName } from './platform';

/** From this version on, a computer's software brings the desktop app along. */
export const FIRST_SELF_UPDATING_NODE = '0.3.0';

/**
 * Anchored at the start but not at the end, so "v0.2.9-beta" reads as 0, 2, 9, while "0.3" and
 * "dev" don't match.
 */
const VERSION = /^v?(\d+)\.(\d+)\.(\d+)/;

/** Null when one of them is no version. */
export function versionBefore(a: string, b: string): boolean | null {
  const [first, second] = [VERSION.exec(a.trim()), VERSION.exec(b.trim())];
  if (!first || !second) return null;
  // The first part that differs decides, from major to patch. For 0.10.0 and 0.9.1 that is part 2,
  // and 10 < 9 is false. Equal versions leave `differs` undefined, which gives false.
  const differs = [1, 2, 3].find((part) => Number(first[part]) !== Number(second[part]));
  return differs !== undefined && Number(first[differs]) < Number(second[differs]);
}

/**
 * Compares with `=== true` because a missing or unreadable version gives null, and such a computer
 * must not count as outdated. An `app_version` of any kind also rules it out.
 */
export const desktopAppOutdated = (computer: Computer) =>
  computer.computer !== false &&
  !computer.app_version &&
  platformOf(computer) !== 'other' &&
  versionBefore(computer.version ?? '', FIRST_SELF_UPDATING_NODE) === true;

/**
 * The computer's own flag goes first, then what its status says, then a guess by platform. `??`
 * lets an explicit false stand, so a Mac can say no and a Windows PC can say yes. The guess
 * refuses Linux and Windows alone; "other" passes.
 */
export function supportsScreenControl(computer: Computer): boolean {
  const platform = platformOf(computer);
  return (
    computer.computer_control_supported ??
    computer.computer_status?.supported ??
    (platform !== 'linux' && platform !== 'windows')
  );
}

/** What the computer's system still has to grant. */
export const missingPermissions = ({ permissions }: ComputerStatus) => [
  ...(permissions?.accessibility === false ? ['Accessibility'] : []),
  ...(permissions?.screen_recording === false ? ['Screen Recording'] : []),
];

type ControlCode =
  'offline' | 'files_only' | 'online' | 'stopped' | 'not_set_up' | 'needs_permission' | 'ready' | 'no_apps';

export type ControlTone = 'idle' | 'bad' | 'warn' | 'ok';

/**
 * Typed as a full record, so a new code doesn't compile until it has a tone and a label here.
 */
const STATES: Record<ControlCode, { tone: ControlTone; label: string }> = {
  offline: { tone: 'idle', label: 'Offline' },
  files_only: { tone: 'idle', label: 'Files and commands' },
  online: { tone: 'idle', label: 'Online' },
  stopped: { tone: 'bad', label: 'Stopped' },
  not_set_up: { tone: 'warn', label: 'Not set up' },
  needs_permission: { tone: 'warn', label: 'Needs permission' },
  ready: { tone: 'ok', label: 'Ready' },
  no_apps: { tone: 'warn', label: 'No apps allowed' },
};

/** The sentence for each state, to be translated and filled in with `vars`. */
export const CONTROL_DETAILS = {
  offline: '{name} is asleep or not connected. Wake it or open the Ruvo AI app on it.',
  files_only: 'This {platform} can run files and commands; screen control is not available on {system} yet.',
  files_only_app: 'This Mac can run files and commands. Screen control needs the Ruvo AI app.',
  online: '{name} is connected. Update the Ruvo AI app on it to control it from here.',
  stopped: 'Control is stopped. Turn it back on in the Ruvo AI app on the Mac.',
  not_set_up: 'Open the Ruvo AI app on the Mac and finish setting up Computer control.',
  needs_permission: 'macOS still needs: {missing}. Open Ruvo AI > Computer on the Mac.',
  ready_asks: 'Ruvo asks before each action. You can approve from this phone.',
  ready_auto: 'Approvals are off on this Mac: Ruvo acts without asking.',
  no_apps: 'Choose which apps Ruvo may use in Ruvo AI > Computer on the Mac.',
} as const;

/**
 * Finer than the code: `files_only` may become `files_only_app`, and `ready` has no sentence of
 * its own, just `ready_asks` and `ready_auto`.
 */
type DetailCode = keyof typeof CONTROL_DETAILS;

export interface ControlState {
  code: ControlCode;
  tone: ControlTone;
  label: string;
  detail: string;
  detailCode: DetailCode;
  /**
   * Handed out beside the finished `detail`, so that a client can look up its own translation by
   * `detailCode` and fill it with the same values.
   */
  vars: { name: string; platform: string; system: string; missing: string };
  missing: string[];
}

export function controlState(computer: Computer): ControlState {
  const { code, detailCode, missing } = findState(computer);
  const vars = varsOf(computer, missing);
  return {
    code,
    ...STATES[code],
    detail: fill(CONTROL_DETAILS[detailCode], vars),
    detailCode,
    vars,
    missing,
  };
}

type Found = Pick<ControlState, 'code' | 'detailCode' | 'missing'>;

/**
 * The first obstacle found is the one reported, so the order of the checks is the order of
 * importance. Connection comes before everything, because the status of an offline computer may be
 * stale; a deliberate stop comes before setup and permissions.
 */
function findState(computer: Computer): Found {
  const status = computer.computer_status;
  if (!computer.online) return found('offline');
  if (!supportsScreenControl(computer)) return filesOnly(computer);
  if (!status) return found('online');
  const missing = missingPermissions(status);
  if (status.stopped) return found('stopped', missing);
  // An outdated computer counts as having the app although its status says it isn't installed. So
  // without `app_version`, v0.2.9 ends at `not_set_up`, while 0.3.0 ends at `files_only_app`.
  const hasApp = status.installed || !!computer.app_version || desktopAppOutdated(computer);
  if (!hasApp) return filesOnly(computer);
  if (!status.installed) return found('not_set_up');
  if (missing.length > 0) return found('needs_permission', missing);
  // Written as a negated comparison with a default, so that a missing count is treated like 0.
  if (!((status.apps ?? 0) > 0)) return found('no_apps');
  // A missing `approval` reads as approvals being off.
  return { code: 'ready', detailCode: status.approval ? 'ready_asks' : 'ready_auto', missing: [] };
}

/**
 * The intersection admits just those codes that are also the name of a sentence. That keeps
 * `ready` out, which has to pick one of two.
 */
const found = (code: ControlCode & DetailCode, missing: string[] = []): Found => ({
  code,
  detailCode: code,
  missing,
});

const filesOnly = (computer: Computer): Found => ({
  code: 'files_only',
  detailCode: platformOf(computer) === 'mac' ? 'files_only_app' : 'files_only',
  missing: [],
});

const varsOf = (computer: Computer, missing: string[]) => ({
  name: computer.name,
  platform: platformName(computer),
  system: systemName(computer),
  missing: missing.join(' and '),
});

/**
 * For callers that want this sentence whatever state the computer is in; it doesn't go through
 * `findState`.
 */
export const filesOnlySentence = (computer: Computer) =>
  fill(CONTROL_DETAILS[filesOnly(computer).detailCode], varsOf(computer, []));

/** Whether it is a Mac whose screen could be controlled. */
export const hasControl = (computer: Computer) => isMac(computer) && !!computer.computer_status;

/**
 * Relies on the computer's own `ready` flag, which `findState` doesn't read, so this and the code
 * `ready` are separate answers.
 */
export const canRunTask = ({ online, computer_status: status }: Computer) => online && status?.ready === true;

/**
 * Permissions, allowed apps and `ready` don't matter here: a computer that is only half set up can
 * still be stopped.
 */
export const canEmergencyStop = (computer: Computer) =>
  computer.online &&
  supportsScreenControl(computer) &&
  !!computer.computer_status &&
  !computer.computer_status.stopped;

/** The message that starts a task there. */
export const macTaskPrompt = ({ name }: Pick<Computer, 'name'>, task: string, say = fill) =>
  say('On my Mac "{name}" (use its computer tools): {task}', { name, task: task.trim() });
