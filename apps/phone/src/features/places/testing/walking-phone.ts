// A phone that is carried about, with events in its calendar. It stands in for the platform's own files.

import type { NoticePlan } from '#/platform/notice';
import type { Access, CalendarEvent, Point, Position } from '#/platform/phone-data';

export const phone = {
  access: 'granted' as Access,
  here: { lat: 52.52, lng: 13.4 } as Point,
  accuracyM: 20,
  events: [] as CalendarEvent[],
  /** Without a place there is no such address. */
  addresses: new Map<string, Point>(),
  /** The addresses that were looked up. */
  asked: [] as string[],
  /** Finding its place waits for this. */
  found: Promise.resolve() as Promise<unknown>,
  planned: new Map<string, NoticePlan>(),
};

export const locationAccess = async () => phone.access;
export const lastPosition = async (): Promise<Position | null> => null;
export async function findPosition(): Promise<Position> {
  await phone.found;
  return { ...phone.here, accuracyM: phone.accuracyM, at: 0 };
}
export async function findAddress(address: string): Promise<Point | null> {
  phone.asked.push(address);
  if (address === 'unreachable') throw new Error('grpc failed');
  return phone.addresses.get(address) ?? null;
}

export const mayReadCalendar = async () => true;
export const eventCalendars = async () => [];
export const eventsBetween = async () => phone.events;

export const notifyAccess = async () => 'on';
export const plannedNotices = async () => [...phone.planned.values()];
export const planNotice = async (plan: NoticePlan) => void phone.planned.set(plan.id, plan);
export const cancelNotice = async (id: string) => void phone.planned.delete(id);
