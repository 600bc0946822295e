// What the keyboard and password managers need to know of a field.

import type { TextInputHandle } from '#/design/fields/TextInput';
import { IS_E2E } from '#/state/connection/server-choice';

type Handle = { readonly current: TextInputHandle | null };

/** The keyboard's own key leads to the field after this one. */
export const next = (field: Handle) =>
  ({ enterKeyHint: 'next', blurOnSubmit: false, onSubmitEditing: () => field.current?.focus() }) as const;

/** It sends the form, and leaves the field in hand in case it has to be mended. */
export const last = (submit: () => void) =>
  ({ enterKeyHint: 'go', blurOnSubmit: false, onSubmitEditing: submit }) as const;

/** Password managers offer what they know, or to make up a new one. */
export const secret = (isNew: boolean) =>
  ({
    secureTextEntry: true,
    autoComplete: IS_E2E ? undefined : isNew ? 'new-password' : 'current-password',
  }) as const;
