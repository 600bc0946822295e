// What the assistant does by itself, and how people change that. Each change fails when nothing comes of it.

import type { AutomationPatch } from '@ruvo/protocol/time/automation-bodies';
import type { Automation } from '@ruvo/protocol/time/automations';
import { isPlainRecord, isText, recordOf } from '@ruvo/protocol/values/json-record';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { createRecords } from '#/state/records/create-records';
import { tellFailure, tellLost } from './tell-failure';

const CACHED_MAX = 250;

const unsent = (automation: Automation) => ({ ...automation, isUnsent: true });

/** Whether the server doesn't have it like this yet. */
export const isUnsent = (automation: Automation) => 'isUnsent' in automation;

export const automations = createRecords<Automation>({
  name: 'automations',
  parse(value) {
    const { id, name, trigger, action } = recordOf(value);
    const isAutomation = isText(id) && isText(name) && isPlainRecord(trigger);
    return isAutomation ? ({ ...recordOf(value), action: recordOf(action) } as unknown as Automation) : null;
  },
  load: () => ostrel.time.automations(),
  loadOne: (id) => ostrel.time.automation(id),
  changedAt: null,
  cached: (all) => all.slice(0, CACHED_MAX),
  mark: unsent,
  onLost: tellLost,
});

/** An automation tells of itself: it has changed or run, or is gone. */
export function onAutomationNews(body: unknown) {
  const { id, deleted } = recordOf(body);
  if (!isText(id)) return;
  if (deleted === true) automations.hearGone(id);
  else automations.hearOf(id);
}

const update = {
  apply: (now: Automation, patch: AutomationPatch) =>
    ({ ...now, ...patch, action: { ...now.action, ...patch.action } }) as Automation,
  about: (row: Automation, { action = {}, ...patch }: AutomationPatch) => [
    ...Object.keys(patch).map((name) => row[name as keyof Automation]),
    ...Object.keys(action).map((name) => row.action[name as keyof Automation['action']]),
  ],
  send: (id: string, patch: AutomationPatch) => ostrel.time.updateAutomation(id, patch),
};

/** What was written stays in its form until the server has it. */
export const changeAutomation = automations.change<AutomationPatch>('save', update);

const press = automations.change<AutomationPatch>('press', { ...update, outlives: true });

export const showAutomation = (automation: Automation, showOnCalendar: boolean) =>
  void press(automation, { showOnCalendar }).catch(tellFailure);

const turn = automations.change<{ state: 'active' | 'paused' }>('turn', {
  apply: (now, { state }) => ({ ...now, state }),
  send: (id, { state }) =>
    state === 'paused' ? ostrel.time.pauseAutomation(id) : ostrel.time.resumeAutomation(id),
  outlives: true,
});

/** Lets it run, or pauses it. */
export const switchAutomation = (automation: Automation, isOn: boolean) =>
  void turn(automation, { state: isOn ? 'active' : 'paused' }).catch(tellFailure);

const remove = automations.change<object>('remove', {
  apply: () => null,
  /** Who deletes it has seen this of it. */
  about: ({ name, trigger, action }) => [name, trigger, action],
  send: (id) => ostrel.time.deleteAutomation(id),
  outlives: true,
});

/** After that, whoever deleted it hears that the server doesn't know yet. */
const SLOW_MS = 1500;

export function deleteAutomation(automation: Automation) {
  const cancel = clock.after(SLOW_MS, () => {
    const text = '"{name}" will be deleted once Ruvo can be reached. It may still run until then.';
    toast(verbatim(trf(text, { name: automation.name })), 'cloud-offline-outline', { lasts: true });
  });
  void remove(automation, {}).catch(tellFailure).finally(cancel);
}
