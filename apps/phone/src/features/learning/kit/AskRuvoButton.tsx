import { Button } from '#/design/buttons/Button';
import type { StudyPlace } from '#/features/chat/chat-slots';
import { askRuvo } from '#/features/learning/ask-ruvo';

/** Stands in a header, and begins a chat about what the screen shows. */
export const AskRuvoButton = ({ about }: { about: StudyPlace }) => (
  <Button
    kind="secondary"
    size="sm"
    icon="chatbubble-ellipses-outline"
    title="Ask Ruvo"
    onPress={() => askRuvo(about)}
  />
);
