import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { FailureBar } from '#/design/status/FailureBar';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { findApproval, getWork, useWork } from '#/features/work/work-store';
import { friendly } from '#/state/connection/friendly';
import { ApprovalCard } from './ApprovalCard';

export function ApprovalScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Approval key={id} id={id} />;
}

/** One request, also after it was decided. */
function Approval({ id }: { id: string }) {
  const listed = useWork(({ approvals }) => approvals?.find((one) => one.id === id));
  /** As it was last seen; null when there is none. */
  const [last, setLast] = useState<WorkApproval | null | undefined>(listed);
  if (listed && listed !== last) setLast(listed);
  const [failure, setFailure] = useState<string>();
  const look = () => {
    setFailure(undefined);
    findApproval(id).then(
      // What was decided here keeps its outcome, however long ago the server has forgotten it.
      (found) => setLast((known) => found ?? (known && getWork().decided[id] ? known : null)),
      (error) => setFailure(friendly(error)),
    );
  };
  const lookAgain = useEffectEvent(look);
  const isListed = listed !== undefined;
  // The list drops what was decided elsewhere, and doesn't say how.
  // biome-ignore lint/correctness/useExhaustiveDependencies: that is when to look again.
  useEffect(() => lookAgain(), [isListed]);

  return (
    <Page title="Approval" largeTitle={false}>
      {last ? <ApprovalCard a={last} /> : null}
      {last === undefined && !failure ? <Loading n={3} /> : null}
      <FailureBar failure={last === undefined ? failure : undefined} onRetry={look} />
      {last === null ? (
        <EmptyState
          icon="file-tray-outline"
          title="This approval isn't here"
          body="It may have been decided already, or it expired."
          action={
            <Button
              kind="secondary"
              title="See all approvals"
              onPress={() => router.dismissTo('/work/approvals')}
            />
          }
        />
      ) : null}
    </Page>
  );
}
