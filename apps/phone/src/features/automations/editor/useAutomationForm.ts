import type { Automation } from '@ruvo/protocol/time/automations';
import type { NewForm } from '#/features/shared/create-once';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { forgetWritten, isWrittenAt, useWritten, writeAt, writtenAt } from '#/state/records/useWritten';
import { keptByKey } from '#/state/storage/kept-by-key';
import { type AutomationForm, begin, type FormEdits } from './automation-form';

/** Where earlier versions of the app kept what somebody had changed. */
const earlier = keptByKey<FormEdits>('ostrel.drafts.automations.v1');

const keyOf = (id: string) => `automation.${id}`;

/** Of a new one, with the key of its template. */
export const newId = (template = '') => `new-${template}`;

/** What is written into the form of an automation, or of a template for a new one. */
export function useAutomationForm(id: string, saved: AutomationForm) {
  const edits = earlier.use(id);
  return useWritten(keyOf(id), saved, {
    value: edits && { ...saved, ...edits },
    forget: () => void earlier.change(id, () => undefined),
  });
}

/** A new one is known by its name. */
export const newForm = (id: string): NewForm<AutomationForm, Automation> => ({
  key: keyOf(id),
  near: () => ostrel.time.automations(),
  isTwin: ({ name }, written) => name === written.name.trim(),
});

export const isBegun = (id: string) => isWrittenAt(keyOf(id));

/** What was written into the form of one that is gone begins a new one, unless its writer has begun one already. */
export function takeToNew(id: string): boolean {
  const [from, to] = [keyOf(id), keyOf(newId())];
  const form = writtenAt<AutomationForm>(from);
  if (!form || isWrittenAt(to)) return false;
  writeAt(to, form, begin(null, clock.now()).form);
  forgetWritten(from);
  return true;
}
