import type { FormField } from '@ruvo/protocol/live-cards/card-spec';
import { fieldBounds, holdsNumber } from '@ruvo/protocol/live-cards/number-fields';
import { textForm } from '@ruvo/protocol/live-cards/text-form';
import type { FieldKind } from '@ruvo/protocol/live-cards/ui-words';
import type { KeyboardTypeOptions } from 'react-native';
import { Field } from '#/design/fields/Field';
import { verbatim } from '#/design/text/verbatim';
import { type CardInput, useCard } from '#/features/live-cards/card/card-scope';
import { withPoint } from '#/i18n/with-point';
import { fieldLabel } from './field-label';
import { useErrorText } from './InputNote';

const PLACEHOLDERS: ReadonlyMap<FieldKind, string> = new Map([
  ['date', 'YYYY-MM-DD'],
  ['time', 'HH:MM'],
  ['datetime', 'YYYY-MM-DD HH:MM'],
  ['rating', '1-5'],
]);

interface TypedFieldProps extends CardInput {
  f: FormField;
}

/** A field of a form that is filled in by typing. Its value stays the text as it was typed. */
export function TypedField({ f, value, error }: TypedFieldProps) {
  const { setValue, locked } = useCard();
  const { id, kind, placeholder, help, maxLength } = f;
  const isProse = kind === 'text' || kind === 'longtext';
  const hint = placeholder ?? PLACEHOLDERS.get(kind);
  return (
    <Field
      label={fieldLabel(f)}
      value={textForm(value ?? '')}
      onChangeText={(text) => setValue(id, holdsNumber(f) ? withPoint(text) : text)}
      editable={!locked}
      placeholder={hint ? verbatim(hint) : undefined}
      help={help ? verbatim(help) : undefined}
      error={useErrorText(id, error)}
      // One line would hide how a long text of the assistant's ends, and it goes out as its reader's own words.
      multiline={kind === 'longtext' || /\n|.{31}/.test(textForm(f.value ?? ''))}
      maxLength={typeof maxLength === 'number' ? maxLength : undefined}
      keyboardType={keyboardFor(f)}
      autoCapitalize={isProse ? 'sentences' : 'none'}
      autoCorrect={isProse}
      style={locked && { opacity: 0.6 }}
    />
  );
}

function keyboardFor(field: FormField): KeyboardTypeOptions {
  // A pad of digits has no minus sign.
  if (holdsNumber(field))
    return (fieldBounds(field).min ?? 0) < 0 ? 'numbers-and-punctuation' : 'decimal-pad';
  return field.kind === 'text' || field.kind === 'longtext' ? 'default' : 'numbers-and-punctuation';
}
