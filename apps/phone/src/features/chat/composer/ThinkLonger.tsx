import { Chip } from '#/design/buttons/Chip';
import { thinkingPref } from '#/state/outbox/chat-metadata';

/** Lets the assistant think longer about every message that is sent from this phone. */
export function ThinkLonger() {
  const on = thinkingPref.use();
  return (
    <Chip
      label="Think longer"
      icon={on ? 'bulb' : 'bulb-outline'}
      on={on}
      accessibilityLabel={on ? 'Thinking on' : 'Thinking off'}
      onPress={() => thinkingPref.set(!on)}
    />
  );
}
