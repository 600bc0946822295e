import { useWindowDimensions } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { colors } from '#/design/theme';
import type { StudyPlace } from '#/features/chat/chat-slots';
import { askRuvo } from '#/features/learning/ask-ruvo';

/** Below this, its words would leave no room for the title beside them. */
const NARROW = 360;

/** Stands in a header, and begins a chat about what the screen shows. */
export function AskRuvoButton({ about }: { about: StudyPlace }) {
  const isNarrow = useWindowDimensions().width < NARROW;
  const ask = () => askRuvo(about);
  const icon = 'chatbubble-ellipses-outline';
  return isNarrow ? (
    <IconButton icon={icon} label="Ask Ruvo" color={colors.text} onPress={ask} />
  ) : (
    <Button kind="secondary" size="sm" icon={icon} title="Ask Ruvo" onPress={ask} />
  );
}
