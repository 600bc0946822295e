import { isAbort } from '@ruvo/client/calls/abort-error';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { failureText } from '#/state/connection/friendly';
import type { Note } from '#/state/records/kept-changes';

/** Tells whoever made a change why nothing came of it. Gives null in its place. */
export function tellFailure(error: unknown): null {
  if (!isAbort(error)) toast(whyNotChanged(error), 'alert-circle');
  return null;
}

/** The reason stands behind it, in two lines. */
const NAME_MAX = 24;

/** What was told of lately, by the reason. */
const told = new Map<string, Set<string>>();
const TOLD_MS = 10_000;
let forgetTold = () => {};

/**
 * For who changed something before the app ended, and may look at something else by now: names what it was, and stays for a
 * while. One notice hides another, so the last one tells of all.
 */
export function tellLost(error: unknown, { from, wish }: Pick<Note, 'from' | 'wish'>) {
  const { title, name } = { ...recordOf(wish), ...recordOf(from) };
  const about = textOf(title ?? name);
  const short = about.length > NAME_MAX ? `${cutText(about, NAME_MAX).trimEnd()}…` : about;
  const why = tr(whyNotChanged(error));
  told.set(why, new Set(told.get(why)).add(short));
  const lines = [...told].map(([reason, names]) => joined(...names, reason));
  toast(verbatim(lines.join('\n')), 'alert-circle', { lasts: true });
  forgetTold();
  forgetTold = clock.after(TOLD_MS, () => told.clear());
}

const whyNotChanged = (error: unknown): string =>
  error instanceof OstrelApiError && error.code === 'needs_access'
    ? 'Allow Ruvo to edit this calendar in Connections'
    : failureText(error);
