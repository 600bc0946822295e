/*
 * Draws the chip that names the chat's model tier and passes `busy`, `open` and `onPress` straight
 * on to `Chip`. Its icon tells something else: whether longer thinking is turned on.
 */
import type { ModelState } from '@ruvo/client/chats/sessions-domain';
import { Chip } from '#/design/buttons/Chip';
import { Icon } from '#/design/icons/Icon';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { tr, trf } from '#/i18n/lookup';
import { tierName } from '#/i18n/tier-name';
import { thinkingPref } from '#/state/outbox/chat-metadata';

interface ModelPillProps {
  state: ModelState;
  /** Its icon says it alone. */
  isShort?: boolean;
  busy: boolean;
  /** Its sheet is open. */
  open: boolean;
  onPress: () => void;
}

export function ModelPill({ state, isShort, ...chip }: ModelPillProps) {
  const thinksLonger = thinkingPref.use();
  // This follows `choice`, not `effective`: a chat on the default has null here and doesn't show
  // the tier behind it. The spoken label keeps the name when `isShort` hides it.
  const tier = tr(tierName(state.choice));
  return (
    <Chip
      {...chip}
      caret
      label={isShort ? undefined : verbatim(tier)}
      accessibilityLabel={verbatim(trf('Model in this chat: {tier}', { tier }))}
      leading={
        <Icon
          name={thinksLonger ? 'sparkles' : 'sparkles-outline'}
          size={16}
          color={thinksLonger ? colors.accentStrong : colors.textDim}
        />
      }
    />
  );
}
