/*
 * Words the notices that say when to leave and the banner of a place reminder. Each sentence is a
 * template that `trf` fills, so the slot names in braces must match the keys passed with it.
 */
import type { LeaveNudge } from '@ruvo/client/places/leave-nudges';
import type { PlaceReminder } from '@ruvo/client/places/place-reminders';
import { fmtTime } from '@ruvo/client/time/time-formats';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';

/**
 * Keyed by `estimate.mode`. The filled phrase goes into the body as `{way}`, for instance "about
 * 12 min walk, estimated, no live traffic".
 */
const WAYS = {
  walk: 'about {n} min walk, estimated, no live traffic',
  drive: 'about {n} min drive, estimated, no live traffic',
};

export function nudgeCopy({ title, startMs, estimate, late }: LeaveNudge) {
  const start = fmtTime(startMs);
  const way = trf(WAYS[estimate.mode], { n: estimate.minutes });
  return late
    ? {
        title: trf('Time to go: {title}', { title }),
        body: trf('Starts at {start}. It is {way}.', { start, way }),
      }
    : {
        title: trf('Time to leave for {title}', { title }),
        body: trf('Leave now to arrive on time for {start} ({way}).', { start, way }),
      };
}

/** `others` wait to be shown after it. */
export const reminderCopy = ({ placeName, text }: PlaceReminder, others: number) => ({
  title: trf('You are near {place}', { place: placeName }),
  body: others > 0 ? trf('{text} (+{n} more)', { text: inOnePiece(text), n: others }) : text,
});
