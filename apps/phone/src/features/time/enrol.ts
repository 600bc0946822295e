import { enrolRecords } from '#/state/records/enrol-records';
import { onAccountEvent, onFirstLoad } from '#/state/registries';
import { automations, onAutomationNews } from './automations';
import { calendarStatus } from './calendar-status';
import { allEvents } from './events';
import { takeUpOldEdits } from './old-edits';
import { todoLists, todos } from './todos';

export function enrolTime() {
  enrolRecords(() => calendarStatus, ['calendar.changed']);
  // Planned runs stand in the calendar.
  enrolRecords(() => allEvents, ['calendar.changed', 'automation.changed']);
  enrolRecords(() => todos, ['todo.changed']);
  enrolRecords(() => todoLists, ['todo.changed']);
  // No event names here: onAutomationNews below gets the bodies of such events itself.
  enrolRecords(() => automations);
  onAccountEvent(['automation.changed', 'automation.run'], (body) => onAutomationNews(body));
  onFirstLoad(() => takeUpOldEdits());
}
