// Routes with which tests control this service without the app knowing. Real services have none of this.

import { InstanceStatus } from '@ruvo/protocol/account/instance';
import { RoleSchema } from '@ruvo/protocol/organization/roles';
import { ProposePayment } from '@ruvo/protocol/payments/payment-proposal';
import { z } from 'zod';
import type { App } from './app';
import { approvalsOf, Choice } from './approvals';
import { isOwn, only } from './callers';
import { type Chat, chatsOf } from './chat';
import { ClassInvite, invitesOf } from './class-invites';
import { companyOf } from './company/company';
import { askFrom, ComputerAsks, reword, settleAction } from './computer-actions';
import { computersOf, connectComputer } from './computers';
import { changeLink } from './connections/links';
import { askForLogin } from './connections/vault';
import { Fault, faultsOf } from './faults';
import { reportsOf } from './feedback';
import { setInstance } from './instance';
import { capturesOf, openCapture } from './learning/capture';
import { handInAgain, schoolOf } from './learning/classes';
import { studyOf } from './learning/study';
import { longChat } from './long-chat';
import { hiddenChats, manyChats } from './many-chats';
import { callPhone, PhoneCall } from './phone-calls';
import { Purchase, purchasesOf } from './purchase';
import { readBody } from './read-body';
import { notFound } from './refusal';
import { beginRun, refuseDuringRun } from './runs';
import { largeTeam } from './scenes/large-team';
import { wake } from './scenes/wake';
import { shopsOf } from './stores/shops';
import { fileChat, Proposal, propose } from './workspaces/suggestions';
import { workspacesOf } from './workspaces/workspace';
import { rewriteBrief } from './workspaces/workspaces';
import type { Account, World } from './world';

const Nothing = z.object({});

