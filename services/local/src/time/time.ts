// Calendar, todos and automations.

import type { App } from '../app';
import type { World } from '../world';
import { automations } from './automations';
import { calendar } from './calendar';
import { changes } from './changes';
import { todos } from './todos';

export function time(app: App, world: World) {
  calendar(app);
  todos(app, world);
  automations(app, world);
  changes(app);
}
