import { useState } from 'react';

/** The value, or the last that there was: a sheet is still in sight when what it is about has been let go. */
export function useLast<T>(value: T | null | undefined): T | null {
  const [last, setLast] = useState<T | null>(value ?? null);
  if (value && value !== last) setLast(value);
  return value ?? last;
}
