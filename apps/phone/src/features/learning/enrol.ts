import { takeChoice } from '#/features/shared/cut-off-choice';
import { accountSignal } from '#/state/account/account-signal';
import { changesReady, unsentChanges } from '#/state/records/kept-changes';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { forgetKept } from './kept';
import { plans } from './sets/plans';

export function enrolLearning() {
  onSignOut(forgetKept);
  onFirstLoad(sendTicks);
  onFirstLoad(bringPages);
}

/** The phone may have ended the app while pages were chosen. */
async function bringPages() {
  const captures = () => import('./capture/kept-captures');
  await takeChoice('homework', async (id, files) => (await captures()).bringHomework(id, files));
  await takeChoice('laptop', async (token, files) => (await captures()).bringToLaptop(token, files));
}

/** The end of the app may have cut off what was ticked in plans. */
async function sendTicks() {
  const account = accountSignal();
  await changesReady();
  if (!account.aborted && unsentChanges().some(({ of }) => of === 'plans')) await plans.start();
}
