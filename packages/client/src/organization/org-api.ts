// The organization itself: its people, its domains, and what it is connected with.

import type { OrgInvite, OrgMembership } from '@ruvo/protocol/organization/work-records';
import { listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { isRefusal, nonsense } from '../calls/errors';
import { del, patch, path, post, put } from '../calls/request-options';
import type { OrgCalls } from './org-calls';
import { readInvite } from './read-rows';

/**
 * Calls under this path carry no organization id. It is joined to the tagged templates with `+`
 * instead of being placed inside them, so `path` gets only the ids as values.
 */
const ORG = '/v1/orgs/current';

/**
 * Tells three answers apart: `{}` throws, `{ org: null }` gives null, and an organization gives a
 * membership with its gaps filled. `currentOrg` uses it for both of its addresses, so both follow
 * the same rules.
 */
function membershipIn(answer: unknown): OrgMembership | null {
  const { org, membership, permissions } = recordOf(answer);
  // An absent `org` isn't the same as a null one. Taken for null, an answer of some other shape
  // would tell a member that they belong to no organization.
  if (org === undefined) throw nonsense();
  if (!org) return null;
  // The name is set after the spread, so a null name becomes an empty text while `kind` and the
  // other members stay.
  const named = { ...recordOf(org), name: textOf(recordOf(org).name) };
  // Just these three members are passed on. `permissions` has to be a list, because `can` calls
  // `includes` on it without a further check.
  const known = { org: named, membership: recordOf(membership), permissions: listOf(permissions) };
  return known as unknown as OrgMembership;
}

/**
 * `currentOrg` is the one method here that handles a failure itself. With the others, a rejected
 * call reaches the caller as it is.
 */
export const orgApi = ({ api, rows }: OrgCalls) => ({
  createOrg(body: object): Promise<unknown> {
    return api('/v1/orgs', post(body));
  },

  /** Null for who belongs to none. */
  async currentOrg(): Promise<OrgMembership | null> {
    try {
      return membershipIn(await api('/v1/orgs/mine'));
    } catch (error) {
      // Only a 404 leads on to the second address. A 403 or a 500 from the first is thrown at
      // once, without another try.
      if (!isRefusal(error, 404)) throw error;
    }
    // Older servers know only this one.
    try {
      return membershipIn(await api(ORG));
    } catch (error) {
      // At this address a 403 means no membership as well, so a 404 from the first call and a 403
      // from this one give null. Other failures still throw, so that an outage isn't taken for
      // having no organization.
      if (isRefusal(error, 403, 404)) return null;
      throw error;
    }
  },

  updateOrg(body: object): Promise<unknown> {
    return api(ORG, patch(body));
  },

  members(): Promise<unknown[]> {
    return rows(`${ORG}/members`, 'members');
  },

  updateMember(userId: string, body: object): Promise<unknown> {
    return api(ORG + path`/members/${userId}`, patch(body));
  },

  leaveOrg(): Promise<unknown> {
    return api(`${ORG}/leave`, post());
  },

  removeMember(userId: string): Promise<unknown> {
    return api(ORG + path`/members/${userId}`, del());
  },

  // Invites

  invites(): Promise<unknown[]> {
    return rows(`${ORG}/invites`, 'invites');
  },

  invite(body: object): Promise<unknown> {
    // Without `groupIds` from the caller an empty list is sent. A list in `body` replaces it,
    // since the spread comes later.
    return api(`${ORG}/invites`, post({ groupIds: [], ...body }));
  },

  revokeInvite(id: string): Promise<unknown> {
    return api(ORG + path`/invites/${id}`, del());
  },

  acceptInvite(token: string): Promise<unknown> {
    // Goes by the invite's token, whereas `acceptMyInvite` goes by an id. Neither lies under
    // `ORG`.
    return api(path`/v1/invites/${token}/accept`, post());
  },

  resendInvite(id: string): Promise<unknown> {
    return api(ORG + path`/invites/${id}/resend`, post());
  },

  myInvites(): Promise<OrgInvite[]> {
    return rows('/v1/invites/mine', 'invites', readInvite);
  },

  acceptMyInvite(id: string): Promise<unknown> {
    return api(path`/v1/invites/mine/${id}/accept`, post());
  },

  // Groups and domains

  groups(): Promise<unknown[]> {
    return rows(`${ORG}/groups`, 'groups');
  },

  createGroup(body: object): Promise<unknown> {
    return api(`${ORG}/groups`, post(body));
  },

  updateGroup(id: string, body: object): Promise<unknown> {
    return api(ORG + path`/groups/${id}`, patch(body));
  },

  deleteGroup(id: string): Promise<unknown> {
    return api(ORG + path`/groups/${id}`, del());
  },

  setGroupMembers(id: string, userIds: string[]): Promise<unknown> {
    return api(ORG + path`/groups/${id}/members`, put({ userIds }));
  },

  domains(): Promise<unknown[]> {
    return rows(`${ORG}/domains`, 'domains');
  },

  addDomain(domain: string, autoJoin = true): Promise<unknown> {
    // Joining is on unless the caller passes false, so `addDomain(domain)` sends `autoJoin: true`.
    return api(`${ORG}/domains`, post({ domain, autoJoin }));
  },

  verifyDomain(id: string): Promise<unknown> {
    return api(ORG + path`/domains/${id}/verify`, post());
  },

  // Single sign-on

  sso(): Promise<unknown> {
    return api(`${ORG}/sso`);
  },

  saveSso(body: object): Promise<unknown> {
    return api(`${ORG}/sso`, put(body));
  },

  deleteSso(): Promise<unknown> {
    return api(`${ORG}/sso`, del());
  },

  rotateScimToken(): Promise<unknown> {
    return api(`${ORG}/sso/scim-token`, post());
  },

  revokeScimToken(): Promise<unknown> {
    // The same address as in `rotateScimToken`; the HTTP method alone decides between a new token
    // and none.
    return api(`${ORG}/sso/scim-token`, del());
  },

  // Chat apps

  slackIntegration: () => api('/v1/integrations/slack'),
  teamsIntegration: () => api('/v1/integrations/teams'),
  gchatIntegration: () => api('/v1/integrations/gchat'),
  slackInstallUrl: () => api('/v1/integrations/slack/install'),
  teamsInstallUrl: () => api('/v1/integrations/teams/install'),
  gchatInstallUrl: () => api('/v1/integrations/gchat/install'),
  disconnectSlack: () => api('/v1/integrations/slack', del()),
  disconnectTeams: () => api('/v1/integrations/teams', del()),
  disconnectGchat: () => api('/v1/integrations/gchat', del()),

  // Stopping, and meetings

  /** Stops a teammate, a workflow, a connector, or everything. */
  kill(target: string, id?: string, extra: object = {}): Promise<unknown> {
    // An undefined or empty `id` is left out of the body instead of being sent empty. `extra` is
    // spread last, so a `target` or `id` in it would replace the arguments.
    return api(`${ORG}/kill`, post({ target, ...(id && { id }), ...extra }));
  },

  sendMeetingBot(body: object): Promise<unknown> {
    return api('/v1/meetings/bot', post(body));
  },

  meetingBots(): Promise<unknown> {
    return api('/v1/meetings/bots');
  },

  meetingNotes(id: string): Promise<unknown> {
    // The id is that of a meeting bot, as the path shows.
    return api(path`/v1/meetings/bots/${id}`);
  },

  meetingSettings(): Promise<unknown> {
    return api('/v1/meetings/settings');
  },

  saveMeetingSettings(body: object): Promise<unknown> {
    return api('/v1/meetings/settings', put(body));
  },
});
