import type { Automation } from '@ruvo/protocol/time/automations';
import { createOnce } from '#/features/shared/create-once';
import { automations, changeAutomation, switchAutomation } from '#/features/time/automations';
import { ostrel } from '#/state/connection/ostrel';
import { type AutomationForm, type Begun, editsIn, goesOn, inputOf, patchOf } from './automation-form';
import { newForm } from './useAutomationForm';

/** Its form waits until the server has it. */
export async function createAutomation(id: string, begun: Begun, written: AutomationForm) {
  const send = () => ostrel.time.createAutomation(inputOf(begun, editsIn(begun, written)));
  const automation = await createOnce(newForm(id), written, send);
  automations.hear(automation);
  return automation;
}

/** Gives the automation as the server has it then. Fails when it can't be saved. */
export async function saveAutomation(begun: Begun, written: AutomationForm, before: Automation) {
  const edits = editsIn(begun, written);
  if (Object.keys(edits).length === 0) return before;
  const saved = await changeAutomation(before, patchOf(begun, edits));
  if (saved && goesOn(saved, edits, ostrel.serverTime.now())) switchAutomation(saved, true);
  return saved;
}
