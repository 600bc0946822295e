import { useState } from 'react';
import { SheetPanel, type SheetPanelProps } from './SheetPanel';
import { useMayEnter } from './sheet-turns';

type SheetProps = Omit<SheetPanelProps, 'onGone'>;

/**
 * The app's one overlay for editing, choosing and confirming. It never closes itself: it asks through `onClose`, and
 * leaves when `open` turns false, its content still in place until it is out of sight.
 */
export function Sheet(props: SheetProps) {
  const [mounted, setMounted] = useState(false);
  const mayEnter = useMayEnter();
  if (props.open && !mounted && mayEnter) setMounted(true);
  return mounted ? <SheetPanel {...props} onGone={() => setMounted(false)} /> : null;
}
