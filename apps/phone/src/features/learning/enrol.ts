import { accountSignal } from '#/state/account/account-signal';
import { changesReady, unsentChanges } from '#/state/records/kept-changes';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { forgetKept } from './kept';
import { plans } from './sets/plans';

export function enrolLearning() {
  onSignOut(forgetKept);
  onFirstLoad(sendTicks);
}

/** The end of the app may have cut off what was ticked in plans. */
async function sendTicks() {
  const account = accountSignal();
  await changesReady();
  if (!account.aborted && unsentChanges().some(({ of }) => of === 'plans')) await plans.start();
}
