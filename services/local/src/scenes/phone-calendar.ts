import type { Scene } from './scene';

/** At ten in the morning. */
function inTwoDays(): Date {
  const day = new Date();
  day.setDate(day.getDate() + 2);
  day.setHours(10, 0, 0, 0);
  return day;
}

export const phoneCalendar: Scene = {
  cue: 'dentist',
  shows: 'an event for your phone’s calendar, which your phone asks you about',
  play: async (ruvo) => {
    await ruvo.say('I’ll put the dentist into your phone’s calendar.');
    const { ok, error } = await ruvo.usePhone('phone.calendar.create', {
      title: 'Dentist',
      start: inTwoDays().toISOString(),
      location: '12 Harbour Street',
      notes: 'Bring the insurance card.',
    });
    await ruvo.say(ok ? 'It’s in your calendar.' : `That didn’t work: ${error}`);
  },
};
