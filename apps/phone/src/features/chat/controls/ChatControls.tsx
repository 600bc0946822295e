/*
 * Draws a pill for the approval mode and one for the model, and the sheet that belongs to each. A
 * pill appears once its state is there, while both sheets stay mounted and cope with a null state.
 * The width of the pills' texts is estimated to decide whether the model's pill has to be short.
 */
import { use, useState } from 'react';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { size } from '#/design/theme';
import { OptionsRoom } from '#/features/chat/composer/ComposerBox';
import { tr } from '#/i18n/lookup';
import { tierName } from '#/i18n/tier-name';
import { chipLabel } from './approval-mode/approval-state';
import { PermissionPill } from './approval-mode/PermissionPill';
import { PermissionSheet } from './approval-mode/PermissionSheet';
import { useApprovalMode } from './approval-mode/useApprovalMode';
import { ModelPill } from './model/ModelPill';
import { ModelSheet } from './model/ModelSheet';
import { useModelChoice } from './model/useModelChoice';
import type { ChoosingChat } from './useChatChoice';

/** Of a letter, as a share of the font's size. */
const LETTER = 0.56;
/** What a chip shows beside its text. */
const CHIP = 60;

/** How Ruvo works in the chat: what it asks before, and which model answers. */
export function ChatControls({ chat }: { chat: ChoosingChat }) {
  const approvals = useApprovalMode(chat);
  const model = useModelChoice(chat);
  // One value for both sheets, so that at most one of them is open.
  const [open, setOpen] = useState<'approvals' | 'model' | null>(null);
  const close = () => setOpen(null);
  const letter = LETTER * size.label * useFontScale(CHROME_MAX_SCALE);
  // A null state is dropped, so only pills that are drawn count. With texts of 5 and 8 letters and
  // 8 points a letter, they need 60 + 40 + 60 + 64 = 224; isTight is set when OptionsRoom has
  // less. A single pill is never shortened, however little room there is.
  const texts = [
    approvals.state && chipLabel(approvals.state),
    model.state && tr(tierName(model.state.choice)),
  ].filter((text) => text !== null);
  // A name that is cut off says less than its icon.
  const isTight =
    texts.reduce((sum, { length }) => sum + CHIP + length * letter, 0) > use(OptionsRoom) && texts.length > 1;
  return (
    <>
      {approvals.state ? (
        <PermissionPill
          state={approvals.state}
          busy={approvals.busy}
          open={open === 'approvals'}
          onPress={() => setOpen('approvals')}
        />
      ) : null}
      {model.state ? (
        <ModelPill
          state={model.state}
          isShort={isTight}
          busy={model.busy}
          open={open === 'model'}
          onPress={() => setOpen('model')}
        />
      ) : null}
      <PermissionSheet
        open={open === 'approvals'}
        onClose={close}
        state={approvals.state}
        onChat={approvals.setMode}
      />
      <ModelSheet open={open === 'model'} onClose={close} state={model.state} onChoice={model.setChoice} />
    </>
  );
}
