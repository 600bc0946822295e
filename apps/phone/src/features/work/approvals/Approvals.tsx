/*
 * Lists the requests of the shared work store in order of urgency, a card for each. Opening the
 * page, pulling it down and retrying all ask the store to refresh, and the result arrives through
 * the store's state. Placeholders stay until there is a list or a failure, and "All clear" needs a
 * loaded list, so waiting isn't mistaken for having nothing to do.
 */
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useEffect } from 'react';
import { PageTitle } from '#/design/headers/PageTitle';
import { Stagger } from '#/design/motion/Stagger';
import { FailureBar } from '#/design/status/FailureBar';
import { verbatim } from '#/design/text/verbatim';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { membersOnly } from '#/features/work/members-only';
import { refreshApprovals, useWork } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { ApprovalCard } from './ApprovalCard';

/** What read something from outside comes first, then the riskiest, then the oldest. */
const inOrder = (a: WorkApproval, b: WorkApproval) =>
  Number(b.tainted ?? false) - Number(a.tainted ?? false) ||
  b.risk.score - a.risk.score ||
  Date.parse(a.createdAt) - Date.parse(b.createdAt);

/** All that waits for a decision of this member. */
export const Approvals = membersOnly(function Approvals() {
  const approvals = useWork((state) => state.approvals);
  const failure = useWork(({ failures }) => failures.org ?? failures.approvals);
  useEffect(() => void refreshApprovals(), []);
  // `filter` makes a new array, so sorting leaves the store's own alone. A tainted request with
  // score 1 comes before an untainted one with score 9.
  const shown = approvals?.filter(({ status }) => status !== 'expired').sort(inOrder) ?? [];
  // Decided requests can still be among the cards, so only pending ones count: three pending and
  // one approved give 3.
  const waiting = shown.filter(({ status }) => status === 'pending').length;
  return (
    <Page title="Approvals" onRefresh={refreshApprovals}>
      <PageTitle
        title="Approvals"
        lead={waiting > 0 ? verbatim(trf('{n} waiting for you', { n: waiting })) : undefined}
      />
      <FailureBar failure={failure} onRetry={() => void refreshApprovals()} />
      {approvals || failure ? null : <Loading n={3} />}
      {approvals && shown.length === 0 ? (
        <EmptyState
          icon="checkmark-done-circle-outline"
          title="All clear"
          body="When Ruvo or a teammate needs your OK, it shows up here."
        />
      ) : null}
      {shown.map((approval, index) => (
        <Stagger key={approval.id} i={index}>
          <ApprovalCard a={approval} />
        </Stagger>
      ))}
    </Page>
  );
});
