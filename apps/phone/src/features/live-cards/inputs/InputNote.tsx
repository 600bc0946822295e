import { FieldNote } from '#/design/fields/FieldNote';
import { verbatim } from '#/design/text/verbatim';
import { useCard } from '#/features/live-cards/card/card-scope';
import { errorText } from '#/features/live-cards/card/error-text';

/** What is wrong with an input of this card, for whoever fills it in. */
export function useInputError(inputId: string) {
  const { errors, spec } = useCard();
  const error = errors.get(inputId);
  return error && verbatim(errorText(error, spec, inputId));
}

interface InputNoteProps {
  inputId: string;
  help?: string | null;
}

/** Stands under inputs that have no note of their own. */
export const InputNote = ({ inputId, help }: InputNoteProps) => (
  <FieldNote error={useInputError(inputId)} help={help ? verbatim(help) : undefined} />
);
