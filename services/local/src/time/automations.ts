/*
 * Serves an account's automations over HTTP and carries out their runs. Editing, pausing and
 * resuming replace the record inside a kept entry and pass that entry to `plan`, whose result is
 * the answer. Runs start from the run and signal routes, or through the hook set on `dueIn`. A run
 * is one object shared by the list in `kept.runs`, by `fire`, which moves it along, and by
 * `cancel`, which may end it meanwhile; so `fire` looks at its status again after waiting.
 */
import type { SessionRunState } from '@ruvo/protocol/account/account-events';
import { AutomationInput, AutomationPatch, SignalBody } from '@ruvo/protocol/time/automation-bodies';
import { type Automation, type AutomationRun, isLiveRun } from '@ruvo/protocol/time/automations';
import { Trigger } from '@ruvo/protocol/time/triggers';
import { z } from 'zod';
import type { App, Call } from '../app';
import { Chat, chatsOf } from '../chat';
import { readBody } from '../read-body';
import { notFound } from '../refusal';
import { beginRun } from '../runs';
import type { Account, World } from '../world';
import { createAutomation, dueIn, nextRuns, occurrencesOf, plan } from './planning';
import { type KeptAutomation, newId, now, timeOf } from './time-records';

export function automations(app: App, world: World) {
  const path = '/v1/automations/:id';
  // Handing `fire` over here lets planning start runs without importing this module, which already
  // imports planning.
  dueIn(world).fire = (account, kept) => void fire(world, account, kept);

  app.get('/v1/automations', (c) =>
    c.json({ automations: [...timeOf(c.var.account).automations.values()].map(({ record }) => record) }),
  );

  app.post('/v1/automations', async (c) => {
    const input = await readBody(c, AutomationInput);
    const kept = createAutomation(timeOf(c.var.account), input);
    return c.json(plan(world, c.var.account, kept));
  });

  app.get('/v1/automations/occurrences', (c) => {
    const { from = '', to = '' } = c.req.query();
    const occurrences = occurrencesOf(timeOf(c.var.account), Date.parse(from), Date.parse(to));
    return c.json({ occurrences });
  });

  app.post('/v1/automations/signal', async (c) => {
    const { account } = c.var;
    const { automationId, kind, on } = await readBody(c, SignalBody);
    for (const kept of timeOf(account).automations.values()) {
      const { id, trigger, state } = kept.record;
      // Without an `automationId`, all automations of that kind with the same `on` are meant.
      // Paused or finished ones are passed over below, whereas the run route fires in whatever
      // state.
      const isMeant = (!automationId || id === automationId) && trigger.type === kind && trigger.on === on;
      if (isMeant && state === 'active') void fire(world, account, kept);
    }
    return c.json({ ok: true });
  });

  app.get(path, (c) => c.json(automationIn(c).record));

  app.patch(path, async (c) => {
    const kept = automationIn(c);
    const { action, ...patch } = await readBody(c, AutomationPatch);
    const { record } = kept;
    // Nobody sends the kind: the words tell.
    const kind = action?.prompt ? 'agent' : action?.text ? 'reminder' : record.kind;
    // Actions merge one level deep, so a patch that names only `text` keeps the other fields. The
    // record is replaced but `kept` stays the same object, which lets a run under way find the new
    // record when it counts itself.
    kept.record = { ...record, ...patch, kind, action: { ...record.action, ...action } } as Automation;
    return c.json(plan(world, c.var.account, kept));
  });

  app.delete(path, (c) => {
    const { account } = c.var;
    const { id } = automationIn(c).record;
    timeOf(account).automations.delete(id);
    account.announce('automation.changed', { id, deleted: true });
    return c.body(null, 204);
  });

  for (const [action, state] of [
    ['pause', 'paused'],
    ['resume', 'active'],
  ] as const) {
    app.post(`${path}/${action}`, (c) => {
      const kept = automationIn(c);
      kept.record = { ...kept.record, state, error: null };
      return c.json(plan(world, c.var.account, kept));
    });
  }

  app.post(`${path}/run`, (c) => {
    void fire(world, c.var.account, automationIn(c));
    return c.json({ ok: true });
  });

  app.post(`${path}/test`, async (c) => {
    const { trigger } = await readBody(c, z.object({ trigger: Trigger.optional() }));
    // A trigger in the body is tried as it is, without looking up the id; only without one must
    // the automation exist.
    const tested = trigger ?? automationIn(c).record.trigger;
    return c.json({
      ok: true,
      nextRuns: nextRuns(tested).map((time) => new Date(time).toISOString()),
      matches: tested.type === 'email' ? [{ text: 'Your invoice for December' }] : [],
    });
  });

  app.get(`${path}/runs`, (c) =>
    c.json({ runs: automationIn(c).runs.slice(0, Number(c.req.query('limit') ?? 50)) }),
  );

  app.post(`${path}/runs/:runId/cancel`, (c) => {
    // Runs already over come back unchanged, as `cancel` passes them by. A live one is altered in
    // place, so the answer shows its new status.
    const run = automationIn(c).runs.find(({ id }) => id === c.req.param('runId'));
    if (!run) throw notFound('run');
    cancel(c.var.account, run, c.req.param('id'));
    return c.json(run);
  });

  app.post(`${path}/cancel`, (c) => {
    for (const run of automationIn(c).runs) cancel(c.var.account, run, c.req.param('id'));
    return c.json({ ok: true });
  });

  app.post(`${path}/webhook/rotate`, (c) =>
    c.json({ url: `https://hooks.example/${automationIn(c).record.id}/${newId('key')}` }),
  );
}

