/*
 * Puts the organization endpoints on the app and turns each request into calls on the company
 * object of the given world. The routes on membership and invites come first and also serve
 * accounts that belong to no company. The later ones get the company through forMembers, which
 * runs the membership check before it hands the company over. Handlers keep nothing themselves:
 * approvals, knowledge and teammates hold the state, and a refusal leaves a handler as a thrown
 * error.
 */
import { DecideBody } from '@ruvo/protocol/organization/approval-decision';
import { AccessRequestBody, AnswerBody, SearchBody } from '@ruvo/protocol/organization/spaces';
import { CreateTaskBody, PatchAgentBody, StageBody } from '@ruvo/protocol/organization/teammates';
import { z } from 'zod';
import type { App, Call } from '../app';
import { readBody } from '../read-body';
import { notFound, Refusal } from '../refusal';
import type { World } from '../world';
import { companyOf, INVITE_TOKEN } from './company';

const idIn = (c: Call) => c.req.param('id') ?? '';

export function organization(app: App, world: World) {
  const company = companyOf(world);

  // Says no by throwing and returns nothing, so it has to run before a handler's first change.
  const onlyVerified = (c: Call) => {
    if (c.var.account.emailVerified) return;
    throw new Refusal(403, 'not_verified', 'Confirm your e-mail address first.');
  };

  app.get('/v1/orgs/mine', (c) => c.json(company.membershipOf(c.var.account) ?? { org: null }));
  app.post('/v1/orgs/current/leave', (c) => {
    company.leave(c.var.account);
    return c.json({});
  });

  app.get('/v1/invites/mine', (c) => {
    const { email, emailVerified } = c.var.account;
    // An unverified account gets an empty list here instead of a refusal; the 403 comes only when
    // it tries to accept.
    const invites = company.invites.filter((invite) => emailVerified && invite.email === email);
    return c.json({ invites });
  });
  app.post('/v1/invites/mine/:id/accept', (c) => {
    onlyVerified(c);
    // The argument is evaluated first, so when takeInvite throws, join never runs.
    company.join(c.var.account, company.takeInvite(idIn(c), c.var.account));
    return c.json({});
  });
  app.post('/v1/invites/:token/accept', (c) => {
    // Checked before the e-mail address is, so a wrong token is answered with not found for
    // unverified accounts too.
    if (c.req.param('token') !== INVITE_TOKEN) throw notFound('invite');
    onlyVerified(c);
    company.join(c.var.account, 'member');
    return c.json({});
  });

  // Everything else is for members only.
  const member = (c: Call) => company.member(c.var.account);
  // What member returns is dropped, so only an exception from it keeps a caller out. Routes should
  // reach the company through here and not use the outer variable directly.
  const forMembers = (c: Call) => {
    member(c);
    return company;
  };

  app.get('/v1/approvals', (c) => {
    const { all } = forMembers(c).approvals;
    const { status = 'pending', limit = '50' } = c.req.query();
    // A non-empty `all` wins over `status`, and the limit is applied after the filter. Without a
    // query the answer is the first 50 pending approvals.
    const listed = c.req.query('all') ? all : all.filter((approval) => approval.status === status);
    return c.json({ approvals: listed.slice(0, Number(limit)) });
  });
  app.post('/v1/approvals/:id/decide', async (c) => {
    const decision = await readBody(c, DecideBody);
    forMembers(c).approvals.decide(c.var.account, c.var.device, idIn(c), decision);
    return c.json({});
  });

  app.get('/v1/spaces', (c) => {
    const { knowledge } = forMembers(c);
    const of = c.req.query('for');
    // Two shapes of reply: with `for`, just the ids of the spaces for that user; without it, the
    // spaces themselves.
    return c.json(of ? { spaceIds: knowledge.idsFor(of) } : { spaces: knowledge.spaces });
  });
  app.post('/v1/knowledge/search', async (c) => {
    const { query, spaceIds, limit } = await readBody(c, SearchBody);
    return c.json({ results: forMembers(c).knowledge.search(query, spaceIds, limit) });
  });
  app.post('/v1/knowledge/answer', async (c) => {
    const { question } = await readBody(c, AnswerBody);
    return c.json(forMembers(c).knowledge.answer(question));
  });
  app.post('/v1/knowledge/access-requests', async (c) => {
    const { documentId } = await readBody(c, AccessRequestBody);
    forMembers(c).knowledge.ask(documentId);
    return c.json({});
  });

  const teammates = (c: Call) => forMembers(c).teammates;
  app.get('/v1/agents', (c) => c.json({ agents: teammates(c).all }));
  app.get('/v1/agents/:id', (c) => c.json(teammates(c).find(idIn(c))));
  app.patch('/v1/agents/:id', async (c) => {
    // The spaces are split off because they must pass the check in setSpaces and not be assigned
    // like the other fields.
    const { spaceIds, ...changes } = await readBody(c, PatchAgentBody);
    // Runs before the other changes are assigned, so a refused space leaves the teammate wholly
    // unchanged. An empty list is truthy and gets through, which is how all spaces are taken away.
    if (spaceIds) teammates(c).setSpaces(idIn(c), spaceIds, c.var.account.id);
    // Writes into the stored teammate, since find returns that object itself, and answers with the
    // result.
    return c.json(Object.assign(teammates(c).find(idIn(c)), changes));
  });
  app.post('/v1/agents/:id/stage', async (c) => {
    const { stage } = await readBody(c, StageBody);
    return c.json(teammates(c).setStage(idIn(c), stage));
  });
  app.get('/v1/agents/:id/tasks', (c) => c.json({ tasks: teammates(c).tasksOf(idIn(c)) }));
  app.post('/v1/agents/:id/tasks', async (c) => {
    const { title } = await readBody(c, CreateTaskBody);
    return c.json(teammates(c).give(idIn(c), title));
  });
  // Both verdicts share one handler; the pair ties the last part of the path to the boolean that
  // judge stores.
  for (const [verb, accepted] of [
    ['accept', true],
    ['reject', false],
  ] as const) {
    app.post(`/v1/agents/:id/tasks/:taskId/${verb}`, async (c) => {
      await readBody(c, z.object({ note: z.string().optional() }));
      return c.json(teammates(c).judge(idIn(c), c.req.param('taskId'), accepted));
    });
  }
  app.get('/v1/agents/:id/scorecard', (c) => c.json({ acceptRate: teammates(c).acceptRate(idIn(c)) }));
  app.get('/v1/delegations', (c) => {
    const { agentId } = c.req.query();
    return c.json({ delegations: teammates(c).delegations.filter((one) => one.agentId === agentId) });
  });
}
