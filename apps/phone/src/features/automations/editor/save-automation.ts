import type { Automation } from '@ruvo/protocol/time/automations';
import { changeAutomation, createAutomation } from '#/features/time/automations';
import { type Begun, type FormEdits, inputOf, patchOf } from './automation-form';

/** Gives the automation as the server has it then. Fails when it can't be saved. */
export async function saveAutomation(begun: Begun, edits: FormEdits, before: Automation | null) {
  if (!before) return createAutomation(inputOf(begun, edits));
  return Object.keys(edits).length > 0 ? changeAutomation(before, patchOf(begun, edits)) : before;
}
