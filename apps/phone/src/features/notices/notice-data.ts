// What notifications carry for the app. Servers write it, so nothing in it is certain.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { isDeviceKind, SESSION_NOTICE_KINDS, type SessionNoticeKind } from './notice-kinds';

/** Every field may be missing, or be of another type. */
export type PushNoticeData = Partial<
  Record<
    | 'kind'
    | 'type'
    | 'sessionId'
    | 'url'
    | 'tag'
    | 'badge'
    | 'runId'
    | 'swarmRunId'
    | 'requestId'
    | 'askKind'
    | 'paymentId',
    unknown
  >
>;

const fields = (data: unknown): PushNoticeData => recordOf(data);

const CHAT_ID = /^[\w-]{1,128}$/;
const chatId = (value: unknown) => (typeof value === 'string' && CHAT_ID.test(value) ? value : null);

/** The chat that a link names. */
export function sessionIdFromUrl(url: unknown): string | null {
  if (typeof url !== 'string' || !url) return null;
  try {
    const { searchParams, pathname } = new URL(url, 'https://app.invalid');
    return chatId(searchParams.get('s')) ?? chatId(/\/session\/([^/]*)/.exec(pathname)?.[1]);
  } catch {
    return null;
  }
}

interface Clear {
  tag: string;
  badge: number | null;
}

/** A message that takes notifications away, because what they tell of was settled elsewhere. */
export function clearMessage(data: unknown): Clear | null {
  const { type, kind, tag } = fields(data);
  const isClear = type === 'clear' || kind === 'clear';
  return isClear && typeof tag === 'string' && tag ? { tag, badge: badgeOf(data) } : null;
}

interface SessionNotice {
  kind: SessionNoticeKind;
  sessionId: string;
}

/** The chat that it names, whatever it is about. */
function namedChat(data: unknown): string | null {
  const { url, sessionId } = fields(data);
  return sessionIdFromUrl(url) ?? chatId(sessionId);
}

/** Null for notifications that aren't about one chat. */
export function sessionNotice(data: unknown): SessionNotice | null {
  const kind = SESSION_NOTICE_KINDS.find((one) => one === fields(data).kind);
  if (!kind || clearMessage(data)) return null;
  const sessionId = namedChat(data);
  return sessionId ? { kind, sessionId } : null;
}

/** Whether nobody needs it any more who has that chat before them. An automation asks there, too. */
export const isSeenIn = (data: unknown, sessionId: string) =>
  (sessionNotice(data) !== null || fields(data).kind === 'automation_needs_input') &&
  namedChat(data) === sessionId;

const TAG_MAX = 200;

/** What later messages call it. */
export function noticeTag(data: unknown): string | null {
  const { tag } = fields(data);
  if (typeof tag === 'string' && tag && tag.length <= TAG_MAX) return tag;
  const notice = sessionNotice(data);
  return notice && `session:${notice.sessionId}`;
}

export const matchesTag = (data: unknown, tag: string) => noticeTag(data) === tag;

/** The number for the app's icon. */
export function badgeOf(data: unknown): number | null {
  const { badge } = fields(data);
  if (typeof badge === 'string') return /^\d{1,6}$/.test(badge) ? Number(badge) : null;
  return typeof badge === 'number' && Number.isInteger(badge) && badge >= 0 ? badge : null;
}

export const routeForNotice = ({ sessionId }: Pick<SessionNotice, 'sessionId'>) =>
  `/session/${encodeURIComponent(sessionId)}`;

/** Where a touch on the notification leads; null where it only opens the app. */
export function routeForPush(data: unknown): string | null {
  const notice = sessionNotice(data);
  if (notice) return routeForNotice(notice);
  return isDeviceKind(fields(data).kind) ? '/computers' : null;
}

interface View {
  /** The app is on screen. */
  active: boolean;
  openSessionId: string | null;
}

/** Nobody needs to be told of what they are looking at. */
export const shouldShowForeground = (data: unknown, { active, openSessionId }: View) =>
  !active || openSessionId === null || sessionNotice(data)?.sessionId !== openSessionId;
