import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { useWork, work } from '#/features/work/work-store';
import { answered } from '#/state/connection/answered';
import { friendly } from '#/state/connection/friendly';
import { ApprovalCard } from './ApprovalCard';

export function ApprovalScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <Approval key={id} id={id} />;
}

/** One request, also after it was decided. */
function Approval({ id }: { id: string }) {
  const known = useWork(({ approvals }) => approvals?.find((one) => one.id === id));
  const [found, setFound] = useState<WorkApproval | null>();
  const [failure, setFailure] = useState<string>();
  useEffect(() => {
    let isOver = false;
    const unlessOver =
      <T,>(take: (value: T) => void) =>
      (value: T) =>
        isOver || take(value);
    answered(() => work.approval(id)).then(
      unlessOver(setFound),
      unlessOver((error) => {
        setFailure(friendly(error));
        setFound(null);
      }),
    );
    return () => {
      isOver = true;
    };
  }, [id]);

  // What this phone knows is newer: it was decided here, or has just come.
  const approval = known ?? found;
  return (
    <Page title="Approval" largeTitle={false}>
      {approval ? <ApprovalCard a={approval} /> : null}
      {approval === undefined ? <Loading n={3} /> : null}
      {approval === null ? (
        <EmptyState
          icon="file-tray-outline"
          title="This approval isn't here"
          body={failure ?? 'It may have been decided already, or it expired.'}
          action={
            <Button
              kind="secondary"
              title="See all approvals"
              onPress={() => router.replace('/work/approvals')}
            />
          }
        />
      ) : null}
    </Page>
  );
}
