/*
 * Draws the chip that names the approval mode in effect and reports a press on it. The visible and
 * the spoken label share the text of chipLabel, so both tell when the mode is this chat's own.
 */
import type { ApprovalModeState } from '@ruvo/client/chats/chat-runs';
import { Chip } from '#/design/buttons/Chip';
import { Icon } from '#/design/icons/Icon';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { MODE_ICON } from '#/features/approvals/mode-words';
import { trf } from '#/i18n/lookup';
import { chipLabel } from './approval-state';

interface PermissionPillProps {
  state: ApprovalModeState;
  busy: boolean;
  /** Its sheet is open. */
  open: boolean;
  onPress: () => void;
}

export function PermissionPill({ state, ...chip }: PermissionPillProps) {
  const mode = chipLabel(state);
  // Goes by the mode in effect, so the warning colour shows whether "auto" comes from the chat or
  // from the default.
  const isAuto = state.effective === 'auto';
  return (
    <Chip
      {...chip}
      caret
      maxWidth={150}
      label={verbatim(mode)}
      accessibilityLabel={verbatim(trf('Approvals: {mode}', { mode }))}
      leading={
        <Icon name={MODE_ICON[state.effective]} size={16} color={isAuto ? colors.warnText : colors.textDim} />
      }
    />
  );
}
