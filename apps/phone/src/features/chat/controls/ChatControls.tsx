import { useState } from 'react';
import { PermissionPill } from './approval-mode/PermissionPill';
import { PermissionSheet } from './approval-mode/PermissionSheet';
import { useApprovalMode } from './approval-mode/useApprovalMode';
import { ModelPill } from './model/ModelPill';
import { ModelSheet } from './model/ModelSheet';
import { useModelChoice } from './model/useModelChoice';
import type { ChoosingChat } from './useChatChoice';

/** How Ruvo works in the chat: what it asks before, and which model answers. */
export function ChatControls({ chat }: { chat: ChoosingChat }) {
  const approvals = useApprovalMode(chat);
  const model = useModelChoice(chat);
  const [open, setOpen] = useState<'approvals' | 'model' | null>(null);
  const close = () => setOpen(null);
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
