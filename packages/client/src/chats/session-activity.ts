// Merges what the account's events say into the chat list. A list that stays as it was is returned itself, and
// so is every row: screens redraw only for news.

import type { DevicePresenceEvent, SessionActivityEvent } from '@ruvo/protocol/account/account-events';
import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { epochS } from '../time-values';
import { sameOr } from '../transcript/same-or';
import {
  isRunActive,
  isRunning,
  type LiveOrigin,
  originOf,
  type SessionRow,
  type SessionWorkspace,
} from './session-rows';

/** What the rules read of a paired computer. */
interface ComputerPresence {
  id: string;
  /**
   * A second id of the same computer: presence events are matched against both.
   */
  node_id?: string | null;
  online?: boolean;
  last_seen?: unknown;
}

/**
 * Checks only the two fields that every merge needs. The others may still have any shape, so code
 * that reads them has to check for itself.
 */
export const isActivity = (body: unknown): body is SessionActivityEvent => {
  const { sessionId, runState } = recordOf(body);
  return typeof sessionId === 'string' && typeof runState === 'string';
};

export const isDevicePresence = (body: unknown): body is DevicePresenceEvent => {
  const { deviceId, online } = recordOf(body);
  return typeof deviceId === 'string' && typeof online === 'boolean';
};

/**
 * Gives back `rows` itself when the event names no chat, is stale or brings nothing new. A known
 * chat keeps its place in the list; an unknown one is put first.
 */
export function applySessionActivity(
  rows: SessionRow[],
  activity: SessionActivityEvent | null | undefined,
  now = Date.now(),
): SessionRow[] {
  if (typeof activity?.sessionId !== 'string') return rows;
  const id = activity.sessionId;
  const row = rows.find((candidate) => candidate.id === id);
  if (row && isStale(row, activity)) return rows;
  const changes = activityChanges(row, activity, now);
  // The null title stands before the changes, so that a title in the event replaces it.
  if (!row) return [{ id, title: null, ...changes }, ...rows];
  // A repeated event builds a new row with equal contents. sameOr then gives the old row back,
  // which lets mapChanged return the old list.
  return mapChanged(rows, (candidate) =>
    candidate === row ? sameOr(row, { ...row, ...changes }) : candidate,
  );
}

/** Whether the row has already seen a later event of the same run. */
const isStale = (row: SessionRow, { lastSeq, runId }: SessionActivityEvent) =>
  lastSeq > 0 && lastSeq < (row.last_seq ?? 0) && (runId ?? null) === (row.run_id ?? null);

/**
 * Leaves out the keys that the event doesn't tell, because the result is spread over the row and
 * an undefined value would wipe what is there. A null workspace does count, as the chat has left
 * its workspace. A title or background flag is only ever set here, not cleared.
 */
function activityChanges(row: SessionRow | undefined, activity: SessionActivityEvent, now: number) {
  const { runState, runId, lastSeq, title, origin, devices, workspace, background } = activity;
  const lastActive = lastActiveAfter(row, activity, now / 1000);
  return {
    run_state: runState,
    run_id: runId ?? null,
    ...(lastSeq > 0 && lastSeq >= (row?.last_seq ?? 0) && { last_seq: lastSeq }),
    ...(title && { title }),
    ...(origin && { origin }),
    ...(Array.isArray(devices) && { devices }),
    ...(workspace !== undefined && { workspace: workspace as SessionWorkspace | null }),
    ...(background && { background }),
    ...(lastActive !== undefined && { last_active: lastActive }),
  };
}

/**
 * Epoch seconds, or undefined to leave the row's time alone. With a row at 1_850_000_000, a run
 * that ended at 1_800_000_000 gives undefined; for an unknown chat the same event gives
 * 1_800_000_000, and one without a time gives the present.
 */
function lastActiveAfter(row: SessionRow | undefined, activity: SessionActivityEvent, nowS: number) {
  if (isRunActive(activity.runState)) return nowS;
  const at = Math.max(0, epochS(activity.lastActive));
  if (!row) return at || nowS;
  return at > epochS(row.last_active) ? at : undefined;
}

/**
 * Applies the activities in the order given, each to the result of the one before. Of several
 * unknown chats, the last one told therefore ends up first.
 */
export const mergeSessionList = (rows: SessionRow[], activities: SessionActivityEvent[], now = Date.now()) =>
  activities.reduce((merged, activity) => applySessionActivity(merged, activity, now), rows);

/**
 * Applies an activity as the app needs it: with the online state of the chat's computers. Also says whether the chat
 * was unknown so far, and whether this ended its run.
 */
