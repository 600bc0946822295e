/*
 * Checks that three texts about one event agree on when its year is named. The clock is mocked,
 * first in the year after the event and then at its very start.
 */
import '#/state/testing/mock-phone';
import { addMinutes } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { expect, test, vi } from 'vitest';
import { eventTimeText } from '#/features/thread/results/time/time-result';
import { clock } from '#/platform/clock';
import { questionAbout } from './event-actions';
import { whenOf } from './when-of';

// Vitest hoists these mocks above the imports, so they are in place before the tested modules
// load.
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/overlays/dialog', () => ({ confirm: vi.fn() }));
vi.mock('#/design/motion/useEachSecond', () => ({ useEachSecond: vi.fn() }));

test('an event in another year names it in its details, in a question and on a card', () => {
  // Months count from 0, so this is 30 December 2026 at 14:00 local time.
  const start = new Date(2026, 11, 30, 14).getTime();
  const times = { start, end: addMinutes(start, 60), allDay: false };
  const isoTimes = {
    start: new Date(start).toISOString(),
    end: new Date(times.end).toISOString(),
    allDay: false,
  };
  const event = { title: 'Tea', ...isoTimes } as CalendarEvent;
  // A function, because the texts must be made anew after each change of the clock.
  const texts = () => [whenOf(times), questionAbout(event), eventTimeText(isoTimes)];
  const now = vi.spyOn(clock, 'now').mockReturnValue(new Date(2027, 0, 3).getTime());
  for (const text of texts()) expect(text).toContain('2026');
  now.mockReturnValue(start);
  for (const text of texts()) expect(text).not.toContain('2026');
});
