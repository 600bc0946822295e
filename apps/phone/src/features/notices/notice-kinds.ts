/** About one chat. */
export const SESSION_NOTICE_KINDS = [
  'session_done',
  'session_input',
  'reminder_done',
  'helper_input',
  'node_approval',
  'approval',
  'payment_completed',
  'computer_offline',
  'work_moved',
] as const;
/**
 * Derived from the list, so a kind added there joins the type by itself.
 */
export type SessionNoticeKind = (typeof SESSION_NOTICE_KINDS)[number];

/** Something waits for the user's answer. */
const NEEDS_YOU_KINDS: readonly unknown[] = [
  'session_input',
  'approval',
  'node_approval',
  'helper_input',
  'automation_needs_input',
];

/** About a paired computer, or another device. */
const DEVICE_NOTICE_KINDS: readonly unknown[] = [
  'device_paired',
  'device_removed',
  'computer_offline',
  'work_moved',
  'computer_attention',
];

/**
 * Device kinds that go through the approvals channel although they wait for no answer.
 * computer_offline and work_moved are left out and take the default one.
 */
const DEVICE_ALARMS: readonly unknown[] = ['device_paired', 'device_removed', 'computer_attention'];
const REMINDERS: readonly unknown[] = ['event_reminder', 'todo_due'];

/**
 * Takes any value, since the kind comes from a message: a missing one, or one of another type, is
 * simply not in the list.
 */
export const isNeedsYouKind = (kind: unknown) => NEEDS_YOU_KINDS.includes(kind);
export const isDeviceKind = (kind: unknown) => DEVICE_NOTICE_KINDS.includes(kind);

/** Their ids also stand in the server's messages. */
export const ANDROID_CHANNELS = {
  default: 'default',
  approvals: 'approvals',
  reminders: 'reminders',
} as const;

/**
 * Always gives a channel: a kind that stands in none of the lists, such as session_done or an
 * unknown one, gets the default.
 */
export function channelFor(kind: unknown): string {
  if (isNeedsYouKind(kind) || DEVICE_ALARMS.includes(kind)) return ANDROID_CHANNELS.approvals;
  return REMINDERS.includes(kind) ? ANDROID_CHANNELS.reminders : ANDROID_CHANNELS.default;
}
