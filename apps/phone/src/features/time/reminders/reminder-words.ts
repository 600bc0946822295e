import { inWords } from '@ruvo/client/time/event-reminders';
import { trf } from '#/i18n/lookup';

const SEPARATOR = ' · ';

/** What a reminder says, which begins with how long it is until the event: here, in the reader's language. */
export function withLead(body: string, minutes: number | null): string {
  const [, ...rest] = body.split(SEPARATOR);
  return [...(minutes === null ? [] : [leadWords(minutes)]), ...rest].join(SEPARATOR);
}

function leadWords(minutes: number): string {
  // In the digits of the hours that follow.
  const [a = '', b = ''] =
    inWords(minutes)
      .match(/\d+/g)
      ?.map((count) => Number(count).toLocaleString()) ?? [];
  const template = inWords(minutes).replace(/\d+/, '{a}').replace(/\d+/, '{b}');
  return trf(template, { a, b });
}
