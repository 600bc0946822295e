import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';

/** Nobody waits for longer before they are asked whether they are sure. */
const PATIENCE_MS = 2000;

/** What to say before messages go, and their files stay public. Empty where no file is, or nobody can tell in time. */
export async function linksStay(): Promise<string> {
  const links = await withTimeLimit(clock, PATIENCE_MS, () => ostrel.listFileLinks()).catch(() => []);
  return links.length > 0
    ? tr('Public links to files of this chat, if any, keep working until they expire.')
    : '';
}
