/*
 * Ties location triggers to the app's first load, and the forgetting of places and the unsaved
 * draft to sign-out.
 */
import { onFirstLoad, onSignOut } from '#/state/registries';
import { followLocationTriggers } from './location-triggers';
import { resetPlaces } from './places-store';
import { forgetNewReminder } from './screen/new-reminder';

export function enrolPlaces() {
  onFirstLoad(() => followLocationTriggers());
  onSignOut(forgetNewReminder);
  onSignOut(() => resetPlaces());
}
