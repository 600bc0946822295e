import { pageWhole } from '#/platform/page-whole';
import { accountSignal } from '#/state/account/account-signal';
import { changesReady, unsentChanges } from '#/state/records/kept-changes';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { forgetKept } from './kept';

export function enrolLearning() {
  onSignOut(forgetKept);
  onFirstLoad(sendTicks);
}

/** The part that knows plans comes only when the end of the app has cut off what was ticked there. */
async function sendTicks() {
  const account = accountSignal();
  await changesReady();
  if (!unsentChanges().some(({ of }) => of === 'plans')) return;
  await pageWhole();
  const { plans } = await import('./sets/plans');
  if (!account.aborted) await plans.start();
}
