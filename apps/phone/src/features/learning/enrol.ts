import { onSignOut } from '#/state/registries';
import { forgetKept } from './kept';

export function enrolLearning() {
  onSignOut(forgetKept);
}