export function applyActivity(
  rows: SessionRow[],
  activity: SessionActivityEvent,
  now = Date.now(),
  computers?: ComputerPresence[] | null,
) {
  // Taken from the list before the merge: `unknown` and `ended` both compare the event with what
  // was known until now.
  const row = rows.find(({ id }) => id === activity.sessionId);
  return {
    sessions: applySessionActivity(rows, withPresence(activity, row, onlineById(computers)), now),
    unknown: !row,
    ended: isRunning(row) && !isRunActive(activity.runState),
  };
}

/**
 * Adds whether the chat's computers are online. The list of computers knows best. After that the event counts, when
 * it says so itself, and then the row.
 */
function withPresence(
  activity: SessionActivityEvent,
  row: SessionRow | undefined,
  online: Map<string, boolean>,
): SessionActivityEvent {
  const { origin, devices } = activity;
  // Only a paired computer is looked up; a cloud origin isn't in the list.
  const listed = origin?.kind === 'node' ? online.get(origin.deviceId ?? '') : undefined;
  // When the event tells the state itself and the list doesn't, originOnline stays undefined. No
  // new origin is built then, and the event's own passes through as it is.
  const saysItself = origin && 'online' in origin;
  const originOnline = listed ?? (saysItself ? undefined : originOf(row)?.online);
  const liveOrigin: LiveOrigin | undefined =
    origin && originOnline !== undefined ? { ...origin, online: originOnline } : undefined;
  return {
    ...activity,
    ...(liveOrigin && { origin: liveOrigin }),
    ...(Array.isArray(devices) && { devices: withOnline(devices, (device) => online.get(device.id)) }),
  };
}

/**
 * Enters each computer under both of its ids, since an event may use either. One whose state isn't
 * known is skipped, so that the lookup gives undefined and the event or the row can decide.
 */
function onlineById(computers: ComputerPresence[] | null | undefined): Map<string, boolean> {
  const online = new Map<string, boolean>();
  for (const computer of computers ?? []) {
    if (typeof computer.online !== 'boolean') continue;
    online.set(computer.id, computer.online);
    if (computer.node_id) online.set(computer.node_id, computer.online);
  }
  return online;
}

export const applyPresenceToSessions = (rows: SessionRow[], { deviceId, online }: DevicePresenceEvent) =>
  mapChanged(rows, (row) => {
    const origin = originOf(row);
    const movesOrigin = origin?.kind === 'node' && origin.deviceId === deviceId && origin.online !== online;
    const devices =
      row.devices && withOnline(row.devices, ({ id }) => (id === deviceId ? online : undefined));
    // withOnline returns the same array when no device changed, so comparing references is enough,
    // also for a row without devices.
    if (!movesOrigin && devices === row.devices) return row;
    return {
      ...row,
      ...(movesOrigin && row.origin && { origin: { ...row.origin, online } }),
      ...(devices && { devices }),
    };
  });

export function applyPresenceToComputers<C extends ComputerPresence, None extends null | undefined = never>(
  computers: C[] | None,
  { deviceId, online, at }: DevicePresenceEvent,
): C[] | None {
  const isMeant = ({ id, node_id }: C) => id === deviceId || node_id === deviceId;
  // Returns the same list unless a matching computer's state differs. A repeated presence thus
  // doesn't move last_seen either.
  if (!computers?.some((computer) => isMeant(computer) && computer.online !== online)) return computers;
  return computers.map((computer) =>
    isMeant(computer) ? { ...computer, online, ...(at && { last_seen: at }) } : computer,
  );
}

/** A chat moved to a workspace, or out of one. */
export function applySessionWorkspace(rows: SessionRow[], event: unknown): SessionRow[] {
  // Anything but an object as workspace, a missing one included, takes the chat out of its
  // workspace.
  const { sessionId, workspace } = recordOf(event);
  const label = isRecord(workspace) ? (workspace as unknown as SessionWorkspace) : null;
  return mapChanged(rows, (row) => (row.id === sessionId ? { ...row, workspace: label } : row));
}

export const applyWorkspaceDeleted = (rows: SessionRow[], workspaceId: string) =>
  mapChanged(rows, (row) => (row.workspace?.id === workspaceId ? { ...row, workspace: null } : row));

const withOnline = <D extends { online: boolean }>(
  devices: D[],
  onlineOf: (device: D) => boolean | undefined,
) =>
  mapChanged(devices, (device) => {
    // Undefined means that there is no news of this device, which then keeps its state; false is
    // news.
    const online = onlineOf(device) ?? device.online;
    return online === device.online ? device : { ...device, online };
  });

/**
 * Compares items by identity, so `change` must return the very item it got when nothing changes.
 * An equal copy would count as a change and give a new list.
 */
function mapChanged<T>(list: T[], change: (item: T) => T): T[] {
  const changed = list.map(change);
  return changed.some((item, index) => item !== list[index]) ? changed : list;
}
