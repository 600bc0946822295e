import { debounced } from '#/state/debounced';
import { onAccountEvent, onFirstLoad, onResync, onSignOut } from '#/state/registries';
import { endSending } from './kept-changes';

interface Followed {
  start: () => Promise<void>;
  reload: () => Promise<void>;
  reset: () => void;
}

const NEWS_WAIT_MS = 350;

onSignOut(() => endSending());

/**
 * From now on the records follow the account: its start and end, gaps in the connection, and events of these kinds. Pass
 * `() => records`: their module then runs once they are loaded, and not before the app's first picture.
 */
export function enrolRecords(records: () => Followed, events: Iterable<string> = []) {
  const start = () => records().start();
  const reloadSoon = debounced(NEWS_WAIT_MS, () => records().reload());
  onFirstLoad(start);
  onResync(start);
  onAccountEvent(events, reloadSoon);
  onSignOut(function forgetRecords() {
    reloadSoon.cancel();
    records().reset();
  });
}
