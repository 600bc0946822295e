// An automation as its form shows it, and what is sent of it.

import { dayKey } from '@ruvo/client/time/days';
import type { AutomationInput, AutomationPatch } from '@ruvo/protocol/time/automation-bodies';
import type { Automation, Delivery } from '@ruvo/protocol/time/automations';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import type { AutomationTemplate } from '#/features/automations/templates';
import { clock } from '#/platform/clock';
import { isEqual } from '#/state/records/begun';
import { formOf, type TriggerForm, triggerOf } from './trigger-form';

export interface AutomationForm {
  name: string;
  kind: 'agent' | 'reminder';
  /** Of a reminder. */
  text: string;
  /** The assistant's task. */
  prompt: string;
  deliver: Delivery;
  showOnCalendar: boolean;
  maxRuns: number | null;
  catchUp: boolean;
  when: TriggerForm;
}

/** What somebody has changed since the form was filled. */
export type FormEdits = Partial<AutomationForm>;

/** What the form begins with. */
export interface Begun {
  form: AutomationForm;
  isNew: boolean;
  trigger: Trigger | null;
  /** A team's run: its goal can't be edited here. */
  isRunSpec: boolean;
  icon: string | null;
}

export function begin(from: Automation | AutomationTemplate['draft'] | null, now: number): Begun {
  const saved = from && 'id' in from ? from : null;
  const trigger = (from?.trigger as Trigger | undefined) ?? null;
  const { text = '', prompt = '', deliver = 'app' } = (from?.action ?? {}) as Automation['action'];
  return {
    isNew: saved === null,
    trigger,
    isRunSpec: saved?.kind === 'run_spec',
    icon: saved?.icon ?? null,
    form: {
      name: from?.name ?? '',
      kind: from?.kind === 'reminder' ? 'reminder' : 'agent',
      text,
      prompt,
      deliver,
      showOnCalendar: saved?.showOnCalendar ?? true,
      maxRuns: saved?.maxRuns ?? null,
      catchUp: saved?.catchUp ?? true,
      when: formOf(trigger, now),
    },
  };
}

export const editsIn = ({ form }: Begun, written: AutomationForm): FormEdits =>
  Object.fromEntries(
    Object.entries(written).filter(([name, value]) => !isEqual(value, form[name as keyof AutomationForm])),
  );

/** The schedule as it is shown. What somebody began on an earlier day is for today; what has run stays in the past. */
export function whenIn({ form, isNew }: Begun, edits: FormEdits): TriggerForm {
  const when = edits.when ?? form.when;
  const today = dayKey(clock.now());
  return when.day < today && (isNew || edits.when) ? { ...when, day: today } : when;
}

/** The schedule that would be saved. Null while a place or a page is missing. */
export function triggerIn(begun: Begun, edits: FormEdits): Trigger | null {
  const built = triggerOf(whenIn(begun, edits), begun.trigger);
  return built && !edits.when && begun.trigger ? begun.trigger : built;
}

/** For a moment that has gone by, nothing would ever run: the server goes by its own clock. */
export const hasPassed = (trigger: Trigger | null, now: number) =>
  trigger?.type === 'at' && Date.parse(trigger.at) <= now;

const LACK_OF_WHEN: Partial<Record<TriggerForm['mode'], string>> = {
  location: 'Choose a place first.',
  price: 'Add the page and the price first.',
};

/** What is missing before it can be saved; null when nothing is. */
export function lackOf(begun: Begun, edits: FormEdits, now: number): string | null {
  const { name, kind, text, prompt } = { ...begun.form, ...edits };
  const words = kind === 'reminder' ? text : prompt;
  const trigger = triggerIn(begun, edits);
  if (!name.trim()) return 'Give it a name first.';
  if (!begun.isRunSpec && !words.trim()) return 'Say first what should happen.';
  if (!trigger) return LACK_OF_WHEN[whenIn(begun, edits).mode] ?? 'Choose first when it should happen.';
  const isAhead = !hasPassed(trigger, now) || (!begun.isNew && !edits.when);
  return isAhead ? null : 'Choose a time that is still to come.';
}

/** Whether one that has finished is to run again: it got another schedule, or more runs. */
export function goesOn(
  { state, trigger, maxRuns, runCount }: Automation,
  edits: FormEdits,
  now: number,
): boolean {
  const isMeant = edits.when !== undefined || edits.maxRuns !== undefined;
  const hasRuns = trigger.type === 'at' ? !hasPassed(trigger, now) : runCount < (maxRuns ?? Infinity);
  return state === 'done' && isMeant && hasRuns;
}

/** Only what was edited: the rest may have been changed elsewhere meanwhile. The words tell the service of which kind it is. */
export function patchOf(begun: Begun, edits: FormEdits): AutomationPatch {
  const { kind, text, prompt } = { ...begun.form, ...edits };
  const { name, deliver, showOnCalendar, maxRuns, catchUp, when } = edits;
  const trigger = when && triggerIn(begun, edits);
  const isReworded = edits.kind !== undefined || edits[kind === 'reminder' ? 'text' : 'prompt'] !== undefined;
  const action = {
    ...(isReworded && (kind === 'reminder' ? { text: text.trim() } : { prompt: prompt.trim() })),
    ...(deliver && { deliver }),
  };
  return {
    ...(name !== undefined && { name: name.trim() }),
    ...(trigger && { trigger }),
    ...(Object.keys(action).length > 0 && { action }),
    ...(showOnCalendar !== undefined && { showOnCalendar }),
    ...(maxRuns !== undefined && { maxRuns }),
    ...(catchUp !== undefined && { catchUp }),
  };
}

export function inputOf(begun: Begun, edits: FormEdits): AutomationInput {
  const { name, kind, text, prompt, deliver, showOnCalendar, maxRuns } = { ...begun.form, ...edits };
  const words = kind === 'reminder' ? { text: text.trim() } : { prompt: prompt.trim() };
  return {
    name: name.trim(),
    kind,
    trigger: triggerIn(begun, edits) as Trigger,
    showOnCalendar,
    maxRuns,
    icon: begun.icon,
    action: { ...words, deliver, silentOk: true },
    ...(edits.catchUp !== undefined && { catchUp: edits.catchUp }),
  };
}
