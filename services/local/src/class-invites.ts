// Classes to which the account's user is invited.

import { z } from 'zod';
import type { App } from './app';
import { enter } from './learning/classes';
import { ownState } from './own-state';
import { notFound } from './refusal';
import type { Account } from './world';

/**
 * Teacher and subject may be missing. Without a role, the invited person is a student.
 */
export const ClassInvite = z.object({
  classId: z.string(),
  name: z.string(),
  teacher: z.string().optional(),
  subject: z.string().optional(),
  role: z.enum(['student', 'ta']).default('student'),
});

/**
 * The key has to be the class id: the route below looks an invite up by the id in its path and
 * deletes it by `classId`.
 */
export const invitesOf = ownState((_account: Account) => new Map<string, z.infer<typeof ClassInvite>>());

export function classInvites(app: App) {
  app.get('/v1/edu/invites', (c) => c.json([...invitesOf(c.var.account).values()]));

  app.post('/v1/edu/classes/:id/invite/:answer{accept|decline}', (c) => {
    const { account } = c.var;
    const invite = invitesOf(account).get(c.req.param('id'));
    if (!invite) throw notFound('invitation');
    // Gone after either answer, so a second one ends in notFound and can't enter the class again.
    invitesOf(account).delete(invite.classId);
    if (c.req.param('answer') === 'accept') enter(account, invite.classId, invite.name, invite.role);
    account.announce('edu', {});
    return c.json({});
  });
}
