import { useEffect, useState } from 'react';
import { EMPTY_FORM } from './sign-in-form';
import { keepForm, keptForm } from './sign-in-notes';

/** The form stands as it was left, even when the app has ended since. */
export function useKeptForm() {
  const [form, setForm] = useState(EMPTY_FORM);
  useEffect(() => {
    void keptForm().then((kept) => kept && setForm((current) => (current === EMPTY_FORM ? kept : current)));
  }, []);
  useEffect(() => {
    if (form !== EMPTY_FORM) void keepForm(form);
  }, [form]);
  return [form, setForm] as const;
}
