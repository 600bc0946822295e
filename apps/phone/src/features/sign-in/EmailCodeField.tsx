import { Field, type FieldProps } from '#/design/fields/Field';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { trf } from '#/i18n/lookup';
import { codeIn } from './sign-in-form';

export const CODE_DIGITS = 6;

interface EmailCodeFieldProps extends Pick<FieldProps, 'formError'> {
  label: Words;
  value: string;
  onChange: (code: string) => void;
  onSubmit: () => void;
  /** Only a test server tells it. */
  testCode?: string;
}

/** Takes the code that was e-mailed, however it is typed or pasted. */
export const EmailCodeField = ({
  label,
  value,
  onChange,
  onSubmit,
  testCode,
  formError,
}: EmailCodeFieldProps) => (
  <>
    <Field
      label={label}
      formError={formError}
      placeholder="123456"
      keyboardType="number-pad"
      autoComplete="one-time-code"
      textContentType="oneTimeCode"
      autoFocus
      value={value}
      onChangeText={(typed) => onChange(codeIn(typed).slice(0, CODE_DIGITS))}
      onSubmitEditing={() => value.length === CODE_DIGITS && onSubmit()}
    />
    {testCode ? (
      <Text style={type.caption}>{verbatim(trf('Staging code: {code}', { code: testCode }))}</Text>
    ) : null}
  </>
);
