// What a phone knows about its owner, in the same words for Android and iPhones.

export interface NewEvent {
  title: string;
  start: Date;
  end: Date;
  location?: string;
  notes?: string;
}

export interface CalendarEvent {
  id: string;
  calendarId: string;
  title: string;
  start: Date;
  end: Date;
  allDay: boolean;
  location: string | null;
}

export interface PhoneCalendar {
  id: string;
  title: string;
  isPrimary: boolean;
  takesEvents: boolean;
  /** Returns the id of the new event. */
  add(event: NewEvent): Promise<string>;
}

export interface PhoneContact {
  id: string;
  name: string;
  phones: string[];
  emails: string[];
}

/** What the phone's owner has said when an app asked for something. */
export type Access = 'granted' | 'denied' | 'undetermined';

/** In decimal degrees. */
export interface Point {
  lat: number;
  lng: number;
}

export interface Position extends Point {
  /** In metres. */
  accuracyM: number | null;
  /** Epoch milliseconds. */
  at: number;
}

/** More of these take longer and need more of the battery. */
export type PositionAccuracy = 'balanced' | 'high' | 'highest';

/** In g, along each axis. */
export interface Acceleration {
  x: number;
  y: number;
  z: number;
}
