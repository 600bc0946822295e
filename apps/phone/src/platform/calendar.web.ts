/*
 * Answers as a phone would whose owner refused: reading finds nothing and doesn't fail.
 */
import type { CalendarEvent, PhoneCalendar } from './phone-data';

/** A browser has no calendar. */
export const askForCalendar = async (): Promise<boolean> => false;

export const mayReadCalendar = async (): Promise<boolean> => false;

export const eventCalendars = async (): Promise<PhoneCalendar[]> => [];

export const eventsBetween = async (
  _calendars: PhoneCalendar[],
  _from: Date,
  _to: Date,
): Promise<CalendarEvent[]> => [];

/**
 * Being async, it rejects its promise rather than throwing at the call.
 */
export async function addCalendar(_title: string, _name: string, _color: string): Promise<PhoneCalendar> {
  throw new Error('A browser has no calendar.');
}
