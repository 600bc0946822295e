import { stoppedLabel } from '@ruvo/client/transcript/markers';
import type { Turn } from '@ruvo/client/transcript/turns';
import { verbatim } from '#/design/text/verbatim';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';

/** What a stopped answer says of itself. Why it stopped is a text of its own. */
export function stoppedWords({ stopReason }: Pick<Turn, 'stopReason'>) {
  const [stopped = '', reason] = stoppedLabel(stopReason).split(/: (.*)/s);
  return verbatim(reason ? named(tr(stopped), tr(reason)) : tr(stopped));
}
