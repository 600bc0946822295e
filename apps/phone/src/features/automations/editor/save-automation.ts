import type { Automation } from '@ruvo/protocol/time/automations';
import { changeAutomation, createAutomation, switchAutomation } from '#/features/time/automations';
import { ostrel } from '#/state/connection/ostrel';
import { type Begun, type FormEdits, goesOn, inputOf, patchOf } from './automation-form';

/** Gives the automation as the server has it then. Fails when it can't be saved. */
export async function saveAutomation(begun: Begun, edits: FormEdits, before: Automation | null) {
  if (!before) return createAutomation(inputOf(begun, edits));
  if (Object.keys(edits).length === 0) return before;
  const saved = await changeAutomation(before, patchOf(begun, edits));
  if (saved && goesOn(saved, edits, ostrel.serverTime.now())) switchAutomation(saved, true);
  return saved;
}
