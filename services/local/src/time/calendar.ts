/*
 * Answers the calendar's HTTP routes from the records that `timeOf` keeps for the account. Bodies
 * and queries are read against their schemas first, then the work goes to the functions for
 * events, free times or typed lines. Writes to events run through `change`, which can undo them
 * and tells the devices; calendars and settings are changed in place and announced by their own
 * routes. Whatever reckons in days runs inside a zone: the account's, or for parsing the one in
 * the request.
 */
import {
  CalendarPatch,
  CalendarSettingsPatch,
  EventDeleteQuery,
  EventInput,
  EventPatch,
  EventsQuery,
  FindTimeBody,
  QuickParseBody,
  RsvpBody,
} from '@ruvo/protocol/time/calendar-bodies';
import type { App } from '../app';
import { readBody } from '../read-body';
import { readQuery } from '../read-query';
import { notFound } from '../refusal';
import { change } from './changes';
import { createEvent, deleteEvent, eventsBetween, findEvent, updateEvent } from './events';
import { freeTimes } from './free-times';
import { inZone, inZoneOf } from './in-zone';
import { occurrencesOf } from './planning';
import { readLine } from './quick-parse';
import { timeOf } from './time-records';

export function calendar(app: App) {
  app.get('/v1/calendar/status', (c) => {
    const { accounts, calendars, settings } = timeOf(c.var.account);
    return c.json({ accounts, calendars, settings });
  });
  app.get('/v1/calendar/calendars', (c) => c.json({ calendars: timeOf(c.var.account).calendars }));

  app.patch('/v1/calendar/calendars/:id', async (c) => {
    const { account } = c.var;
    const patch = await readBody(c, CalendarPatch);
    const { calendars } = timeOf(account);
    const changed = calendars.find(({ id }) => id === c.req.param('id'));
    if (!changed) throw notFound('calendar');
    // The old default must go before the patch is applied, as the loop clears the changed calendar
    // too. If A was the default and B is patched, both are cleared and then B alone is set.
    if (patch.isDefault) for (const other of calendars) other.isDefault = false;
    Object.assign(changed, patch);
    account.announce('calendar.changed', {});
    return c.json(changed);
  });

  app.patch('/v1/calendar/settings', async (c) => {
    const { account } = c.var;
    // The stored settings object itself is changed, so the next new event already gets the new
    // default length.
    const settings = Object.assign(timeOf(account).settings, await readBody(c, CalendarSettingsPatch));
    account.announce('calendar.changed', {});
    return c.json(settings);
  });

  app.get('/v1/calendar/events', (c) => {
    const { from, to, calendars, q, include } = readQuery(c, EventsQuery);
    const records = timeOf(c.var.account);
    const range = [Date.parse(from), Date.parse(to)] as const;
    const ids = calendars?.split(',');
    // The zone matters for building the events, because rows are spread out by local days. The
    // filters after it only compare ids and titles. A search looks at the title alone, in any case
    // of letters.
    const events = inZoneOf(c.var.account, () => eventsBetween(records, ...range))
      .filter(({ calendarId }) => !ids || ids.includes(calendarId))
      .filter(({ title }) => !q || title.toLowerCase().includes(q.toLowerCase()));
    // Occurrences of automations come along only when asked for; otherwise the field is absent,
    // not empty.
    const isWithAi = include?.split(',').includes('ai');
    return c.json({ events, ...(isWithAi && { occurrences: occurrencesOf(records, ...range) }) });
  });

  app.get('/v1/calendar/events/:id', (c) =>
    c.json(inZoneOf(c.var.account, () => findEvent(timeOf(c.var.account), c.req.param('id')).event)),
  );

  app.post('/v1/calendar/events', async (c) => {
    const input = await readBody(c, EventInput);
    // `createEvent` may change the table directly, since `change` compares it with a copy from
    // before to learn what to undo.
    return c.json(change(c.var.account, 'events', (records) => createEvent(records, input)));
  });

  app.patch('/v1/calendar/events/:id', async (c) => {
    const patch = await readBody(c, EventPatch);
    return c.json(
      change(c.var.account, 'events', (records) => updateEvent(records, c.req.param('id'), patch)),
    );
  });

  app.delete('/v1/calendar/events/:id', (c) => {
    const { scope } = readQuery(c, EventDeleteQuery);
    change(c.var.account, 'events', (records) => deleteEvent(records, c.req.param('id'), scope));
    return c.body(null, 204);
  });

  app.post('/v1/calendar/events/:id/rsvp', async (c) => {
    const { response } = await readBody(c, RsvpBody);
    const answered = change(c.var.account, 'events', (records) => {
      // The id may name one occurrence of a row. Its answer is then kept under its first start,
      // and the others keep theirs. With the id of a single event or of the row itself, the stored
      // event takes the answer.
      const { series, event } = findEvent(records, c.req.param('id'));
      const attendees = event.attendees.map((guest) => (guest.self ? { ...guest, response } : guest));
      const next = { ...event, myResponse: response, attendees };
      if (event.originalStart) series.others[event.originalStart] = next;
      else series.event = next;
      return next;
    });
    return c.json(answered);
  });

  app.post('/v1/calendar/parse', async (c) => {
    const { text, tz, now } = await readBody(c, QuickParseBody);
    // The sender's zone and clock decide what words like "tomorrow" mean. Nothing is stored: the
    // reading is only sent back.
    return c.json(inZone(tz, () => readLine(text, now ? Date.parse(now) : Date.now())));
  });

  app.post('/v1/calendar/find-time', async (c) => {
    const wanted = await readBody(c, FindTimeBody);
    const range = [Date.parse(wanted.from), Date.parse(wanted.to)] as const;
    const records = timeOf(c.var.account);
    // Events within the range count as the account's engagements, and the list is cut to `count`
    // once the slots are found.
    const slots = inZoneOf(c.var.account, () =>
      freeTimes(records.settings, eventsBetween(records, ...range), ...range, wanted),
    );
    return c.json({ slots: slots.slice(0, wanted.count) });
  });

  // Nothing here has a provider behind it.
  app.post('/v1/calendar/sync', (c) => c.json({ ok: true }));
}
