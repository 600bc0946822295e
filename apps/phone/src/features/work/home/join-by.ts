import { router } from 'expo-router';
import { haptic } from '#/design/buttons/haptic';
import { getWork, refreshMembership, refreshOrg } from '#/features/work/work-store';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';

/** Accepts an invite and goes into the organization. Whoever belongs to it has joined, also when the answer got lost. */
export async function joinBy(accept: () => Promise<unknown>) {
  const account = accountSignal();
  const failure: unknown = await answered(accept).then(
    () => null,
    (error) => error,
  );
  await refreshMembership();
  if (failure && !getWork().org) throw failure;
  if (account.aborted) return;
  void haptic.success();
  router.dismissTo('/work');
  void refreshOrg();
}
