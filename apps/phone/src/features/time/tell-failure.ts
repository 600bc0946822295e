import { isAbort } from '@ruvo/client/calls/abort-error';
import { toast } from '#/design/overlays/toast';
import { errorText } from './error-text';

/** Tells whoever made a change why nothing came of it. Gives null in its place. */
export function tellFailure(error: unknown): null {
  if (!isAbort(error)) toast(errorText(error), 'alert-circle');
  return null;
}