/**
 * Looks only among the caller's own automations, so an id from another account counts as not
 * found. It throws, and the routes can use the result unchecked.
 */
function automationIn(c: Call): KeptAutomation {
  const kept = timeOf(c.var.account).automations.get(c.req.param('id') ?? '');
  if (!kept) throw notFound('automation');
  return kept;
}

function cancel(account: Account, run: AutomationRun, id: string) {
  if (!isLiveRun(run.status)) return;
  run.status = 'cancelled';
  // Reminders have no session, so the lookup finds no chat and only the status changes. For an
  // agent, the cut ends the chat's work as well.
  chatsOf(account)
    .get(run.sessionId ?? '')
    ?.run?.cut({ state: 'cancelled' });
  account.announce('automation.run', { id });
}

/** How an automation stands while its chat does so. */
const STATUS: Record<SessionRunState, AutomationRun['status']> = {
  idle: 'failed',
  running: 'running',
  waiting_for_approval: 'needs_input',
  completed: 'ok',
  failed: 'failed',
  cancelled: 'cancelled',
};

/** What an automation does when it fires. The work for a prompt can be read in a chat of its own. */
async function fire(world: World, account: Account, kept: KeptAutomation) {
  // Name, kind and action are taken once: a patch made during the run changes what the next one
  // does, not this one.
  const { id, name, kind, action } = kept.record;
  const run: AutomationRun = {
    id: newId('run'),
    status: 'queued',
    scheduledFor: null,
    firedAt: now(),
    summary: null,
    error: null,
    sessionId: null,
  };
  // Newest first, which is why the runs route can cut its list from the front.
  kept.runs.unshift(run);
  const tell = (changes: Partial<AutomationRun>) => {
    Object.assign(run, changes);
    const { firedAt: lastRunAt, status: lastStatus, summary: lastSummary } = run;
    kept.record = { ...kept.record, lastRunAt, lastStatus, lastSummary };
    account.announce('automation.run', { id });
  };
  try {
    // An empty change still copies the queued status into the record and announces it.
    tell({});
    await world.pause(800);
    // Whoever cancels during the pause stops the run here, before a chat exists and before the run
    // is counted.
    if (!isLiveRun(run.status)) return;
    const chat = kind === 'agent' ? new Chat(account, name) : null;
    if (chat) {
      const { startSeq, over } = beginRun(world, chat, { text: action.prompt ?? name });
      // Starting one before `startSeq` takes in the first event of this run: with 7, reading goes
      // on after 6. The events serve only as cues to look at the chat's state. Final states aren't
      // told here but after the loop, together with error and summary.
      for await (const _ of chat.events.after(startSeq - 1, over)) {
        const status = STATUS[chat.runState];
        const isNews = isLiveRun(status) && status !== run.status;
        if (isNews && isLiveRun(run.status)) tell({ status, sessionId: chat.id });
      }
    } else {
      tell({ status: 'running' });
      await world.pause(4000);
    }
    // A run cancelled on the way keeps that status and uses up none of `maxRuns`.
    if (!isLiveRun(run.status)) return;
    const { trigger, maxRuns, runCount: before } = kept.record;
    const runCount = before + 1;
    // With `maxRuns` 3 and two runs before, the count becomes 3 and the automation is done. Null
    // sets no limit, and an `at` trigger is done after one run. Failed runs count too, since the
    // outcome is read only afterwards.
    const isOver = trigger.type === 'at' || (maxRuns !== null && runCount >= maxRuns);
    kept.record = { ...kept.record, runCount, ...(isOver && { state: 'done' }) };
    // Planning comes after the new count and state are in the record, and before `tell`, which
    // builds on the record as it then stands.
    plan(world, account, kept);
    const status = chat ? STATUS[chat.runState] : 'ok';
    const error = chat?.outcomes.at(-1)?.error ?? null;
    tell({ status, error, summary: status === 'ok' ? (action.text ?? 'All done.') : null });
  } catch {
    // The service has ended.
  }
}
