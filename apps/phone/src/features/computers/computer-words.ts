// What is said of a computer, in the reader's language.

import { CONTROL_DETAILS, type ControlState } from '@ruvo/client/computers/control-state';
import { PRESENCE_TEXT, presenceOf } from '@ruvo/client/computers/presence';
import { agoPhrase } from '#/i18n/ages';
import { tr, trf } from '#/i18n/lookup';

/** "Online", or "Offline · last seen 5 min ago". */
export function presenceLabel(presence: Parameters<typeof presenceOf>[0], now?: number): string {
  const { code, lastSeen } = presenceOf(presence);
  const when = agoPhrase(lastSeen, now);
  if (code === 'offline_seen') return when ? trf(PRESENCE_TEXT.offline_seen, { when }) : tr('Offline');
  return tr(PRESENCE_TEXT[code]);
}

/** What the assistant can do there, and what stands in its way. */
export const controlDetail = ({ detailCode, vars, missing }: ControlState) =>
  trf(CONTROL_DETAILS[detailCode], {
    ...vars,
    platform: tr(vars.platform),
    system: tr(vars.system),
    missing: joined(missing.map((name) => tr(name))),
  });

const joined = ([first = '', second]: string[]) =>
  second ? trf('{a} and {b}', { a: first, b: second }) : first;

const PLATFORMS = new Map([
  ['node', 'Computer'],
  ['macos', 'Computer'],
  ['mac', 'Computer'],
  ['desktop', 'Computer'],
  ['ios', 'iPhone'],
  ['android', 'Android'],
  ['web', 'Browser'],
]);

/** What kind of device it is. */
export const platformLabel = (platform: string) => tr(PLATFORMS.get(platform) ?? platform);
