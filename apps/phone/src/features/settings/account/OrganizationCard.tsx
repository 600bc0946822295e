/*
 * Shows the organization the user belongs to, or a way to join one, and lets a member leave. The
 * work store's org has three cases: undefined is not known yet, null is no membership, and a
 * record is a membership. Leaving asks first, calls the server, and then reloads org, which
 * decides whether the membership or the invitation to join is drawn next.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { isSchoolAdmin } from '@ruvo/client/organization/school-admin';
import { roleLabel } from '@ruvo/client/organization/teammate-rules';
import type { OrgMembership } from '@ruvo/protocol/organization/work-records';
import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { confirm, notice } from '#/design/overlays/dialog';
import { FailureBar } from '#/design/status/FailureBar';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { refreshOrg, useWork, work } from '#/features/work/work-store';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import { sure } from '#/state/connection/sure';

/** Where the user works or learns, and the ways in and out. */
export function OrganizationCard() {
  const org = useWork((state) => state.org);
  // Looked at just while org is undefined. Once the membership is known, a failed reload doesn't
  // take the card away.
  const failure = useWork((state) => state.failures.org);
  // Who can't be told from a member isn't asked to join.
  if (org === undefined) {
    return failure ? (
      <FailureBar failure={failure} onRetry={() => void refreshOrg()} />
    ) : (
      <SkeletonRows n={1} />
    );
  }
  return org ? <Membership membership={org} /> : <Join />;
}

function Join() {
  // Invites that haven't been loaded count as none, so the row starts with the words about a link.
  // With two invites it says "2 invites waiting".
  const count = useWork((state) => state.invites?.length ?? 0);
  return (
    <Card>
      <Row
        icon="enter-outline"
        title={count > 0 ? 'Join your organization' : 'Join with an invite link'}
        subtitle={
          count > 0
            ? verbatim(trn(count, 'one:{n} invite waiting|other:{n} invites waiting'))
            : 'Paste the link your company sent you'
        }
        onPress={() => router.navigate('/work/join')}
      />
    </Card>
  );
}

/** Only who looks after a school can open it. */
function pageOf(membership: OrgMembership): Href | undefined {
  // A company leads to /work and a school to its admin page. Other school members get undefined,
  // and their row can't be pressed.
  if (membership.org.kind !== 'school') return '/work';
  return isSchoolAdmin(membership) ? '/learn/school' : undefined;
}

function Membership({ membership }: { membership: OrgMembership }) {
  const [isLeaving, setLeaving] = useState(false);
  const { kind } = membership.org;
  // An empty name falls back to the translated word too, so the question and the row never have a
  // gap where the name belongs.
  const name = membership.org.name || tr('Organization');
  const page = pageOf(membership);

  async function leave() {
    // Taken before the question, because the account can change while the dialog is open. A yes
    // given under the earlier account must not make the next one leave its organization.
    const account = accountSignal();
    const isSure = await confirm({
      title: verbatim(trf('Leave {name}?', { name })),
      message:
        'You lose access to its spaces, teammates and approvals on every device. Your personal Ruvo stays.',
      action: 'Leave¦organization',
      destructive: true,
    });
    if (!isSure || account.aborted) return;
    setLeaving(true);
    // Tells sure whether leaving has taken effect: true once currentOrg finds no membership,
    // undefined while there still is one. That matters when the answer to leaveOrg got lost on the
    // way.
    const look = async () => ((await work.currentOrg()) ? undefined : true);
    // Both outcomes become a value, null for success and words for a failure, so the steps below
    // run either way.
    const failure = await sure<unknown>(() => work.leaveOrg(), look, { again: true }).then(
      () => null,
      (error) => whyNot(error, name),
    );
    // Awaited before the flag is cleared, so the row says "Leaving…" until the membership has been
    // asked for again. The failure is told last, and not to another account.
    await refreshOrg();
    setLeaving(false);
    if (failure && !account.aborted) void notice("Couldn't leave", failure);
  }

  return (
    <Card>
      <Row
        icon="business-outline"
        title={verbatim(name)}
        subtitle={verbatim(
          joined(
            tr(roleLabel(membership.membership.role)),
            tr(kind === 'school' ? 'School' : 'Ruvo for Work'),
          ),
        )}
        onPress={page ? () => router.navigate(page) : undefined}
      />
      <Row
        danger
        icon="exit-outline"
        title={isLeaving ? 'Leaving…' : 'Leave organization'}
        onPress={isLeaving ? undefined : () => void leave()}
      />
    </Card>
  );
}

/**
 * A 409 is the one refusal explained here, as the user can resolve it by making someone else an
 * owner. Other errors get the general wording of failureText.
 */
const whyNot = (error: unknown, name: string) =>
  error instanceof OstrelApiError && error.status === 409
    ? verbatim(trf("You're the only owner of {name}. Make someone else an owner first.", { name }))
    : failureText(error);
