import { Button } from '#/design/buttons/Button';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { loadWorkspaces } from '#/features/workspaces/state/workspace-loads';
import { useWorkspaces } from '#/features/workspaces/state/workspaces-store';

/** In place of the workspaces while nobody knows them. */
export function NoWorkspaces() {
  const isKnown = useWorkspaces(({ list }) => list !== null);
  const failure = useWorkspaces((state) => state.failure);
  if (isKnown) return null;
  if (!failure) return <SkeletonRows n={6} />;
  return (
    <Empty
      icon="alert-circle-outline"
      title="Your workspaces couldn't be loaded"
      body={failure}
      action={<Button kind="secondary" title="Try again" onPress={() => void loadWorkspaces()} />}
    />
  );
}
