/*
 * Shows one request by the id in its route, from the shared list if it is there and otherwise from
 * a record fetched by itself. The last version seen is kept too, so a decision stays visible when
 * both sources have lost it. The page then settles on one of four things: the card, placeholders,
 * a failure with a retry, or a note that nothing is here.
 */
import { outcomeOf } from '@ruvo/client/organization/approval-words';
import { router } from 'expo-router';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { FailureBar } from '#/design/status/FailureBar';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { useParams } from '#/features/shared/useParams';
import { useRecord } from '#/features/shared/useRecord';
import { membersOnly } from '#/features/work/members-only';
import { approvals, work } from '#/features/work/work-store';
import { ApprovalCard } from './ApprovalCard';

export const ApprovalScreen = membersOnly(function ApprovalScreen() {
  const { id } = useParams<{ id: string }>();
  // The key starts afresh for another id. Without it, `last` could show the outcome of the request
  // before.
  return <Approval key={id} id={id} />;
});

/** One request, also after it was decided. */
function Approval({ id }: { id: string }) {
  const listed = approvals.useRow(id);
  // The list drops what was decided elsewhere, and doesn't say how.
  const { data, error, reload } = useRecord(async () => ({ found: await work.approval(id) }), {
    news: listed,
  });
  // `data` is an object even when nothing was found, so `data` without `found` means an answer
  // came and held no such request.
  const latest = listed ?? data?.found;
  const [last, setLast] = useState(latest);
  // Setting state while rendering makes React render again at once. The comparison with `last` is
  // what ends that loop.
  if (latest && latest !== last) setLast(latest);
  // What was decided here keeps its outcome, however long ago the server has forgotten it.
  const a = latest ?? (last && outcomeOf(last) ? last : null);

  return (
    <Page title="Approval" largeTitle={false}>
      {a ? <ApprovalCard a={a} /> : null}
      {a || data || error ? null : <Loading n={3} />}
      <FailureBar failure={a ? undefined : (error ?? undefined)} onRetry={() => void reload()} />
      {!a && data && !error ? (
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