export function control(app: App, world: World, reset: () => Promise<void>) {
  const on = <T>(action: string, record: z.ZodType<T>, act: (given: T) => unknown) =>
    app.post(`/__control/${action}`, async (c) => {
      const outcome = await act(await readBody(c, record));
      return c.json(outcome ?? null);
    });
  const accounts = () => [...world.accounts.values()];

  // It could read the clipboard of every phone that is connected.
  app.use('/__control/*', only(isOwn));
  app.get('/__control/log', (c) => c.json({ messages: world.received }));
  app.get('/__control/reports', (c) => c.json([...reportsOf(world).values()]));
  on('reset', Nothing, reset);
  on('speed', z.object({ factor: z.number().positive() }), ({ factor }) => {
    world.speed = factor;
  });

  on('fault', Fault, (fault) => void faultsOf(world).push(fault));
  on('clear-faults', Nothing, () => void faultsOf(world).splice(0));
  on('expire-tokens', Nothing, () => world.signIns.expireAccessTokens());
  on('instance', z.object({ status: InstanceStatus, queue: Queue.optional() }), (instance) => {
    for (const account of accounts()) setInstance(account, instance);
  });

  on('push-event', z.object({ kind: z.string(), body: z.unknown() }), ({ kind, body }) => {
    for (const account of accounts()) account.announce(kind, body);
  });
  on('skip-events', z.object({ count: z.int().min(1) }), ({ count }) => {
    for (const account of accounts()) account.skipEvents(count);
  });
  on('close-sockets', z.object({ code: z.int().min(1000).max(4999) }), ({ code }) => {
    for (const account of accounts()) account.disconnect(code);
  });

  on('start-run', z.object({ sessionId: z.string(), text: z.string().min(1) }), ({ sessionId, text }) => {
    const chat = chatNamed(world, sessionId);
    refuseDuringRun(chat);
    const other = chat.account.devices.find(({ platform }) => platform === 'desktop');
    return { runId: beginRun(world, chat, { text, deviceId: other?.id }).id };
  });
  on('long-chat', z.object({ turns: z.int().min(1), steps: z.int().optional() }), ({ turns, steps }) => {
    const [account] = accounts();
    return { sessionId: account && longChat(account, turns, steps).id };
  });
  on('many-chats', z.object({ count: z.int().min(1) }), ({ count }) => {
    for (const account of accounts()) manyChats(account, count);
  });
  on('hidden-chats', z.object({ hours: z.int().min(1) }), ({ hours }) => {
    for (const account of accounts()) hiddenChats(account, hours);
  });
  on('wake', z.object({ sessionId: z.string() }), ({ sessionId }) => {
    const chat = chatNamed(world, sessionId);
    refuseDuringRun(chat);
    return { runId: beginRun(world, chat, { text: '[RUVO WAKE] The timer rang.', play: wake }).id };
  });
  on('large-team', z.object({ sessionId: z.string() }), ({ sessionId }) => {
    beginRun(world, chatNamed(world, sessionId), { text: 'Write about everything', play: largeTeam });
  });
  on('end-run', z.object({ sessionId: z.string(), how: z.enum(['lost', 'interrupted']) }), (given) => {
    const lost = given.how === 'lost';
    chatNamed(world, given.sessionId).run?.cut(
      lost ? { state: 'lost' } : { state: 'interrupted', cause: 'app_restarted' },
    );
  });
  on('answer', z.object({ sessionId: z.string(), choice: Choice }), ({ sessionId, choice }) => {
    for (const approval of approvalsOf(chatNamed(world, sessionId))) approval.settle({ choice });
  });

  on('suggest-workspace', Proposal, (proposal) => {
    propose(chatNamed(world, proposal.sessionId).account, proposal);
  });
  on('file-chat', z.object({ sessionId: z.string(), name: z.string() }), ({ sessionId, name }) => {
    fileChat(chatNamed(world, sessionId), name);
  });
  on('rewrite-brief', z.object({ name: z.string(), summary: z.string() }), ({ name, summary }) => {
    const all = accounts().flatMap((account) => [...workspacesOf(account).values()]);
    const workspace = all.find(({ fields }) => fields.name === name);
    if (!workspace) throw notFound('workspace');
    rewriteBrief(workspace, { ...workspace.brief, summary });
  });

  on('sign-out-service', z.object({ id: z.string() }), ({ id }) => {
    for (const account of accounts()) changeLink(account, id, { state: 'needs_attention' });
  });
  on('computer', z.looseObject({ name: z.string() }), ({ name, ...report }) => {
    const [account] = accounts();
    return account && { id: connectComputer(account, name, report).id };
  });
  on('computer-asks', ComputerAsks, (asked) => {
    const [account] = accounts();
    const computer = account && computersOf(account).find(({ name }) => name === asked.computer);
    if (!computer) throw notFound('computer');
    return askFrom(account, computer, asked);
  });
  on('computer-rewords', z.object({ id: z.string(), summary: z.string() }), ({ id, summary }) => {
    for (const account of accounts()) reword(account, id, summary);
  });
  on('answer-at-computer', z.object({ id: z.string(), allow: z.boolean() }), ({ id, allow }) => {
    for (const account of accounts()) settleAction(world, account, id, allow);
  });

  on('call-phone', PhoneCall, (call) => {
    const [account] = accounts();
    return account && callPhone(account, call);
  });

  on('raise-approval', z.looseObject({ tool: z.string() }), (approval) =>
    companyOf(world).approvals.raise(approval),
  );
  on('decide-approval', z.object({ id: z.string(), approve: z.boolean() }), ({ id, approve }) =>
    companyOf(world).approvals.decideElsewhere(id, approve),
  );
  on('invite', z.object({ email: z.string(), role: RoleSchema.optional() }), ({ email, role }) =>
    companyOf(world).invite(email, role),
  );

  const shops = () => shopsOf(accounts()[0] as Account);
  on('store-approval', z.looseObject({ title: z.string() }), (approval) => shops().raise(approval));
  on('delegate-coding', z.object({ title: z.string() }), ({ title }) => shops().delegate(title));
  on('work-on-coding', z.object({ id: z.string(), text: z.string() }), ({ id, text }) =>
    shops().work(id, text),
  );

  on('ask-for-login', z.object({ site: z.string(), reason: z.string() }), ({ site, reason }) => {
    const [account] = accounts();
    return account && askForLogin(account, site, reason);
  });

  on('invite-to-class', ClassInvite, (invite) => {
    for (const account of accounts()) {
      invitesOf(account).set(invite.classId, invite);
      account.announce('edu', {});
    }
  });
  on('open-school', Nothing, () => {
    companyOf(world).kind = 'school';
  });
  on('open-capture', z.object({ label: z.string() }), ({ label }) => {
    const [account] = accounts();
    return account && openCapture(world, account, label).token;
  });
  on('close-capture', z.object({ token: z.string() }), ({ token }) => {
    const capture = capturesOf(world).get(token);
    if (capture) capture.isClosed = true;
  });
  on('captured', z.object({ token: z.string() }), ({ token }) => {
    const { items = [], isDone = false } = capturesOf(world).get(token) ?? {};
    return { count: items.length, isDone };
  });
  on('hand-in-again', z.object({ id: z.string() }), ({ id }) => {
    const [account] = accounts();
    if (account) handInAgain(account, id);
  });
  app.get('/__control/learned', (c) => {
    const [account] = accounts();
    if (!account) return c.json(null);
    return c.json({ reviews: studyOf(account).reviews, regrades: schoolOf(account).regradeRequests });
  });

  on('propose-payment', ProposePayment, (proposal) => {
    const [account] = accounts();
    return account && new Purchase(world, account, proposal).record;
  });
  on('change-payment', PaymentChange, ({ id, changes }) => {
    for (const account of accounts()) purchasesOf(account).get(id)?.revise(changes);
  });
}

const PaymentChange = z.object({
  id: z.string(),
  changes: z.object({ amountMinor: z.int().min(1), expiresAt: z.iso.datetime() }).partial(),
});

const Queue = z.object({ position: z.int().min(1), etaSec: z.number() });

function chatNamed(world: World, id: string): Chat {
  const chats = [...world.accounts.values()].map(chatsOf);
  const chat = chats.find((known) => known.has(id))?.get(id);
  if (!chat) throw notFound('chat');
  return chat;
}
