import type { CredentialField } from '@ruvo/protocol/connections/catalog-entry';
import { Fragment, type ReactNode, useRef } from 'react';
import { Field } from '#/design/fields/Field';
import type { TextInputHandle } from '#/design/fields/TextInput';
import { verbatim } from '#/design/text/verbatim';
import { withKeyLines } from './key-lines';
import { SECRET_FIELD } from './typed-secret';

interface SecretFieldsProps {
  fields: readonly CredentialField[];
  locked: boolean;
  onChange: (name: string, text: string) => void;
  onSubmit: () => void;
  /** Stands under the field for a site's address. */
  afterSite: ReactNode;
}

export function SecretFields({ fields, locked, onChange, onSubmit, afterSite }: SecretFieldsProps) {
  const inputs = useRef<(TextInputHandle | null)[]>([]);
  return fields.map(({ name, label, secret }, index) => {
    const isLast = index === fields.length - 1;
    const isSite = afterSite !== null && name === 'site';
    return (
      <Fragment key={name}>
        <Field
          ref={(input) => {
            inputs.current[index] = input;
          }}
          label={label}
          placeholder={secret ? verbatim('••••••••') : label}
          autoComplete="off"
          {...(secret && SECRET_FIELD)}
          keyboardType={isSite ? 'url' : undefined}
          editable={!locked}
          enterKeyHint={isLast ? 'done' : 'next'}
          submitBehavior="submit"
          onChangeText={(text) => onChange(name, withKeyLines(text))}
          onSubmitEditing={() => (isLast ? onSubmit() : inputs.current[index + 1]?.focus())}
        />
        {isSite ? afterSite : null}
      </Fragment>
    );
  });
}
