// The company where Robin works, and whoever joins it.

import { randomUUID } from 'node:crypto';
import { permissionsFor, type Role } from '@ruvo/protocol/organization/roles';
import type { OrgInvite, OrgMembership } from '@ruvo/protocol/organization/work-records';
import { ownState } from '../own-state';
import { notFound, Refusal } from '../refusal';
import type { Account, World } from '../world';
import { Approvals } from './approvals';
import { Knowledge } from './knowledge';
import { Teammates } from './teammates';

/** Leads into the company, as in the link of an invite. */
export const INVITE_TOKEN = 'harbour-house-welcomes-you';

const DAY_MS = 86_400_000;

/**
 * For whoever signs in, the id is that of the account, and lookups rely on this.
 */
export interface Member {
  id: string;
  name: string;
  role: Role;
  /** Colleagues have none: nobody signs in as them. */
  account?: Account;
}

export class Company {
  readonly name = 'Harbour House';
  /** A school is one that teaches. */
  kind: 'company' | 'school' = 'company';
  readonly members = new Map<string, Member>();
  readonly colleague: Member = { id: randomUUID(), name: 'Ana Reis', role: 'owner' };
  /**
   * The order of these fields matters. Knowledge takes the colleague as its owner, and Approvals
   * announces while it is being built, which walks through `members`.
   */
  readonly knowledge = new Knowledge(this.colleague);
  readonly teammates = new Teammates(this);
  readonly approvals = new Approvals(this);
  /** Invites by the e-mail address that they went to. */
  readonly invites: (OrgInvite & { email: string })[] = [];

  constructor() {
    this.members.set(this.colleague.id, this.colleague);
  }

  /**
   * Joining again replaces the earlier entry, and with it the role, since the account's id is the
   * key.
   */
  join(account: Account, role: Role): Member {
    const member = { id: account.id, name: account.name, role, account };
    this.members.set(account.id, member);
    account.announce('org', {});
    return member;
  }

  leave(account: Account) {
    // Somebody who doesn't belong here is refused by member() before the role is looked at.
    const { role } = this.member(account);
    if (role === 'owner') throw new Refusal(409, 'last_owner', 'Hand the company over before you leave it.');
    this.members.delete(account.id);
    // Told directly, because announce() below no longer reaches an account that has been removed.
    account.announce('org', {});
  }

  /**
   * For calls that need a member: it throws where membershipOf() gives null.
   */
  member(account: Account): Member {
    const member = this.members.get(account.id);
    if (!member) throw new Refusal(403, 'forbidden', 'You belong to no organization.');
    return member;
  }

  invite(email: string, role: Role = 'member') {
    // Seven days from now, as an ISO string.
    const expiresAt = new Date(Date.now() + 7 * DAY_MS).toISOString();
    this.invites.push({
      id: randomUUID(),
      email,
      orgName: this.name,
      inviterName: this.colleague.name,
      role,
      expiresAt,
    });
  }

  /**
   * The id alone is not enough: the invite must have gone to the account's own address, and a
   * wrong address looks the same as an unknown id. The invite is used up here, but the account
   * doesn't join yet; the role goes back to the caller for that.
   */
  takeInvite(id: string, { email }: Account): Role {
    const invite = this.invites.find((one) => one.id === id && one.email === email);
    if (!invite) throw notFound('invite');
    this.invites.splice(this.invites.indexOf(invite), 1);
    return invite.role;
  }

  /**
   * Null is the plain answer for somebody without a company. Permissions are worked out from the
   * role at each call, so a changed role shows at the next one.
   */
  membershipOf(account: Account): OrgMembership | null {
    const member = this.members.get(account.id);
    if (!member) return null;
    return {
      org: { name: this.name, kind: this.kind },
      membership: { role: member.role },
      permissions: permissionsFor(member.role),
    };
  }

  /** Tells every member who has the app. */
  announce(kind: string) {
    // Colleagues have no account and are passed over.
    for (const { account } of this.members.values()) account?.announce(kind, {});
  }
}

export const companyOf = ownState((_world: World) => new Company());
