/*
 * Shows placeholder rows until the workspaces are loaded, or the failure with a retry.
 */
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { workspaces } from '#/features/workspaces/state/workspaces';

/** In place of the workspaces while nobody knows them. */
export function NoWorkspaces() {
  const { isLoaded, failure } = workspaces.use((state) => state);
  // Loaded wins over `failure`, so a later reload that fails shows nothing here.
  if (isLoaded) return null;
  if (!failure) return <SkeletonRows n={6} />;
  return (
    <NotLoaded
      title="Your workspaces couldn't be loaded"
      body={failure}
      onRetry={() => void workspaces.reload()}
    />
  );
}
