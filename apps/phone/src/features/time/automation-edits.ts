// What people do to their automations.

import type { AutomationInput, AutomationPatch } from '@ruvo/protocol/time/automation-bodies';
import type { Automation } from '@ruvo/protocol/time/automations';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { createRowEdits } from './row-edits';
import { sureRequest } from './sure-request';
import { reloadAutomationSoon } from './time-news';
import { automationOf } from './time-state';
import { dispatch, getTime } from './time-store';

const automations = createRowEdits('automation', {
  rows: (state) => state.automations,
  pending: (state) => state.pendingAutomations,
  rowOf: automationOf,
  read: (id) => ostrel.time.automation(id),
  reload: reloadAutomationSoon,
});

/** Shows once the server has it. Fails when it is refused: its form is still open. */
export async function createAutomation(input: AutomationInput): Promise<Automation> {
  const account = accountSignal();
  const known = getTime().automations;
  const automation = await sureRequest(
    () => ostrel.time.createAutomation(input),
    async () =>
      (await ostrel.time.automations()).find(({ id, name }) => !known.has(id) && name === input.name.trim()),
  );
  if (!account.aborted) dispatch({ t: 'automation.upsert', row: automation });
  return automation;
}

interface AutomationChange extends AutomationPatch {
  state?: 'active' | 'paused';
}

/** Gives the automation as the server has it then, or null when any of it was refused. */
export async function patchAutomation(
  automation: Automation,
  { state, ...patch }: AutomationChange,
): Promise<Automation | null> {
  const changes: Promise<Automation | null>[] = [];
  if (Object.keys(patch).length > 0) {
    changes.push(
      automations.change(automation, {
        apply: (now) => ({ ...now, ...patch, action: { ...now.action, ...patch.action } }) as Automation,
        about: (row) => Object.keys(patch).map((name) => row[name as keyof Automation]),
        // What somebody wrote stays in its form until it is saved.
        send: (id) => ostrel.time.updateAutomation(id, patch),
      }),
    );
  }
  if (state && state !== automation.state) {
    changes.push(
      automations.change(automation, {
        apply: (now) => ({ ...now, state }),
        send: (id) =>
          state === 'paused' ? ostrel.time.pauseAutomation(id) : ostrel.time.resumeAutomation(id),
      }),
    );
  }
  const answers = await Promise.all(changes);
  return answers.includes(null) ? null : (answers.at(-1) ?? automation);
}

export const deleteAutomation = (automation: Automation) =>
  automations.remove(automation, (id) => ostrel.time.deleteAutomation(id));
