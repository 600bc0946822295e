/*
 * Edits the page and the price limit of a price watch. Both values stay the text that was typed,
 * and are read here just to tell whether something is wrong. CheckedField holds that message back
 * while its field has the focus. An empty page gets no message, though a price that readAmount
 * can't read does.
 */
import { type ComponentProps, useState } from 'react';
import { Field } from '#/design/fields/Field';
import { verbatim, type Words } from '#/design/text/verbatim';
import { PRODUCT_PAGE } from '#/features/automations/templates';
import { readAmount } from '#/i18n/read-amount';
import { pageLink } from './page-link';
import type { TriggerFormProps } from './trigger-form';

/** The page whose price is watched. */
export const PriceFields = ({ form: { page, price }, onChange }: TriggerFormProps) => (
  <>
    <CheckedField
      label="Product page"
      placeholder={verbatim(PRODUCT_PAGE)}
      keyboardType="url"
      maxLength={2000}
      value={page}
      onChangeText={(page) => onChange({ page })}
      wrong={page.trim() && !pageLink(page) ? 'Paste the link of the page.' : undefined}
    />
    <CheckedField
      label="Price falls below"
      keyboardType="decimal-pad"
      maxLength={20}
      value={price}
      onChangeText={(price) => onChange({ price })}
      wrong={readAmount(price) ? undefined : 'Write an amount like 1500 or 12.50.'}
    />
  </>
);

/** Says what is wrong once its writer has gone on. */
function CheckedField({ wrong, ...field }: ComponentProps<typeof Field> & { wrong?: Words }) {
  // Each field has its own, so writing in one doesn't hide the message of the other.
  const [isWriting, setWriting] = useState(false);
  // The error and both handlers come after the spread, so they win over any of the same name
  // passed in by a caller.
  return (
    <Field
      {...field}
      error={isWriting ? undefined : wrong}
      onFocus={() => setWriting(true)}
      onBlur={() => setWriting(false)}
    />
  );
}
