// What the app's JavaScript engine and the process around it say to each other, as lines of JSON.

/** What a phone is like when the app starts. */
export interface Phone {
  width: number;
  height: number;
  scale: number;
  fontScale: number;
  insets: { top: number; bottom: number; left: number; right: number };
  dark: boolean;
  language: string;
  rtl: boolean;
  reducedMotion: boolean;
  offline: boolean;
  /** Which Android it has: 35 is Android 15. */
  api: number;
  /** The link that opened the app. */
  link?: string;
  /** What was pressed on a notification, which opened the app. */
  pressed?: Pressed;
}

/** What a phone keeps for the app from one start to the next. */
export interface Kept {
  items: [string, string][];
  secrets: [string, string][];
  /** The address of each, and its bytes with one character for each. */
  files?: [string, string][];
  notices?: KeptNotices;
  /** What was chosen when the app had ended. */
  choice?: object;
}

/** A notification, planned or shown. */
export interface PhoneNotice {
  id: string;
  title: string;
  body: string;
  data: object;
  category?: string;
  channel?: string;
  /** When it will come. */
  at?: number;
  arrivedAt?: number;
  rings?: boolean;
  /** It came as data from the server, with nothing that the phone shows by itself. */
  isMessage?: boolean;
}

/** A finger on the notification with that title, or on one of its buttons. */
export interface Pressed {
  title: string;
  button?: string;
  text?: string;
}

export interface KeptNotices {
  planned: [string, PhoneNotice][];
  shown: [string, PhoneNotice][];
  /** By category. */
  buttons: [string, { identifier: string; buttonTitle: string; textInput?: object | null }[]][];
  badge: number;
  allowed: boolean;
}

/** What the native side asks for first. */
export interface Settings {
  phone: Phone;
  kept?: Kept;
  /** The app's public settings, which a build carries beside its code. */
  config: AppConfig;
  reactNative: { major: number; minor: number; patch: number; prerelease: null };
  worklets: { unpackers: Record<string, string>; flags: Record<string, boolean> };
}

interface AppConfig {
  name: string;
  version: string;
  android: { package: string };
  extra: { apiUrl: string; edgeUrl: string };
}

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A view on screen. */
export interface View {
  /** Below zero for what the phone itself draws over the app. */
  tag: number;
  name: string;
  children: View[];
  text?: string;
  role?: string;
  accessibilityRole?: string;
  accessibilityHint?: string;
  accessibilityLabel?: string;
  accessibilityState?: { disabled?: boolean };
  accessibilityElementsHidden?: boolean;
  importantForAccessibility?: string;
  activityState?: number;
  display?: string;
  editable?: boolean;
  opacity?: number;
  placeholder?: string;
  selectable?: boolean;
}

export type Point = [number, number];

/** A file that somebody has on the phone. What is in it is only played. */
export interface Choice {
  name: string;
  mime: string;
  /** Bytes. */
  size: number;
}

/** What happens to the app. */
export interface Events {
  start: object;
  event: { tag: number; type: string; payload: object };
  focus: { tag: number };
  back: object;
  appState: { state: 'active' | 'background' };
  dark: { dark: boolean };
  language: { language: string };
  height: { height: number };
  network: { isConnected: boolean; isInternetReachable: boolean; type: string };
  link: { url: string };
  /** What will be chosen in the next picker. A late choice comes only when the phone has ended the app. */
  choice: { files: Choice[]; isLate?: boolean };
  /** The server sends a push message. Its `title` and `message` are what the phone shows. */
  push: { data: Record<string, string> };
  socket: { event: string; id: number };
}

/** What can be asked about the app: each question with what it takes and what it gives. */
export interface Questions {
  snapshot: [object, View[]];
  box: [{ tag: number }, (Box & { pageX: number; pageY: number }) | undefined];
  /** Gives whether something follows the finger. */
  swipe: [{ from: Point; to: Point; speed?: number }, boolean];
  /** To and fro. Gives whether somebody felt it. */
  shake: [object, boolean];
  /** Without a height, it scrolls to the end. */
  scroll: [{ tag: number; y?: number }, undefined];
  /** Somebody speaks, and pauses. Gives whether the phone listened. */
  speech: [{ said: string }, boolean];
  kept: [object, Kept];
  /** Whether the phone shows the screen among the apps that were used last. */
  inSwitcher: [object, boolean];
  keyboard: [object, 'up' | 'moving' | 'down'];
  notices: [object, { planned: PhoneNotice[]; shown: PhoneNotice[]; badge: number }];
  /** Gives whether there was something to press. */
  pressNotice: [Pressed, boolean];
  /** The ids of the modules that ran before the first picture, in their order. */
  firstModules: [object, number[]];
}

/** What the app's side tells. */
export interface News {
  /** An error that nobody caught. */
  fault: { what: string; text: string; stack: string };
  /** The app wanted something that this phone can't do yet. */
  missing: { what: string };
  log: { text: string; level: number };
  /** Spoken by the screen reader, or copied. */
  said: { text: string };
  opened: { url: string };
  reload: { reason: string };
  left: object;
  /** By something of the phone's own, for as long as that stands there. */
  covered: { isCovered: boolean };
  reply: { call: number; data: unknown };
  timer: { call: number; ms: number; ofApp: boolean };
  endTimer: { call: number };
  http: { call: number } & HttpRequest;
  endHttp: { call: number };
  socket: { id: number; url: string; protocols?: string[]; headers?: Record<string, string> };
  socketSend: { id: number; text?: string; base64?: string };
  socketClose: { id: number; code: number; reason: string };
}

/** What the app's side asks and waits for, each with its answer. */
export interface Waits {
  settings: [object, Settings];
  intl: [IntlCall, { result?: unknown; error?: string }];
  normalize: [{ text: string; form?: string }, { text: string }];
}

export interface IntlCall {
  name: 'Collator' | 'DateTimeFormat' | 'NumberFormat';
  locales?: string | string[];
  options?: object;
  method: string;
  values: unknown[];
}

export interface HttpRequest {
  url: string;
  method: string;
  headers: [string, string][] | Record<string, string>;
  /** Bytes, with one character for each. */
  body?: string | null;
  redirect?: 'follow' | 'error' | 'manual';
}

/** A part of an answer: its head, its data, its end or what went wrong. */
export interface HttpPart {
  status?: number;
  statusText?: string;
  url?: string;
  headers?: [string, string][];
  data?: string;
  end?: boolean;
  error?: string;
}
