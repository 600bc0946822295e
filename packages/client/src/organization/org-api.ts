// The organization itself: its people, its domains, and what it is connected with.

import type { OrgInvite, OrgMembership } from '@ruvo/protocol/organization/work-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { OstrelApiError } from '../calls/errors';
import { del, listIn, patch, path, post, put } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

const ORG = '/v1/orgs/current';

const hasStatus = (error: unknown, ...statuses: number[]) =>
  error instanceof OstrelApiError && statuses.includes(error.status);

const membershipIn = (answer: unknown): OrgMembership | null =>
  recordOf(answer).org ? (answer as OrgMembership) : null;

export class OrgApi {
  constructor(
    protected readonly api: ApiRequest,
    /** For downloads: the answer of a GET, its body unread. */
    protected readonly download: (path: string) => Promise<Response>,
  ) {}

  protected async rows<Row = unknown>(address: string, name: string): Promise<Row[]> {
    return listIn<Row>(await this.api(address), name);
  }

  createOrg(body: object): Promise<unknown> {
    return this.api('/v1/orgs', post(body));
  }

  /** Null for who belongs to none. */
  async currentOrg(): Promise<OrgMembership | null> {
    try {
      return membershipIn(await this.api('/v1/orgs/mine'));
    } catch (error) {
      if (!hasStatus(error, 404)) throw error;
    }
    // Older servers know only this one.
    try {
      return membershipIn(await this.api(ORG));
    } catch (error) {
      if (hasStatus(error, 403, 404)) return null;
      throw error;
    }
  }

  updateOrg(body: object): Promise<unknown> {
    return this.api(ORG, patch(body));
  }

  members(): Promise<unknown[]> {
    return this.rows(`${ORG}/members`, 'members');
  }

  updateMember(userId: string, body: object): Promise<unknown> {
    return this.api(ORG + path`/members/${userId}`, patch(body));
  }

  leaveOrg(): Promise<unknown> {
    return this.api(`${ORG}/leave`, post());
  }

  removeMember(userId: string): Promise<unknown> {
    return this.api(ORG + path`/members/${userId}`, del());
  }

  // Invites

  invites(): Promise<unknown[]> {
    return this.rows(`${ORG}/invites`, 'invites');
  }

  invite(body: object): Promise<unknown> {
    return this.api(`${ORG}/invites`, post({ groupIds: [], ...body }));
  }

  revokeInvite(id: string): Promise<unknown> {
    return this.api(ORG + path`/invites/${id}`, del());
  }

  acceptInvite(token: string): Promise<unknown> {
    return this.api(path`/v1/invites/${token}/accept`, post());
  }

  resendInvite(id: string): Promise<unknown> {
    return this.api(ORG + path`/invites/${id}/resend`, post());
  }

  myInvites(): Promise<OrgInvite[]> {
    return this.rows('/v1/invites/mine', 'invites');
  }

  acceptMyInvite(id: string): Promise<unknown> {
    return this.api(path`/v1/invites/mine/${id}/accept`, post());
  }

  // Groups and domains

  groups(): Promise<unknown[]> {
    return this.rows(`${ORG}/groups`, 'groups');
  }

  createGroup(body: object): Promise<unknown> {
    return this.api(`${ORG}/groups`, post(body));
  }

  updateGroup(id: string, body: object): Promise<unknown> {
    return this.api(ORG + path`/groups/${id}`, patch(body));
  }

  deleteGroup(id: string): Promise<unknown> {
    return this.api(ORG + path`/groups/${id}`, del());
  }

  setGroupMembers(id: string, userIds: string[]): Promise<unknown> {
    return this.api(ORG + path`/groups/${id}/members`, put({ userIds }));
  }

  domains(): Promise<unknown[]> {
    return this.rows(`${ORG}/domains`, 'domains');
  }

  addDomain(domain: string, autoJoin = true): Promise<unknown> {
    return this.api(`${ORG}/domains`, post({ domain, autoJoin }));
  }

  verifyDomain(id: string): Promise<unknown> {
    return this.api(ORG + path`/domains/${id}/verify`, post());
  }

  // Single sign-on

  sso(): Promise<unknown> {
    return this.api(`${ORG}/sso`);
  }

  saveSso(body: object): Promise<unknown> {
    return this.api(`${ORG}/sso`, put(body));
  }

  deleteSso(): Promise<unknown> {
    return this.api(`${ORG}/sso`, del());
  }

  rotateScimToken(): Promise<unknown> {
    return this.api(`${ORG}/sso/scim-token`, post());
  }

  revokeScimToken(): Promise<unknown> {
    return this.api(`${ORG}/sso/scim-token`, del());
  }

  // Chat apps

  slackIntegration = () => this.#integration('slack');
  teamsIntegration = () => this.#integration('teams');
  gchatIntegration = () => this.#integration('gchat');
  slackInstallUrl = () => this.#installUrl('slack');
  teamsInstallUrl = () => this.#installUrl('teams');
  gchatInstallUrl = () => this.#installUrl('gchat');
  disconnectSlack = () => this.#disconnect('slack');
  disconnectTeams = () => this.#disconnect('teams');
  disconnectGchat = () => this.#disconnect('gchat');

  #integration(app: string): Promise<unknown> {
    return this.api(`/v1/integrations/${app}`);
  }

  #installUrl(app: string): Promise<unknown> {
    return this.api(`/v1/integrations/${app}/install`);
  }

  #disconnect(app: string): Promise<unknown> {
    return this.api(`/v1/integrations/${app}`, del());
  }

  // Stopping, and meetings

  /** Stops a teammate, a workflow, a connector, or everything. */
  kill(target: string, id?: string, extra: object = {}): Promise<unknown> {
    return this.api(`${ORG}/kill`, post({ target, ...(id && { id }), ...extra }));
  }

  sendMeetingBot(body: object): Promise<unknown> {
    return this.api('/v1/meetings/bot', post(body));
  }

  meetingBots(): Promise<unknown> {
    return this.api('/v1/meetings/bots');
  }

  meetingNotes(id: string): Promise<unknown> {
    return this.api(path`/v1/meetings/bots/${id}`);
  }

  meetingSettings(): Promise<unknown> {
    return this.api('/v1/meetings/settings');
  }

  saveMeetingSettings(body: object): Promise<unknown> {
    return this.api('/v1/meetings/settings', put(body));
  }
}
