/*
 * Ties the thread's stores to the life of the account: they are emptied on sign-out, deeds are
 * told of deleted sessions, and old steers are taken up on first load.
 */
import { forgetDeeds } from '#/state/deeds';
import { takeUpOldSteers } from '#/state/outbox/old-steers';
import { onAccountEvent, onFirstLoad, onSignOut } from '#/state/registries';
import { forgetChangeWork } from './changes/change-work';
import { forgetDiffs } from './changes/diffs';
import { forgetSharings } from './results/location/share-location';
import { forgetCardWork } from './results/time/card-work';
import { forgetOutputs } from './steps/whole-results';

export function enrolThread() {
  // Diffs and change work live in modules and not in screens, so they would otherwise still be
  // there for the next account.
  onSignOut(function forgetResults() {
    forgetChangeWork();
    forgetDiffs();
    forgetOutputs();
    forgetSharings();
    forgetCardWork();
  });
  onAccountEvent('session.deleted', (body) => forgetDeeds(body));
  onFirstLoad(() => takeUpOldSteers());
}
