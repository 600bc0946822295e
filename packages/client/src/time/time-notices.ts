// Notifications about events, todos and automations. What they carry comes from outside.

import { isPlainRecord, type JsonRecord } from '@ruvo/protocol/values/json-record';

export const AUTOMATION_NOTICE_KINDS = [
  'automation_done',
  'automation_needs_input',
  'automation_failed',
  'automation_paused',
  'automation_digest',
  'automation_run',
] as const;
/**
 * The kinds that `timeNotice` accepts; the type below follows from this list, so a kind added here
 * needs a route in `routeForTimeNotice` as well.
 */
export const TIME_NOTICE_KINDS = ['event_reminder', 'todo_due', ...AUTOMATION_NOTICE_KINDS] as const;
type TimeNoticeKind = (typeof TIME_NOTICE_KINDS)[number];

export interface TimeNotice {
  kind: TimeNoticeKind;
  eventId: string | null;
  automationId: string | null;
  runId: string | null;
  todoId: string | null;
  sessionId: string | null;
  joinUrl: string | null;
  /**
   * Any text that came along: unlike the ids, it is held to no pattern.
   */
  status: string | null;
  /** This device planned it. */
  local: boolean;
}

/**
 * Takes any text, so it can be asked before a notification has been read.
 */
export const isAutomationKind = (kind: string) => AUTOMATION_NOTICE_KINDS.some((one) => one === kind);

/** Whether it can wait until quiet hours are over. */
export const isHoldableAutomation = (kind: string) =>
  isAutomationKind(kind) && kind !== 'automation_needs_input';

/**
 * Refuses slashes, spaces, percent signs, empty text and more than 200 characters. A number is
 * refused too, not turned into text.
 */
const safeId = (value: unknown): string | null =>
  typeof value === 'string' && /^[\w~:.+-]{1,200}$/.test(value) ? value : null;

/**
 * Looks only at the beginning, in upper or lower case.
 */
const httpsUrl = (value: unknown): string | null =>
  typeof value === 'string' && /^https:\/\//i.test(value) ? value : null;

/** Null for any other notification. */
export function timeNotice(data: unknown): TimeNotice | null {
  if (!isPlainRecord(data)) return null;
  const kind = TIME_NOTICE_KINDS.find((one) => one === data.kind);
  const notice = kind && readNotice(kind, data);
  if (!notice) return null;
  // A reminder has nowhere to lead without its event.
  if (kind === 'event_reminder') return notice.eventId ? notice : null;
  const needsPlace = isAutomationKind(kind) && kind !== 'automation_digest';
  return needsPlace && !notice.automationId && !notice.sessionId ? null : notice;
}

/**
 * A field of its own wins; the link is asked only where that is missing or refused. With url
 * "/calendar?event=e1" and no `eventId`, the event is "e1".
 */
const readNotice = (kind: TimeNoticeKind, data: JsonRecord): TimeNotice => ({
  kind,
  eventId: safeId(data.eventId) ?? idIn(data.url, { key: 'event', segment: 'calendar' }),
  automationId: safeId(data.automationId) ?? idIn(data.url, { segment: 'automations' }),
  runId: safeId(data.runId),
  todoId: safeId(data.todoId),
  sessionId: safeId(data.sessionId) ?? idIn(data.url, { key: 's' }),
  joinUrl: httpsUrl(data.joinUrl) ?? httpsUrl(data.conferenceUrl),
  status: typeof data.status === 'string' ? data.status : null,
  local: data.local === true,
});

/** The id that a link carries in its query, or after a part of its path. */
function idIn(link: unknown, { key, segment }: { key?: string; segment?: string }): string | null {
  if (typeof link !== 'string') return null;
  try {
    // The base lets a bare path like "/automations/a1" parse. Only query and path are read, so the
    // host plays no part.
    const { searchParams, pathname } = new URL(link, 'https://app.invalid');
    const asked = key && safeId(searchParams.get(key));
    const named = segment && new RegExp(`/${segment}/([^/?#]+)`).exec(pathname)?.[1];
    // Decoded before it is checked, so an escaped slash is refused like a plain one. Malformed
    // escapes throw, which ends in null below.
    return asked || (named ? safeId(decodeURIComponent(named)) : null);
  } catch {
    return null;
  }
}

export function routeForTimeNotice({ kind, eventId, sessionId, automationId }: TimeNotice): string {
  if (kind === 'event_reminder') return `/calendar?event=${encodeURIComponent(eventId ?? '')}`;
  if (kind === 'todo_due') return '/calendar?tab=today';
  // The session goes before the automation when a notice has both.
  if (sessionId) return `/session/${encodeURIComponent(sessionId)}`;
  return automationId ? `/automations/${encodeURIComponent(automationId)}` : '/automations';
}

export type NoticeAction = 'snooze' | 'join' | 'done';
export const NOTICE_ACTIONS: Record<NoticeAction, string> = { snooze: 'snooze', join: 'join', done: 'done' };

/** The sets of buttons that a notification may have. */
export const ALL_CATEGORIES: readonly NoticeAction[][] = [
  ['snooze'],
  ['snooze', 'join'],
  ['snooze', 'done'],
  ['snooze', 'join', 'done'],
];

/**
 * The order counts: the same actions in another order give another id.
 */
export const categoryId = (actions: readonly NoticeAction[]) => `ruvo_${actions.join('_')}`;

export function actionsFor({ kind, joinUrl, todoId }: TimeNotice): NoticeAction[] {
  if (isAutomationKind(kind)) return [];
  // Keeps the order of ALL_CATEGORIES. The two optional buttons give exactly the four sets there,
  // so a new action has to be added in both places.
  return ['snooze', ...(joinUrl ? ['join' as const] : []), ...(todoId ? ['done' as const] : [])];
}

/**
 * Null for automations, which have no buttons.
 */
export function categoryFor(notice: TimeNotice): string | null {
  const actions = actionsFor(notice);
  return actions.length > 0 ? categoryId(actions) : null;
}
