// The calendar that comes with a connected service, and goes with it.

import type { Account } from '../world';
import { calendarOf, timeOf } from './time-records';

const COLORS = { google: '#c2571a', microsoft: '#8a5cc2' };

/**
 * Looks at own keys, so that a service called "toString" doesn't pass for a provider.
 */
const isProvider = (service: string): service is keyof typeof COLORS => Object.hasOwn(COLORS, service);

export function bringCalendar(account: Account, service: string) {
  const { accounts, calendars } = timeOf(account);
  // A provider is linked once: a second call adds nothing and announces nothing.
  if (!isProvider(service) || accounts.some(({ provider }) => provider === service)) return;
  const accountId = `acc_${service}`;
  const of = { accountId, provider: service };
  accounts.push({ id: accountId, label: account.email, provider: service, status: 'ok' });
  calendars.push(calendarOf(`cal_${service}`, account.email, COLORS[service], of));
  account.announce('calendar.changed', {});
}

export function takeCalendar(account: Account, service: string) {
  if (!isProvider(service)) return;
  const records = timeOf(account);
  // Accounts, calendars and events all carry a provider, so one test serves for all three.
  const isOther = ({ provider }: { provider: string }) => provider !== service;
  records.accounts = records.accounts.filter(isOther);
  records.calendars = records.calendars.filter(isOther);
  // Deleting from a Map while going through it is allowed, and skips no entry.
  for (const [id, { event }] of records.events) if (!isOther(event)) records.events.delete(id);
  account.announce('calendar.changed', {});
}
