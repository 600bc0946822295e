import type { Automation } from '@ruvo/protocol/time/automations';
import { toast } from '#/design/overlays/toast';
import { createAutomation, patchAutomation } from '#/features/time/automation-edits';
import { errorText } from '#/features/time/error-text';
import { accountSignal } from '#/state/account/account-signal';
import { type Begun, inputOf, isValid, patchOf } from './automation-form';
import { dropEdits, editsOf, isSaving, setSaving } from './form-edits';

/** Gives the automation as it is saved then, or null when it isn't: what was written stays in the form. */
export async function saveAutomation(
  key: string,
  begun: Begun,
  before: Automation | null,
): Promise<Automation | null> {
  const edits = editsOf(key);
  if (isSaving(key) || !isValid(begun, edits)) return null;
  const account = accountSignal();
  setSaving(key, true);
  const saved = before
    ? await patchAutomation(before, patchOf(begun, edits))
    : await createAutomation(inputOf(begun, edits)).catch((error) => {
        if (!account.aborted) toast(errorText(error), 'alert-circle');
        return null;
      });
  if (account.aborted) return null;
  setSaving(key, false);
  if (!saved) return null;
  dropEdits(key, edits);
  toast(before ? 'Saved' : 'Automation created');
  return saved;
}
