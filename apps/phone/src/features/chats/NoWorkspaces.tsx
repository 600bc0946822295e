import { SkeletonRows } from '#/design/status/SkeletonRows';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { loadWorkspaces } from '#/features/workspaces/state/workspace-loads';
import { useWorkspaces } from '#/features/workspaces/state/workspaces-store';

/** In place of the workspaces while nobody knows them. */
export function NoWorkspaces() {
  const isKnown = useWorkspaces(({ list }) => list !== null);
  const failure = useWorkspaces((state) => state.failure);
  if (isKnown) return null;
  if (!failure) return <SkeletonRows n={6} />;
  return (
    <NotLoaded
      title="Your workspaces couldn't be loaded"
      body={failure}
      onRetry={() => void loadWorkspaces()}
    />
  );
}
