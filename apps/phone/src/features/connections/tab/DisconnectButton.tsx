import { Button } from '#/design/buttons/Button';
import { speak } from '#/design/text/speak';
import type { ConnectionCard } from '#/features/connections/connection-cards';

interface DisconnectButtonProps {
  card: ConnectionCard;
  isBusy: boolean;
  onPress: (card: ConnectionCard) => Promise<void>;
}

export const DisconnectButton = ({ card, isBusy, onPress }: DisconnectButtonProps) => (
  <Button
    kind="ghost"
    size="sm"
    title="Disconnect"
    accessibilityLabel={speak('Disconnect', card.name)}
    busy={isBusy}
    onPress={() => void onPress(card)}
  />
);
