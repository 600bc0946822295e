/*
 * Turns a workspace, or its absence, into the texts of a small chip. The visible label uses the
 * full title while the spoken one uses the plain name, and the plus sign of the offer is left out
 * of speech.
 */
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { Chip } from '#/design/buttons/Chip';
import { verbatim } from '#/design/text/verbatim';
import { wsTitle } from '#/features/workspaces/state/workspace-lists';
import { tr, trf } from '#/i18n/lookup';

interface WorkspaceChipProps {
  workspace: SessionWorkspace | null;
  /** Its sheet is open. */
  open: boolean;
  onPress: () => void;
}

/** Names a chat's workspace, or offers one. */
export const WorkspaceChip = ({ workspace, ...chip }: WorkspaceChipProps) => (
  <Chip
    {...chip}
    size={24}
    maxWidth={200}
    label={verbatim(workspace ? wsTitle(workspace) : `+ ${tr('Add to workspace')}`)}
    accessibilityLabel={
      workspace ? verbatim(trf('Workspace: {name}', { name: workspace.name })) : 'Add to workspace'
    }
  />
);
