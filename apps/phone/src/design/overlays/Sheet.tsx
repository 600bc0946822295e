import { useEffect, useEffectEvent, useState } from 'react';
import { SheetPanel, type SheetPanelProps } from './SheetPanel';
import { useMayEnter } from './sheet-turns';

interface SheetProps extends Omit<SheetPanelProps, 'onGone'> {
  /** It has left the screen, and others of the phone's own may come. */
  onGone?: () => void;
}

/**
 * The app's one overlay for editing, choosing and confirming. It never closes itself: it asks through `onClose`, and
 * leaves when `open` turns false, its content still in place until it is out of sight.
 */
export function Sheet({ onGone, ...panel }: SheetProps) {
  const [mounted, setMounted] = useState(false);
  const mayEnter = useMayEnter();
  if (panel.open && !mounted && mayEnter) setMounted(true);
  const gone = useEffectEvent(() => onGone?.());
  useEffect(() => {
    if (mounted) return () => gone();
  }, [mounted]);
  return mounted ? <SheetPanel {...panel} onGone={() => setMounted(false)} /> : null;
}
