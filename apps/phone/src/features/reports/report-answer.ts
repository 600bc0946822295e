/*
 * Sends a report about one answer at once, without the sheet, and tells the outcome by a toast. It
 * leaves the report that somebody is writing alone, and a failed one is neither kept nor tried
 * again.
 */
import { newId } from '@ruvo/client/transcript/new-id';
import { toast } from '#/design/overlays/toast';
import { getState } from '#/state/account/account-store';
import { isOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { deviceFacts } from './device-facts';
import { buildContentReport, toPayload } from './report';

/** Tells the makers of the app that an answer was wrong: which one, not what it said. */
export async function reportAnswer(answerId: string, screen: string) {
  const { signedIn, instance } = getState();
  // New at each call, so reporting the same answer twice makes two reports.
  const id = newId('rep');
  const env = {
    ...deviceFacts(),
    online: isOnline(),
    screen,
    signedIn,
    instanceStatus: instance?.status ?? null,
  };
  // The payload is built inside the try as well, so an error there also ends in the toast and the
  // caller gets no rejection.
  try {
    await ostrel.sendFeedback(id, toPayload(buildContentReport(id, answerId, undefined, env)));
    toast('Thanks. We got the report.');
  } catch {
    toast("Couldn't send the report.", 'alert-circle');
  }
}
