// The assistant's note-taker in meetings.

import { z } from 'zod';

export const MEETING_BOT_STATUSES = [
  'scheduled',
  'joining',
  'in_call',
  'processing',
  'ready',
  'failed',
  'cancelled',
] as const;
export const MEETING_AUTOJOIN_RULES = ['off', 'own_meetings', 'internal_only', 'all'] as const;
/** The name under which everybody in the meeting sees it. */
export const MEETING_BOT_DISCLOSURE = 'Ruvo notes (AI)';

const Id = z.uuid();
const Email = z.string().trim().toLowerCase().max(254).pipe(z.email());

export const SendMeetingBotBody = z.object({
  meetingUrl: z.string().trim().max(2000).pipe(z.url()),
  agentId: Id.nullish(),
  spaceId: Id.nullish(),
  title: z.string().trim().min(1).max(200).optional(),
  joinAt: z.iso.datetime({ offset: true }).nullish(),
  attendees: z.array(Email).max(200).default([]),
});

/**
 * Here `autoJoin` is a plain yes or no, while the organization's own setting takes one of
 * `MEETING_AUTOJOIN_RULES`; the two values aren't interchangeable.
 */
export const MeetingSettingsBody = z.object({
  autoJoin: z.boolean(),
  spaceId: Id.nullish(),
  agentId: Id.nullish(),
  tracker: z
    .object({ provider: z.enum(['linear', 'jira', 'asana']), target: z.string().trim().min(1).max(200) })
    .nullish(),
});
