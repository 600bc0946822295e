// What the app gives the phone to show as a notification, and what it hears of it.

/** Whether the app may show any. "ask": nobody said a last no yet. "off": only the system's settings can change it. */
export type NotifyAccess = 'on' | 'ask' | 'off';

export interface Notice {
  id: string;
  title: string;
  body: string;
  /** What it carries for the app. Servers write it too, so it is unchecked. */
  data: unknown;
}

export interface NoticePlan {
  /** Another one with the same id takes its place. */
  id: string;
  title: string;
  body?: string;
  data: Record<string, unknown>;
  /** When it comes, in epoch milliseconds. Without it, at once. */
  at?: number;
  /** The id of a `NoticeChannel`. */
  channel?: string;
  /** The id of a set of buttons. */
  buttons?: string;
}

/** A sort of notification, which the phone's owner can turn off by itself. Only Android has them. */
export interface NoticeChannel {
  id: string;
  name: string;
  description?: string;
  /** Drops down over whatever is on screen. */
  urgent?: boolean;
}

export interface NoticeButton {
  id: string;
  title: string;
  destructive?: boolean;
  /** Lets people write an answer. */
  field?: { send: string; placeholder: string };
}

/** What somebody did to a notification. */
export interface NoticeAnswer {
  /** Stands for this one notification: a later one may have the same id. */
  key: string;
  notice: Notice;
  /** When it was sent, or came if the phone planned it, in epoch milliseconds. */
  at: number;
  /** Null when they touched the notification itself. */
  button: string | null;
  text?: string;
}

/** How a notification arrives while the app is open. */
export interface Arrival {
  shown: boolean;
  rings: boolean;
}

/** Where it stands when the notification had come whose touch has launched the app last. */
export const ANSWERED_KEY = 'ruvo.notices.answered';
