import { onSignOut } from '#/state/registries';
import { taskTexts } from './task-texts';

export const enrolComputers = () => onSignOut(() => taskTexts.clear());
