import { handoffKey, type KnownTab } from '@ruvo/client/remote-browser/tabs';
import { Button } from '#/design/buttons/Button';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { useSelected } from '#/state/useSelected';

interface DoneButtonProps {
  pane: BrowserPane;
  tab: KnownTab;
}

/** Hands a page back to the assistant. */
export function DoneButton({ pane, tab }: DoneButtonProps) {
  const isReturning = useSelected(pane.returning, (keys) => keys.has(handoffKey(tab)));
  return (
    <Button
      title="Done"
      accessibilityLabel="Done with the page"
      size="sm"
      busy={isReturning}
      onPress={() => void pane.giveBack(tab)}
    />
  );
}
