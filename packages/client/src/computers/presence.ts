/** What is shown of whether a computer is there. `{when}` says how long ago it was last seen. */
export const PRESENCE_TEXT = {
  online: 'Online',
  working: 'Working',
  offline: 'Offline',
  offline_seen: 'Offline · last seen {when}',
} as const;

type Time = string | number | null;

interface Presence {
  online: boolean;
  working?: boolean;
  lastSeen?: Time;
}

export function presenceOf({ online, working, lastSeen = null }: Presence): {
  code: keyof typeof PRESENCE_TEXT;
  lastSeen: Time;
} {
  if (online) return { code: working ? 'working' : 'online', lastSeen: null };
  if (lastSeen === null || lastSeen === '') return { code: 'offline', lastSeen: null };
  return { code: 'offline_seen', lastSeen };
}
