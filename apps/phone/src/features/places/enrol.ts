import { onFirstLoad, onSignOut } from '#/state/registries';
import { followLocationTriggers } from './location-triggers';
import { resetPlaces } from './places-store';

export function enrolPlaces() {
  onFirstLoad(() => followLocationTriggers());
  onSignOut(() => resetPlaces());
}
