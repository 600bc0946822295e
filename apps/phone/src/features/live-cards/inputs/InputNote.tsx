import type { FormError } from '@ruvo/protocol/live-cards/form-errors';
import { FieldNote } from '#/design/fields/FieldNote';
import { verbatim } from '#/design/text/verbatim';
import { useCard } from '#/features/live-cards/card/card-scope';
import { errorText } from '#/features/live-cards/card/error-text';

interface InputNoteProps {
  inputId: string;
  error?: FormError;
  help?: string | null;
}

/** Stands under inputs that have no note of their own. */
export const InputNote = ({ inputId, error, help }: InputNoteProps) => (
  <FieldNote error={useErrorText(inputId, error)} help={help ? verbatim(help) : undefined} />
);

/** What is wrong with an input, for whoever fills it in. */
export function useErrorText(inputId: string, error: FormError | undefined) {
  const { spec } = useCard();
  return error && verbatim(errorText(error, spec, inputId));
}
