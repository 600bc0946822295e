import { useEffect, useState } from 'react';
import { EMPTY_FORM, type SignInForm } from './sign-in-form';
import { keepForm, keptForm } from './sign-in-notes';

let atStart: SignInForm | null = null;

/** Called when the app starts: the form must not change under the hands of whoever begins to type. */
export async function loadKeptForm() {
  atStart = await keptForm();
}

/** The form stands as it was left, even when the app has ended since. */
export function useKeptForm() {
  const [form, setForm] = useState(() => atStart ?? EMPTY_FORM);
  useEffect(() => {
    atStart = null;
    void keptForm().then((kept) => kept && setForm((current) => (current === EMPTY_FORM ? kept : current)));
  }, []);
  useEffect(() => {
    if (form !== EMPTY_FORM) void keepForm(form);
  }, [form]);
  return [form, setForm] as const;
}
