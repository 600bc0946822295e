/*
 * Offers the actions for a whole workspace in one sheet: rename, emoji, pin, pause or finish,
 * archive and delete. Plain changes close the sheet and then save, while actions that open
 * something else are handed to useFollowUp, whose onGone the sheet gets. The `next` state decides
 * which of the two further sheets is open. A rename that was given back after a failure is looked
 * up by workspace id and handed to the rename sheet as its beginning.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import { useState } from 'react';
import { confirm } from '#/design/overlays/dialog';
import { RenameSheet } from '#/design/overlays/RenameSheet';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { toast } from '#/design/overlays/toast';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { verbatim } from '#/design/text/verbatim';
import { doOrTell } from '#/features/shared/do-or-tell';
import { tellFailure } from '#/features/time/tell-failure';
import { EmojiPicker } from '#/features/workspaces/sheets/EmojiPicker';
import { soon } from '#/features/workspaces/state/soon';
import { NAME_MAX } from '#/features/workspaces/state/workspace-lists';
import { deleteWorkspace, updateWorkspace } from '#/features/workspaces/state/workspaces';
import { DELETE_WORKSPACE } from '#/i18n/examples';
import { trf } from '#/i18n/lookup';
import { friendly } from '#/state/connection/friendly';
import { forget, useGivenBack } from '#/state/records/kept-changes';

interface WorkspaceMenuProps {
  workspace: Workspace;
  open: boolean;
  onClose: () => void;
}

/**
 * Taken from updateWorkspace's second parameter, so the changes offered here are type-checked
 * against what it accepts.
 */
type Patch = Parameters<typeof updateWorkspace>[1];

/** All that can be done to a workspace as a whole. */
export function WorkspaceMenu({ workspace, open, onClose }: WorkspaceMenuProps) {
  const { id, name, emoji, pinned, archived, status } = workspace;
  // One value for both sheets, so they can't be open together; null means neither.
  const [next, setNext] = useState<'rename' | 'emoji' | null>(null);
  const { follow, onGone } = useFollowUp();
  // Every status other than 'active' gets the single option that writes 'active' back: 'done'
  // labels it Reopen, anything else Resume.
  const isActive = status === 'active';
  /** A name that couldn't be saved. */
  const refused = useGivenBack().find((one) => one.of === 'workspaces' && one.id === id);

  // Gives back a handler and doesn't run at once, so a patch such as `{ pinned: !pinned }` is
  // built from the value that was rendered. The sheet closes before the saving starts. The toast
  // needs both a saved change and a text; pinning passes no text, so its success is silent.
  const change = (patch: Patch, told?: string) => async () => {
    onClose();
    const isChanged = await doOrTell("Couldn't save", () => updateWorkspace(workspace, patch));
    if (isChanged && told) toast(told);
  };
  // The act is handed over before onClose, so it is already waiting when the sheet goes and
  // reports onGone. The other order could let the sheet go with nothing to follow it.
  const then = (act: () => void) => () => {
    follow(act);
    onClose();
  };
  return (
    <>
      <Sheet open={open} onClose={onClose} onGone={onGone} title={verbatim(name)}>
        <SheetOption icon="pencil-outline" label="Rename" onPress={then(() => setNext('rename'))} />
        <SheetOption icon="happy-outline" label="Change emoji" onPress={then(() => setNext('emoji'))} />
        <SheetOption
          icon="pin-outline"
          label={pinned ? 'Unpin' : 'Pin'}
          onPress={change({ pinned: !pinned })}
        />
        {isActive ? (
          <>
            <SheetOption
              icon="pause-circle-outline"
              label="Pause"
              onPress={change({ status: 'paused' }, 'Paused')}
            />
            <SheetOption
              icon="checkmark-circle-outline"
              label="Mark done"
              onPress={change({ status: 'done' }, 'Marked done')}
            />
          </>
        ) : (
          <SheetOption
            icon="play-circle-outline"
            label={status === 'done' ? 'Reopen' : 'Resume'}
            onPress={change({ status: 'active' }, 'Resumed')}
          />
        )}
        <SheetOption
          icon="archive-outline"
          label={archived ? 'Unarchive' : 'Archive'}
          onPress={change({ archived: !archived }, archived ? 'Unarchived' : 'Archived')}
        />
        <SheetOption
          icon="trash-outline"
          tone="danger"
          label="Delete"
          onPress={then(() => void askToDelete(workspace))}
        />
      </Sheet>
      <RenameSheet
        open={next === 'rename'}
        title="Rename workspace"
        placeholder="Workspace name"
        name={name}
        begun={refused && (refused.wish as Patch).name}
        maxLength={NAME_MAX}
        onRename={(newName) => soon(updateWorkspace(workspace, { name: newName }), tellFailure)}
        failureText={friendly}
        onClose={() => {
          setNext(null);
          // Closing also drops the name that was given back; if it were kept, `refused` would
          // still be found and begin the next rename with the old attempt.
          if (refused) void forget(refused.key);
        }}
      />
      <Sheet open={next === 'emoji'} onClose={() => setNext(null)} title="Change emoji">
        <EmojiPicker
          value={emoji}
          onChange={(chosen) => {
            // The picker goes at once and the saving runs on without it, so a failure is told by
            // doOrTell and not in the sheet.
            setNext(null);
            void doOrTell("Couldn't save", () => updateWorkspace(workspace, { emoji: chosen }));
          }}
        />
      </Sheet>
    </>
  );
}

async function askToDelete(workspace: Workspace) {
  const { name } = workspace;
  const isSure = await confirm({
    title: 'Delete this workspace?',
    message: verbatim(trf(DELETE_WORKSPACE, { name })),
    action: 'Delete',
    destructive: true,
  });
  // Nothing is sent without a yes, and the toast comes only after the deletion has succeeded.
  // Leaving the screen isn't done here: useWorkspace sees that the row is gone and does that.
  if (isSure && (await doOrTell("Couldn't delete", () => deleteWorkspace(workspace)))) {
    toast(verbatim(trf('Deleted {name}', { name })));
  }
}
