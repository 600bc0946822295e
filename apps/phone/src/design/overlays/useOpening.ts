import { useState } from 'react';

/** Runs while drawing, each time a sheet opens: it begins anew then. */
export function useOpening(open: boolean, begin: () => void) {
  const [wasOpen, setWasOpen] = useState(false);
  if (open === wasOpen) return;
  setWasOpen(open);
  if (open) begin();
}
