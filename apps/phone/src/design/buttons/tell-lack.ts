import { toast } from '#/design/overlays/toast';
import type { Words } from '#/design/text/verbatim';

/** What a press does while something is missing. */
export const tellLack = (lack: Words) => () => toast(lack, 'alert-circle');
