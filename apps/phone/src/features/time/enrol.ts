import { TIME_EVENT_KINDS } from '@ruvo/protocol/time/automations';
import { onAccountEvent, onFirstLoad, onResync, onSignOut } from '#/state/registries';
import { settleCutOff } from './cut-off-edits';
import { refreshTime, resetLoads } from './time-loads';
import { forgetNews, onTimeFrame } from './time-news';
import { resetTime } from './time-store';
import { endSending } from './unsaved-edits';

export function enrolTime() {
  const loadAll = () => refreshTime().then(settleCutOff);
  onFirstLoad(loadAll);
  onResync(loadAll);
  onAccountEvent(TIME_EVENT_KINDS, (body, kind) => onTimeFrame(kind, body));
  onSignOut(function forgetTime() {
    forgetNews();
    resetLoads();
    resetTime();
    endSending();
  });
}
