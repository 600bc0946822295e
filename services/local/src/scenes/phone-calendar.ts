/*
 * Offers an event to the phone's calendar and falls back to the Ruvo calendar when the phone's
 * answer has `isMissing` set. The same event object serves both, so the two calendars can't
 * differ.
 */
import { addDays, atMinutes } from '@ruvo/client/time/days';
import { inZoneOf } from '../time/in-zone';
import type { Scene } from './scene';
import { book } from './time-tools';

/**
 * Minutes since midnight, as `atMinutes` takes them: 10 × 60.
 */
const TEN = 600;

export const phoneCalendar: Scene = {
  cue: 'dentist',
  shows: 'an event for your phone’s calendar, which your phone asks you about',
  play: async (ruvo) => {
    await ruvo.say('I’ll put the dentist into your phone’s calendar.');
    const event = {
      title: 'Dentist',
      start: inZoneOf(ruvo.account, () => new Date(atMinutes(addDays(Date.now(), 2), TEN)).toISOString()),
      location: '12 Harbour Street',
      notes: 'Bring the insurance card.',
    };
    const { ok, error, isMissing } = await ruvo.usePhone('phone.calendar.create', event);
    if (ok) return ruvo.say('It’s in your calendar.');
    // Any other failure ends the scene here, without a booking in the Ruvo calendar.
    if (!isMissing) return ruvo.say(`That didn’t work: ${error}`);
    await book(ruvo, event);
    await ruvo.say(`${error} So it’s in your Ruvo calendar instead.`);
  },
};
