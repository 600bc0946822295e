import type { FormField } from '@ruvo/protocol/live-cards/card-spec';
import { verbatim } from '#/design/text/verbatim';

/** A star marks what must be filled in. */
export const fieldLabel = ({ label, required }: FormField) => verbatim(required ? `${label} *` : label);
