import { linkDate } from '@ruvo/client/files/link-texts';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { dateLocale } from '#/i18n/locale';
import { currentLocale, trf } from '#/i18n/lookup';

/** A text about a link with the day on which it expires. */
export const withDate = (template: string, expiresAt: string): Verbatim =>
  verbatim(trf(template, { date: linkDate(expiresAt, dateLocale() ?? currentLocale()) }));
