// What people and their devices ask of teams of helpers.

import { z } from 'zod';
import type { App, Call } from './app';
import { chatsOf } from './chat';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { allTeams, type TeamRun, teamsOf } from './team-run';

/**
 * The text is refused when empty and above 20,000 characters; a text of exactly 20,000 still
 * passes.
 */
const Reply = z.object({ message_id: z.int(), text: z.string().min(1).max(20_000) });
const Choice = z.object({
  request_id: z.string().min(1),
  choice: z.enum(['once', 'session', 'deny']),
  reason: z.string().max(2000).optional(),
});

export function helperTeams(app: App) {
  const path = '/u/ostrel-cloud/swarm';

  app.get(`${path}/runs`, (c) => {
    const chat = chatsOf(c.var.account).get(c.req.query('session') ?? '');
    if (!chat) throw notFound('chat');
    return c.json({ runs: Array.from(teamsOf(chat).values(), ({ record }) => record) });
  });

  // teamIn finds the run or throws the 404, so a handler that uses it needs no check of its own.
  app.get(`${path}/runs/:run`, (c) => c.json(teamIn(c).snapshot));

  app.get(`${path}/asks`, (c) => c.json({ asks: allTeams(c.var.account).flatMap((team) => team.asks) }));

  app.post(`${path}/runs/:run/stop`, (c) => {
    teamIn(c).stop();
    return c.json({ ok: true });
  });

  app.post(`${path}/runs/:run/members/:member/stop`, (c) => {
    const helper = teamIn(c).helpers.get(c.req.param('member'));
    if (!helper) throw notFound('helper');
    helper.stop();
    return c.json({ ok: true });
  });

  app.post(`${path}/runs/:run/answer`, async (c) => {
    // The body is read before the run is looked up, so a malformed answer to an unknown run is
    // refused for its body.
    const { message_id, text } = await readBody(c, Reply);
    return settled(c, teamIn(c).reply(message_id, text));
  });

  app.post(`${path}/runs/:run/approvals`, async (c) => {
    const { request_id, choice } = await readBody(c, Choice);
    return settled(c, teamIn(c).answerRequest(request_id, choice));
  });
}

/**
 * Looks just among the teams of the account that asks, so a run of another account gets the same
 * 404 as one that does not exist.
 */
function teamIn(c: Call): TeamRun {
  const team = allTeams(c.var.account).find(({ id }) => id === c.req.param('run'));
  if (!team) throw notFound('run');
  return team;
}

/**
 * Takes what reply or answerRequest returned: false means that the question was no longer open,
 * for instance because another device answered first, and becomes a 409.
 */
function settled(c: Call, wasOpen: boolean) {
  if (!wasOpen) throw new Refusal(409, 'already_answered', 'Nobody waits for this answer any more.');
  return c.json({ ok: true });
}
