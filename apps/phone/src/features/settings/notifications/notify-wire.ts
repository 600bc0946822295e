// The account's notification preferences, as far as the phone shows them, and its quiet hours in the server's form.

import {
  applyNotifyPatch,
  type NotifyPrefPatch,
  type NotifyPrefs,
  type NotifyQuiet,
} from '@ruvo/protocol/account/notify-prefs';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { QuietHours } from '#/features/notices/quiet/quiet-hours';
import { isSame } from '#/state/records/same';

export interface ShownPrefs {
  hidesTexts: boolean;
  quiet: QuietHours | null;
}

const CLOCK_TIME = /^([01]\d|2[0-3]):([0-5]\d)$/;

export function fromHHMM(time: unknown): number | null {
  const [, hours, minutes] = (typeof time === 'string' && CLOCK_TIME.exec(time)) || [];
  return hours === undefined ? null : Number(hours) * 60 + Number(minutes);
}

const twoDigits = (value: number) => String(value).padStart(2, '0');
export const toHHMM = (minutes: number) =>
  `${twoDigits(Math.floor(minutes / 60) % 24)}:${twoDigits(minutes % 60)}`;

export const quietToWire = ({ enabled, startMin, endMin }: QuietHours): NotifyQuiet => ({
  on: enabled,
  start: toHHMM(startMin),
  end: toHHMM(endMin),
  tz: null,
});

export function quietFromWire(wire: unknown): QuietHours | null {
  const { on, start, end } = recordOf(wire);
  const [startMin, endMin] = [fromHHMM(start), fromHHMM(end)];
  return startMin === null || endMin === null ? null : { enabled: on === true, startMin, endMin };
}

export function parseNotifyPrefs(answer: unknown): ShownPrefs {
  const { previews, quiet } = recordOf(answer);
  return {
    // Whoever says nothing wants no message read by others.
    hidesTexts: previews !== 'show',
    quiet: quietFromWire(quiet),
  };
}

/** Whether the server has what was to be changed. */
export const isSet = (prefs: NotifyPrefs, change: NotifyPrefPatch): boolean =>
  change.scope === 'device'
    ? (prefs.mutedDevices ?? []).includes(change.id) === change.muted
    : isSame(applyNotifyPatch(prefs, change), prefs);
