/*
 * Offers somebody without an organization the next useful step: confirming their email, opening an
 * invite, or asking an admin for one. What to show follows from the work store's invites and
 * failures and from the account's email state. An unconfirmed email comes first and hides the
 * invites. Confirming it calls `refreshInvites`, and the new store values then choose the next
 * view.
 */
import { router } from 'expo-router';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { FailureBar } from '#/design/status/FailureBar';
import { verbatim } from '#/design/text/verbatim';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { refreshInvites, refreshOrg, useWork } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { InviteCards } from './InviteCards';
import { useNeedsEmailVerify, VerifyEmailCard } from './VerifyEmailCard';

/** The way into an organization, for who belongs to none. */
export function NoOrganization() {
  const invites = useWork((state) => state.invites);
  const failure = useWork(({ failures }) => failures.org ?? failures.invites);
  const email = useStore((state) => state.user?.email);
  const needsVerify = useNeedsEmailVerify();
  const hasInvites = Boolean(invites?.length);
  // False while `invites` is still missing, because `undefined === 0` does not hold, so the empty
  // state can't claim there are no invites before an answer has come.
  const hasNone = invites?.length === 0 && !failure;
  // Has two possible places: inside the empty state, or alone at the end. The conditions below
  // exclude each other, so it never shows twice.
  const link = (
    <Button
      kind={needsVerify ? 'ghost' : 'secondary'}
      title="I have an invite link"
      onPress={() => router.navigate('/work/join')}
    />
  );
  return (
    <>
      <PageTitle
        title="Work"
        lead={needsVerify || hasInvites ? "You've been invited to join your team on Ruvo AI." : undefined}
      />
      <FailureBar failure={failure} onRetry={() => void refreshOrg()} />
      {needsVerify ? <VerifyEmailCard onVerified={refreshInvites} /> : <InviteCards />}
      {needsVerify || invites || failure ? null : <Loading n={1} />}
      {!needsVerify && hasNone ? (
        <EmptyState
          icon="business-outline"
          title="You're not in an organization"
          body={
            email
              ? verbatim(trf('No invites for {email} yet. Ask your admin to invite this address.', { email }))
              : 'Ask your admin to invite your email address.'
          }
          action={link}
        />
      ) : null}
      {needsVerify || !(hasInvites || hasNone) ? link : null}
    </>
  );
}
