/*
 * Shows the parts of the automations' screens with made-up data and no server calls. The list
 * rows, the status block and the runs are fixed samples whose callbacks do nothing. The two
 * sections for choosing a trigger are alive: each keeps its own form in state, and its trigger is
 * worked out from that form on every render.
 */
import type { AutomationRun } from '@ruvo/protocol/time/automations';
import { useState } from 'react';
import { Card } from '#/design/surfaces/Card';
import { AutomationRow } from '#/features/automations/AutomationRow';
import { runRow } from '#/features/automations/editor/History';
import { StatusBlock } from '#/features/automations/editor/StatusBlock';
import { formOf, type TriggerForm, triggerOf } from '#/features/automations/editor/trigger-form';
import { WhenSection } from '#/features/automations/editor/WhenSection';
import { TemplateStrip } from '#/features/automations/TemplateStrip';
import { Specimen } from '#/gallery/Specimen';
import { sampleAutomation } from '#/gallery/sample-time';

const nothing = () => {};
/**
 * Long enough to test wrapping and cutting; it serves as a name, a summary and a run's summary.
 */
const LONG = 'Everything that has happened since the last time, told in an order that makes sense';

/**
 * The worst case for a row and a status block at once: a long name, a summary of four sentences,
 * an error and no next run. The same object is drawn in both places.
 */
const failed = sampleAutomation('failed', {
  name: LONG,
  state: 'error',
  icon: 'mail-outline',
  lastStatus: 'failed',
  lastSummary: `${LONG}. `.repeat(4),
  error: 'Gmail needs you to sign in again.',
  nextRunAt: null,
});

/**
 * The changes are spread last, so they win over the defaults. A run given only a status counts as
 * fired, without a summary or a chat; the missed one must therefore set firedAt to null itself.
 */
const run = (id: string, changes: Partial<AutomationRun>): AutomationRun => ({
  id,
  status: 'ok',
  scheduledFor: null,
  firedAt: '2026-07-04T08:00:00Z',
  summary: null,
  error: null,
  sessionId: null,
  ...changes,
});

/** The pieces of the automations' screens. */
export function Automations() {
  // The function makes Date.now() run on the first render only, so the form doesn't shift while it
  // is edited. The mode and place replace what formOf gives for no trigger.
  const [form, setForm] = useState<TriggerForm>(() => ({
    ...formOf(null, Date.now()),
    mode: 'every',
    place: { name: 'Home', lat: 52.5, lng: 13.4, radiusM: 150 },
  }));
  // Copies the first form once, at the first render, and then goes its own way: a later change to
  // one form doesn't reach the other. The price is text, as typed, not a number.
  const [price, setPrice] = useState<TriggerForm>({ ...form, mode: 'price', page: 'a lamp', price: '89.50' });
  return (
    <>
      <TemplateStrip />
      <Specimen title="In the list" bare>
        <AutomationRow automation={sampleAutomation('news')} onOpen={nothing} onSwitch={nothing} />
        <AutomationRow automation={failed} onOpen={nothing} onSwitch={nothing} />
      </Specimen>
      <Specimen title="How it is doing" bare>
        <StatusBlock automation={failed} />
      </Specimen>
      <WhenSection
        id="draft"
        form={form}
        trigger={triggerOf(form, null)}
        triggerText="Custom trigger"
        onChange={(change) => setForm({ ...form, ...change })}
      />
      <WhenSection
        id="draft"
        form={price}
        trigger={triggerOf(price, null)}
        triggerText="Custom trigger"
        onChange={(change) => setPrice({ ...price, ...change })}
      />
      <Specimen title="Runs" bare>
        <Card>
          {runRow(run('a', { status: 'needs_input', sessionId: 'chat', summary: LONG }))}
          {runRow(run('b', { status: 'silent' }))}
          {runRow(run('c', { status: 'missed', firedAt: null }))}
        </Card>
      </Specimen>
    </>
  );
}
