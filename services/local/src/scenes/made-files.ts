/*
 * Plays a scene that keeps three files made in code, shares one of them by link and then lists all
 * three in a message. `ruvo.keep` has to run first, because the sharing step and the list need the
 * `path` and `id` it returns. The constants stand below the scene, which works because they are
 * read when `play` runs and not when it is defined.
 */
import { madeSound } from '@ruvo/client/testing/made-sound';
import { madePdf } from '../made-pdf';
import { madePng } from '../made-png';
import { EVENING_SIZE, paintEvening } from './evening';
import type { Scene } from './scene';

export const madeFiles: Scene = {
  cue: 'some files',
  shows: 'a picture, a PDF and a sound file that it made, and a public link',
  play: async (ruvo) => {
    await ruvo.say(
      'I painted the river as it looks at eight, wrote the plan down and added a tune for the way.',
    );
    const picture = ruvo.keep(paintEvening(), {
      name: 'evening.png',
      mime: 'image/png',
      ...EVENING_SIZE,
    });
    const plan = ruvo.keep(madePdf('An evening by the river', PLAN), {
      name: 'plan.pdf',
      mime: 'application/pdf',
      pages: 1,
      thumb: madePng(90, 120, pageAt),
    });
    const tune = ruvo.keep(madeSound(TUNE), { name: 'tune.wav', mime: 'audio/wav' });
    await ruvo.use('share_file', { path: plan.path }, { id: plan.id, link: ruvo.link(plan.id) });
    await ruvo.say(
      `${[picture, plan, tune].map(({ path }) => `MEDIA:${path}`).join('\n')}\n\nWhoever has the link can read the plan for a week.`,
    );
  },
};

const PLAN = [
  '18:30  Meet at the bridge',
  '19:00  The boat leaves',
  '20:10  The sun sets behind the hills',
  '21:00  Dinner at the Lantern, a table for four',
];

const TUNE = [392, 494, 587, 784, 587, 494, 440, 523, 659, 880, 659, 523, 494, 587, 784, 988];

const PAPER = [255, 255, 255] as const;
const INK = [150, 150, 160] as const;

/** Lines of writing, as they look from afar. */
const pageAt = (x: number, y: number) => {
  const line = Math.floor((y - 14) / 12);
  const isWritten = line >= 0 && line < 6 && (y - 14) % 12 < (line === 0 ? 6 : 3);
  return isWritten && x > 12 && x < 74 - 9 * (line % 3) ? INK : PAPER;
};
